using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A wish: what is wanted and by whom, how far it is, what it brings, and the next step.</summary>
public sealed class UILodgerWishItem : Part
{
    const float Words = 204;

    readonly Element told = new Element().Fill();
    readonly Cell picture = new Cell().Box(20, 20, 144, 144);
    readonly UIAgentInfo somebody = new UIAgentInfo().Box(32, 32, 120, 120);
    readonly Avatar lodger = new Avatar().Box(115, 116, 72, 72);
    readonly Label count = new("", Ink.Note, true) { Colour = Pal.Muted, Align = Place.Centre };
    readonly Strong title = new();
    readonly Note desc = new() { Wrap = true, Align = Place.TopLeft };
    readonly Price[] rewards = [new(), new(), new()];
    readonly Countdown time = new();
    readonly Button jump, claim, remove;
    readonly Note open = new("进行中") { Align = Place.Centre };
    readonly Stamp over = new("过期了");

    public UILodgerWishItem()
    {
        Add(told);
        var foot = new Row(24) { rewards[0], rewards[1], rewards[2], time }.At(Words, 157);
        foreach (var part in new Element[] { picture, somebody, lodger, count.Box(20, 174, 144, 40), title.At(Words, 20), desc.Box(Words, 73, 476, 84), foot }) told.Add(part);
        Add(jump = UIWishItem.Act("前往", () => Wish.Jump()));
        Add(claim = UIWishItem.Act("领取", () => GameManager.network.MissionGetReward(Wish.key)));
        Add(remove = UIWishItem.Act("删除", OnRemove));
        Add(open.Pin(Place.Right, -24).Sized(178, 88));
        Add(over.Pin(Place.Right, -40));
    }

    public MissionData Wish { get; private set; } = new();
    public override string Says => title.Text;
    protected override Vector2 Natural => new(0, 216);

    public void Show(MissionData data, bool removes)
    {
        Wish = data;
        var tables = ConfigManager.Instance;
        if (tables.GetCfgMission(data.mid) is { } row) Show(row);
        var portrait = Portrait.Of(AgentType.Lodger, data.id1);
        if (portrait != null) lodger.Face = new Face(portrait.Figure, portrait.Skins);
        if (tables.GetCfgLodger(data.id1) is { } who) lodger.Tone = LodgerPicture.ToneOf(who);

        bool active = data.st == MissionData.Active, expired = data.st == MissionData.Expired;
        remove.Active = removes && data.st != MissionData.Done;
        claim.Active = data.st == MissionData.Done;
        jump.Active = data.CanJump && !remove.Active;
        open.Active = active && !jump.Active && !remove.Active;
        over.Active = expired && !remove.Active;
        told.Alpha = expired ? 0.5f : 1;
        Changed();
    }

    void Show(CfgMission row)
    {
        (title.Text, desc.Text) = (row.Name, GameTexts.ToColoredString(row.Desc));
        count.Text = row.hideNum == 1 ? "" : Numbers.Part(Wish.StatsValue, row.statValue);
        picture.Show(row.imgType == 0 ? row.imgParam : "");
        if (row.imgType is 3 or 4) picture.Picture = row.imgParam;
        somebody.Show(row.imgType switch { 1 => Portrait.Of(AgentType.NPC, row.imgParam), 2 => Portrait.Of(AgentType.Enemy, row.imgParam), _ => null });

        var gifts = row.Rewards;
        for (int i = 0; i < rewards.Length; i++)
        {
            rewards[i].Active = i < gifts.Count;
            if (i < gifts.Count) (rewards[i].Currency, rewards[i].Amount) = (gifts[i].itemType, gifts[i].itemNum);
        }
        time.Active = Wish.EndMs > 0;
        var game = GameManager.game;
        time.Left = (Wish.EndMs - (Wish.ems > 0 ? game._serverTimestamp : game._serverGameTimestamp)) / 1000.0;
    }

    void OnRemove()
    {
        // While the player thinks, the row may come to show another wish.
        string key = Wish.key;
        MessageBox.Ask("", "是否删除该心愿", "删除", () => GameManager.network.MissionDelMulti([key], () => UIManager.ShowHint("该心愿已清除", 3)), Kind.Danger);
    }

    protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, 28, Wish.st == MissionData.Done ? Pal.Honey.Light : Pal.Sand.Light);
}
