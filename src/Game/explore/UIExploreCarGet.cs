using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A new car, told by its kind, drives in, shows itself, and takes its place in the camp.</summary>
public sealed class UIExploreCarGet : Panel<UIExploreCarGet, string>
{
    const float Stage = 1040;

    readonly SceneView _scene = new SceneView { Touchable = false }.Fill(0, 0, 0, Engine.View.Height - Stage);
    readonly Label _name = new("", Ink.Big, true) { Align = Place.Centre };
    readonly Note _facts = new() { Align = Place.Centre };
    CarFigure? _skel;

    protected override Element View()
    {
        var page = new Page("");
        page.Add(_scene);
        _scene.ToBack();
        page.Add(new Backdrop("explore/stage-camp") { Fit = Fit.Cover }.Fill(0, 0, 0, Engine.View.Height - Stage));
        page.Children[^1].ToBack();
        _scene.Camera.HalfHeight = Stage / 2 / World.Unit;
        page.Add(new Sheet(Stage - 20) { new Space(40), new Ribbon("新的探险车").Centred(), _name.Centred(),
            _facts.Centred(), new Space(), new Button("开进营地", Close, Kind.Main).Sized(460, 112).Centred() });
        return page;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        OnBack(Close, enter: true);
    }

    protected override void Begin()
    {
        if (ConfigManager.Instance.GetCfgCarrier(What) is not { } row) { Hide(); return; }
        var car = new ADVCarData { cid = row.id };
        if (_skel == null) _scene.Scene.Add(_skel = new CarFigure(car).At(0, (Stage / 2 - 950) / World.Unit));
        else _skel.Show(car);
        (_name.Text, _facts.Text) = (row.Name, row.Facts);
        AudioManager.PlayCustomAudioEffect("zhenguidaoju");
        _skel.Arrive(Stay);
    }

    /// <summary>It drives on when it has been seen: a gift that came with it may lie over it.</summary>
    void Stay() => _skel!.Play("daiji", loop: false, done: () => { if (UIManager.GetActiveUINum(CanvasLayer.Message) > 0) Stay(); else _skel.Leave(Close); });
}
