using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The barrier before a part of an area that the player has not opened yet. It is dug away when he has.</summary>
public sealed class AreaLock : Node
{
    const float Digging = 1.6f, Festive = 1.4f, Above = 1.2f;

    readonly SceneLock thing;
    readonly Sprite barrier, cover;
    readonly LockSign sign = new();
    readonly Board board;
    bool opening;

    EnumArea Part { get; }

    /// <summary>What the player has bought opens this one.</summary>
    public bool OpensWith(string id) => Part != EnumArea.NONE ? Part == ConfigManager.Instance.GetCfgAreaEnum(id) : thing.@switch == id;
    public bool BelongsTo(EnumTutorial lesson) => thing.lesson == lesson.ToString();

    public AreaLock(SceneLock thing)
    {
        this.thing = thing;
        Name = thing.name;
        Part = Enum.TryParse<EnumArea>(thing.area, out var part) ? part : EnumArea.NONE;
        Add(cover = new Sprite(thing.cover) { Size = new((thing.right - thing.left) * World.Unit, View.Height), Depth = -10 }.At((thing.left + thing.right) / 2, -View.Height / 2 / World.Unit));
        Add(barrier = new Sprite(thing.closed) { Pivot = Place.Centre, Depth = -20 }.At(thing.x, thing.y));
        Add(board = LockSign.Stand(thing.x, thing.y + 1.75f, sign));
        // The sign over it, too.
        Add(new TapArea { Size = new(thing.tap[0], thing.tap[1] + Above), Centre = new(thing.x, thing.y + Above / 2), Depth = -21, Tapped = OnClick });
    }

    public bool IsClosed => Part != EnumArea.NONE ? !GameManager.game.Apartment.IsAreaUnlocked(Part) : !GameManager.game._switchData.IsTargetSwitchUnlocked(thing.@switch);

    CfgShopGoods? Goods => Part != EnumArea.NONE ? Unlocks.GoodsOf(Part) : ConfigManager.Instance.GetCfgShopGoodsByReward("S1," + thing.@switch);

    public void Refresh()
    {
        if (opening) return;
        Active = IsClosed;
        if (Active) sign.Show(Goods);
    }

    /// <summary>The barrier stands before all that is there.</summary>
    public bool Covers(float x, float half) => Active && Math.Abs(barrier.Position.X - x) < half + barrier.FullSize.X / World.Unit / 2;

    /// <summary>It lies in the part that is closed.</summary>
    public bool Hides(float x) => IsClosed && thing.left < x && x < thing.right;

    void OnClick()
    {
        // It is paid for, and on its way out.
        if (opening) return;
        barrier.FinishTweens();
        barrier.PunchScale(0.04f, 0.25f);
        Unlocks.Ask(Goods, sign);
    }

    string Id => thing.area + thing.@switch;

    /// <summary>Clears the way while the player looks on, once: its lesson may begin anew.</summary>
    public void Open()
    {
        if (opening || IsClosed || GameManager.storage._dug.Contains(Id)) return;
        opening = Active = true;
        board.Active = false;
        barrier.Picture = thing.digging;
        AudioManager.PlayAudioEffect(AudioNameEnum.Watu);
        barrier.ShakePosition(0.04f, 0.03f, Digging, 8).Then(() =>
        {
            GameManager.storage.SeeDug(Id);
            barrier.Picture = thing.done;
            cover.FadeTo(0, Festive);
            barrier.FadeTo(0, 0.4f).After(Festive).Then(() => { opening = false; Active = false; });
        });
    }
}
