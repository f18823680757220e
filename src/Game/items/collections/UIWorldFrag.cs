using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What teams have brought home to read: letters from all over the world, and the stories of the places where they were.</summary>
public sealed class UIWorldFrag : UIBaseFullRect
{
    const int Letters = 97;
    const string Letter = "S16", Story = "S13";

    Tabs _tabs = null!;
    GridView<UIWorldFragItem> _scroll = null!;
    readonly Note _progressTxt = new();
    List<CfgCollection> _cfgs = [];

    bool ShowsLetters => _tabs.Selected == 0;

    protected override Element View() => new Window("远方的事", height: CollectedCell.High)
    {
        (_tabs = new Tabs("来信", "故事") { OnSelect = _ => Refresh() }),
        _progressTxt,
        (_scroll = new GridView<UIWorldFragItem>(3) { Gap = 20, OnFill = (cell, i) => cell.Show(_cfgs[i], IsFound(_cfgs[i])), OnTap = OnItemClick }),
    };

    public override void Open(params object[] args)
    {
        base.Open(args);
        Refresh();
        GameManager.game._switchData.CheckRecipe([Letter, Story]);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnSwitchChange, Refresh);
    }

    static bool IsFound(CfgCollection row) => GameManager.game._switchData.IsTargetSwitchUnlocked(row.type == Letters ? Letter : Story, row.id);

    public override void Refresh()
    {
        var tables = ConfigManager.Instance;
        _cfgs = ShowsLetters ? tables.GetCfgCollectionsByType(Letters)
            : [.. tables._cfgExploreMapsAvaliable.SelectMany(m => m.area).Select(tables.GetCfgExploreArea).OfType<CfgExploreArea>().SelectMany(a => a.story).Select(tables.GetCfgCollection).OfType<CfgCollection>()];
        _progressTxt.Text = $"已收集{_cfgs.Count(IsFound)}/{_cfgs.Count}";
        _scroll.Reload(_cfgs.Count);
    }

    void OnItemClick(UIWorldFragItem cell)
    {
        if (IsFound(cell.Row)) UIManager.Show(UIType.CollectionLetter, CanvasLayer.Top, cell.Row);
        else UIManager.ShowHint(ShowsLetters ? "这封信还在路上，派毛球去远处看看" : "这个故事还在远处等着毛球");
    }

    /// <summary>A letter or a story; of what is still out there nobody knows the name.</summary>
    sealed class UIWorldFragItem : Plate
    {
        readonly Picture picture = new Picture { Clips = true }.Box(18, 18, 260, 220);
        readonly Label name = new Label("", Ink.Body, true) { Align = Place.Centre, Cuts = true }.Box(14, 250, 268, 48);

        public UIWorldFragItem()
        {
            Body = Body.Flat;
            Add(picture);
            Add(name);
        }

        public CfgCollection Row { get; private set; } = new();
        public override string Says => name.Text;
        protected override Vector2 Natural => new(296, 314);

        public void Show(CfgCollection row, bool found)
        {
            Row = row;
            bool letter = row.type == Letters;
            (picture.Source, picture.Fit) = letter ? (found ? "explore/letter-found" : "explore/letter-missing", Fit.Inside) : found ? (row.res, Fit.Cover) : ("signs/storybook", Fit.Inside);
            (picture.Grey, picture.Alpha) = (!letter && !found, letter || found ? 1 : 0.4f);
            (name.Text, name.Colour) = found ? (row.Name, Pal.Ink) : ("? ? ?", Pal.Muted);
        }
    }
}
