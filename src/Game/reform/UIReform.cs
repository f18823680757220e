using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Furnishes the hall or the roof. It may be told the position of a facility that the player wants to move.</summary>
public sealed class UIReform : Furnishing<UIReform, string?>
{
    /// <summary>The kind that is sorted by what lodgers do with it.</summary>
    const int ActivityTag = 4;
    /// <summary>So many pieces are seen without it.</summary>
    const int InStrip = 5;
    /// <summary>What three rows of pieces add to the drawer.</summary>
    const float MoreHeight = 372;

    readonly List<(string Id, string Name)> _actTags =
        [.. ConfigManager.Instance._cfgFacilityBase.Select(f => f.actTag).Where(t => t != "").Distinct().Order().Select(t => (t, ConfigManager.Instance.GetCfgLodgerTag(t)?.Name ?? t))];

    Chips _lodgerTag = null!;
    GridView<Cell> _scroll = null!;
    MoreButton _more = null!;
    readonly Note _standing = new();
    EnumArea _area;

    protected override EnumEvent Change => EnumEvent.OnAreaModuleChange;
    protected override UIType Covered => UIType.Apartment;
    protected override bool IsThere => Scene.CurrentAreaType == _area;
    protected override void Uncover() { if (Scene.CurrentArea is not (AreaFloor or AreaRoom)) UIApartment.Show(CanvasLayer.Normal); }
    protected override string ClearQuestion => $"是否清空{(_area == EnumArea.Hall ? "公寓大厅" : "天台")}所有设施？";

    protected override void Begin()
    {
        // Only here the player's things may stand.
        _area = Scene.CurrentAreaType is EnumArea.Roof ? EnumArea.Roof : EnumArea.Hall;
        Scene.ShowArea(_area);
        if (GameManager.game.Apartment is { IsOutingOn: true } house && house.OutingArea == _area)
        {
            Close();
            MessageBox.Tell("", "当前场景正在举办活动，请活动结束后再调整设施", yes: "确定");
            return;
        }
        Furnish(new AreaSite(_area), What);
    }

    protected override string? SuitObstacle => GameManager.game.Apartment.GetBrokenFacility() != null ? "存在未修复设施时无法切换套装" : null;

    // ---- the drawer ---------------------------------------------------------------------------------

    protected override IReadOnlyList<(int Tag, string Name)> Kinds { get; } =
        [.. ConfigManager.Instance._cfgFacilityBase.GroupBy(f => f.tag).OrderBy(g => g.Key).Select(g => (g.Key, g.First().tagName))];

    protected override string WorkshopWord => "去工坊做设施";

    protected override (string Words, string Button, Action Go)? Elsewhere
    {
        get
        {
            // He looks for something to do here.
            if (_lodgerTag.Selected >= 0) return null;
            // What he has just been given is on his mind.
            var waiting = ConfigManager.Instance._cfgPropRoomFURNs.Where(f => f.Id != UIReformFurniture.Bare && GameManager.game._bag.GetPropAmount(f.Id) > 0).OrderByDescending(f => UIProp.IsNewPiece(f.Id)).ToList();
            if (waiting.Count == 0) return null;
            string words = waiting.Count == 1 ? $"{waiting[0].Name}要放在住客的房间里" : $"{waiting[0].Name}等 {waiting.Count} 件要放在住客的房间里";
            return (words, "去房间布置", () => StaticData.DoJump(ItemSources.WayToStand(waiting[0].Id), waiting[0].Id));
        }
    }

    protected override string EmptyWords => Unlocks.IsClosed(EnumArea.Workshop) ? "这一类还没有。做任务、升级会送" : "这一类还没有。任务会送，工坊能做";

    protected override void Equip(Sheet drawer)
    {
        drawer.Add(_standing.At(32, 140));
        drawer.Add((_lodgerTag = new Chips([.. _actTags.Select(t => t.Name)]) { LetsGo = true, OnSelect = _ => ResetData() }).At(24, 126));
        drawer.Add((_more = new MoreButton(OnMoreBtnClick)).At(680, 124));
        drawer.Add((_scroll = new GridView<Cell>(5) { OnFill = Fill, OnTap = cell => OnPieceClick(cell.Id), Padding = 12 }).Box(12, 190, 1056, 194 + MoreHeight).Hidden());
    }

    protected override void ChooseTab()
    {
        // The lessons place what belongs to these two.
        if (UIManager.InTutorial) Tabs.Selected = GameManager.game.IsTutorialDone(EnumTutorial.Begin) ? 3 : 2;
        if (UIManager.InTutorial && PiecesOf(Kind).Count > 0) OnTabClick();
        else base.ChooseTab();
    }

    protected override void OnTabClick()
    {
        _lodgerTag.Selected = -1;
        _lodgerTag.Active = Kind == ActivityTag;
        _standing.Active = !_lodgerTag.Active;
        base.OnTabClick();
    }

    protected override List<string> PiecesOf(int kind) =>
        [.. ConfigManager.Instance._cfgFacilityBase.Where(f => f.tag == kind && GameManager.game._bag.GetPropAmount(f.Id) > 0).Select(f => f.Id).OrderDescending(StringComparer.Ordinal)];

    protected override bool IsChosen(string piece) => _lodgerTag.Selected is not (>= 0 and var chosen) || ConfigManager.Instance.GetCfgFacilityBase(piece)?.actTag == _actTags[chosen].Id;

    /// <summary>While something is carried the drawer is as low as it can be.</summary>
    bool IsOpen => _more.Open && !Holds;
    protected override float DrawerTop => base.DrawerTop - (IsOpen ? MoreHeight : 0);

    void OnMoreBtnClick()
    {
        _more.Open = !_more.Open;
        LayDrawer();
        RefreshItems();
    }

    protected override void RefreshItems()
    {
        base.RefreshItems();
        _standing.Text = $"{(_area == EnumArea.Hall ? "大厅里" : "天台上")} {Site.Standing.Count()} 件";
        Strip.Active = !IsOpen;
        _scroll.Active = IsOpen;
        _more.Active = IsOpen || Pieces.Count > InStrip;
        if (IsOpen) _scroll.Reload(Pieces.Count);
    }
}
