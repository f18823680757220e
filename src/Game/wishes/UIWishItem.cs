using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A wish of the tree: what it takes, whose it is and towards whom, and what becomes of it.</summary>
public sealed class UIWishItem : Part
{
    const float Words = 204, Edge = 20, Large = 144, Small = 56;
    const int MostNeeds = 2;

    readonly (Cell Thing, WishCount Count)[] needs;
    readonly Avatar lodger = new Avatar().Sized(72, 72);
    readonly Strong title = new();
    readonly Note words = new() { Wrap = true, Align = Place.TopLeft };
    readonly Price reward = new() { Gained = true }, made = new() { Gained = true };
    readonly Avatar target = new Avatar().Sized(56, 56);
    readonly Note closer = new() { Bold = true };
    readonly Button grant, look, remove;
    readonly Note underWay = new("") { Align = Place.Centre };

    public UIWishItem()
    {
        needs = [.. Enumerable.Range(0, MostNeeds).Select(_ => (new Cell { Tapped = Look }, new WishCount(Ink.Note)))];
        foreach (var (thing, count) in needs)
        {
            Add(thing);
            Add(count);
        }
        var foot = new Row(20) { reward, made, target, closer }.At(Words, 150);
        foreach (var part in new Element[] { lodger, title.At(Words, 20), words.Box(Words, 73, 476, 76), foot }) Add(part);
        Add(grant = Act("去实现", Go));
        Add(look = Act("看看", Look));
        Add(remove = Act("放弃", () => UIWishConfirm.Show(Wish.Key)));
        Add(underWay.Pin(Place.Right, -24).Sized(178, 88));
    }

    internal static Button Act(string word, Action tapped) => new Button(word, tapped).Pin(Place.Right, -24).Sized(178, 88);

    public WishTaskData Wish { get; private set; } = new();
    public override string Says => title.Text;
    protected override Vector2 Natural => new(0, 216);

    /// <param name="told">Only read: nothing can be pressed.</param>
    public void Show(WishTaskData wish, bool removes = false, bool told = false)
    {
        (Wish, Touchable) = (wish, !told);
        var row = wish.Row;
        (title.Text, words.Text) = (wish.Title, wish.Words);
        Dress(lodger, wish.lid);
        ShowNeeds();

        reward.Active = row.reward > 0;
        (reward.Currency, reward.Amount) = ("signs/heart-full", row.reward);
        made.Active = row.giveItemMap.Count > 0;
        if (made.Active) (made.Currency, made.Amount) = (row.giveItemMap.Keys.First(), row.giveItemMap.Values.First());
        target.Active = closer.Active = wish.tid != "";
        if (target.Active)
        {
            Dress(target, wish.tid);
            int now = GameManager.game.Apartment.LodgerGet(wish.lid, true)?.GetRelation(wish.tid) ?? 0;
            closer.Text = row.isBreak == 1 ? $"好感 {now}　关系<color=red>+1</color>" : $"好感 {now}<color=red>+{row.addFavour}</color>";
        }

        bool open = wish.st == WishTaskData.Open && !told;
        remove.Active = open && removes && !wish.IsProposal;
        grant.Active = open && !remove.Active && wish.IsEnough;
        // Who does not find the words waits for the player.
        bool waits = wish is { st: WishTaskData.UnderWay, IsQuiz: true } && !told;
        look.Active = open && !remove.Active && !grant.Active || waits;
        underWay.Active = wish.st == WishTaskData.UnderWay && !told && !waits;
        underWay.Text = $"去找{ConfigManager.Instance.GetCfgLodger(wish.tid)?.Pronoun ?? "人"}了";
        Changed();
    }

    /// <summary>What is to be given, each with its number; of a meal the dish, which is there as soon as it can be cooked.</summary>
    void ShowNeeds()
    {
        (string Thing, int Have, int Need)[] all = Wish.IsProposal ? [("", 1, 1)] : Wish.Dish is { } dish ? [(dish.foodId, Wish.IsEnough ? 1 : 0, 1)]
            : [.. Wish.Needs.Select(n => (n.Key, UIProp.Owned(n.Key), n.Value))];
        bool several = all.Length > 1;
        for (int i = 0; i < needs.Length; i++)
        {
            var (thing, count) = needs[i];
            thing.Active = i < all.Length;
            // Once he has got it, nothing is missing.
            count.Active = thing.Active && Wish.st == WishTaskData.Open;
            if (!thing.Active) continue;
            thing.Show(all[i].Thing);
            // On a small one the grade would cover the thing.
            if (several) thing.Quality = Quality.N;
            if (Wish.IsProposal) thing.Picture = WeddingTalks.RingPicture;
            count.Show(all[i].Have, all[i].Need);
            float top = Edge + i * (Small + 4);
            if (several) { thing.Box(Edge, top, Small, Small); count.Box(Edge + Small, top, 116, Small); }
            else { thing.Box(Edge, Edge, Large, Large); count.Box(Edge, 174, Large, 40); }
        }
        lodger.Position = several ? new(56, 138) : new(115, 116);
    }

    static void Dress(Avatar avatar, string id)
    {
        if (ConfigManager.Instance.GetCfgLodger(id) is not { } row) return;
        var portrait = Portrait.Of(row);
        (avatar.Face, avatar.Tone) = (new Face(portrait.Figure, portrait.Skins), LodgerPicture.ToneOf(row));
    }

    void Look()
    {
        if (Wish.st == WishTaskData.Open) UIWishDetail.Show(Wish.Key);
        else if (Wish.IsQuiz && GameManager.game.Apartment.LodgerGet(Wish.lid, true) is { } lodger) UIManager.Leave(lodger.Locate);
    }

    /// <summary>To him, with what he wants; a meal begins in the kitchen.</summary>
    void Go()
    {
        if (Wish.IsMeal || Wish.IsProposal) { Look(); return; }
        var lodger = GameManager.game.Apartment.LodgerGet(Wish.lid, true);
        if (lodger == null || !UIWishDetail.HaveTime(Wish)) return;
        if (lodger.state != AgentData.State.Normal) UIManager.ShowHint($"{lodger.Name}现在不方便，过一会再来吧", 3);
        else if (!UIManager.Leave(lodger.Locate)) UIManager.ShowHint($"{lodger.Name}不在公寓，过一会再来吧", 3);
        else UIWishBubbles.Show(Wish.Key);
    }

    protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, 28, Wish.IsEnough && Wish.st == WishTaskData.Open ? Pal.Honey.Light : Pal.Sand.Light);
}

/// <summary>How much is there of what a wish takes.</summary>
sealed class WishCount(float size) : Part
{
    static readonly SKColor enough = SKColor.Parse("794B34"), missing = SKColor.Parse("F9785B");
    int have, need;

    public void Show(int have, int need)
    {
        (this.have, this.need) = (have, need);
        Changed();
    }

    public override string Says => Numbers.Part(have, need);

    protected override void Paint(SKCanvas c)
    {
        var r = Rect;
        // On paper coral alone would be too pale.
        if (have < need) Ink.Rimmed(c, Says, r.MidX, r.MidY, size, missing, rim: Pal.Brick.Dark, width: 0.07f);
        else Ink.Text(c, Says, r.MidX, r.MidY, size, enough, true, SKTextAlign.Center);
    }
}

/// <summary>Asks before a wish is given up.</summary>
public sealed class UIWishConfirm : Panel<UIWishConfirm, string>
{
    readonly UIWishItem _item = new();
    readonly Paragraph _desc = new();

    protected override Element View() => new Dialog("放弃心愿", new Button("再想想", Close), new Button("放弃", OnOkClick, Kind.Danger) { Costs = true }) { _desc, _item };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnWishTaskDelete, Refresh);
    }

    public override void Refresh()
    {
        if (GameManager.game._wishTasks.Find(w => w.Key == What) is not { st: WishTaskData.Open } wish) { Gone(); return; }
        _item.Show(wish, told: true);
        _desc.Text = $"是否放弃<color=#ef7859><b>{ConfigManager.Instance.GetCfgLodger(wish.lid)?.Name}</b></color>的心愿？";
    }

    void OnOkClick()
    {
        GameManager.network.WishTaskDel(What);
        Close();
    }
}
