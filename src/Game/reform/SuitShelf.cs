using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Whole suits for a place, three to a page. A touch shows one in the scene, also one of which pieces are missing.</summary>
sealed class SuitShelf : Element
{
    const int Page = 3;

    readonly Plate[] _items = new Plate[Page];
    readonly Picture[] _images = new Picture[Page];
    readonly Label[] _names = new Label[Page];
    readonly Note[] _owned = new Note[Page];
    readonly Round _btnLeft, _btnRight;
    readonly Button _save;
    int _index, _selectIndex = -1;
    List<CfgTheme> _cfgs = [];
    Site _site = null!;
    Node? _preview;

    public required Action<CfgTheme> Saved { get; init; }
    public required Action Left { get; init; }

    public SuitShelf()
    {
        this.Fill();
        var sheet = new Sheet(View.Height - 528);
        for (int i = 0; i < Page; i++)
        {
            int cell = i;
            _items[i] = new Plate(() => OnItemSelect(_index * Page + cell)) { Body = Body.Flat }.Box(60 + i * 328, 40, 304, 330).With(
                (_images[i] = new Picture { Fit = Fit.Inside }).Box(20, 16, 264, 212),
                (_names[i] = new Strong { Align = Place.Centre }).Box(8, 234, 288, 44),
                (_owned[i] = new Note { Align = Place.Centre }).Box(8, 280, 288, 36));
            sheet.Add(_items[i]);
        }
        sheet.Add((_btnLeft = new Round(Sign.Back, () => Leaf(-1)) { Name = "left" }).Sized(72, 72).Pin(Place.TopLeft, 8, 168));
        sheet.Add((_btnRight = new Round(Sign.Next, () => Leaf(1)) { Name = "right" }).Sized(72, 72).Pin(Place.TopRight, -8, 168));
        sheet.Add(new Row(24, equal: true)
        {
            new Button("返回", () => Left!()).Sized(0, 100),
            (_save = new Button("换上", () => Saved!(_cfgs[_selectIndex]), Kind.Main)).Sized(0, 100),
        }.Sized(1032, 100).Pin(Place.Bottom, 0, -28));
        Add(sheet);
    }

    public void Begin(Site site)
    {
        (_site, _index, _selectIndex) = (site, 0, -1);
        _cfgs = ConfigManager.Instance._cfgThemes.FindAll(t => t.type == site.SuitType && ConfigManager.Instance._cfgFacilitySuits.ContainsKey(t.id));
        Refresh();
    }

    /// <summary>The real things come back.</summary>
    public void End()
    {
        _selectIndex = -1;
        ShowPreview();
    }

    void Leaf(int by) { _index += by; Refresh(); }

    void OnItemSelect(int suit)
    {
        _selectIndex = suit == _selectIndex ? -1 : suit;
        ShowPreview();
        Refresh();
    }

    void Refresh()
    {
        for (int i = 0; i < Page; i++)
        {
            int suit = _index * Page + i;
            _items[i].Active = suit < _cfgs.Count;
            if (suit >= _cfgs.Count) continue;
            var pieces = _site.PiecesOf(_cfgs[suit].id).ToList();
            int owned = pieces.Count(_site.Owns);
            (_images[i].Source, _names[i].Text) = (_cfgs[suit].img, _cfgs[suit].Name);
            _owned[i].Text = owned < pieces.Count ? $"还差 {pieces.Count - owned} 件" : "齐了";
            _images[i].Alpha = owned < pieces.Count ? 0.6f : 1;
            _items[i].Selected = suit == _selectIndex;
        }
        _btnLeft.Active = _index > 0;
        _btnRight.Active = (_index + 1) * Page < _cfgs.Count;
        _save.Why = _selectIndex < 0 ? "先挑一套" : _site.PiecesOf(_cfgs[_selectIndex].id).Any(_site.Owns) ? null : "这一套还一件都没有呢";
    }

    /// <summary>Shows the chosen suit in place of what stands there; what the player lacks is pale.</summary>
    void ShowPreview()
    {
        if (_preview is { Exists: true }) _preview.Destroy();
        _preview = null;
        if (GameRenderManager.Instance.CurrentArea is not { } scene) return;
        var suit = _selectIndex >= 0 ? _cfgs[_selectIndex].id : "";
        foreach (var standing in scene.Facilities) standing.Active = suit == "";
        _site.Paper(suit);
        if (suit == "") return;
        scene.Add(_preview = new Node { Name = "suit" });
        var pieces = ConfigManager.Instance._cfgFacilitySuits[suit].Where(p => p.area == scene.Area || scene is AreaRoom).OrderBy(p => p.w).ToList();
        foreach (var piece in pieces)
            _preview.Add(new FacilityView(scene.Area, $"{piece.w},{piece.h}", piece.fc) { Colour = SKColors.White.WithAlpha((byte)(_site.Owns(piece.fc) ? 255 : 120)) });
        if (pieces.Count > 0) GameRenderManager.Instance.ResetCamera(_preview.Children[pieces.Count / 2].Position.X);
    }
}
