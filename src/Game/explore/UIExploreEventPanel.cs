using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Something that a team has found: a place, a shop, a pond, the trace of somebody who would like to move in, or an intruder far from the house.</summary>
public sealed class UIExploreEventPanel : Panel<UIExploreEventPanel, (string Event, string Clerk)>
{
    const float Wide = 828, High = 360;

    readonly Picture _picture = new Picture().Fill();
    readonly Label _name = new Label("", Ink.Big, true) { Wrap = true, Align = Place.Left }.Box(40, 60, 380, 240);
    readonly UIAgentInfo _lodger = new UIAgentInfo().Box(330, 40, 240, 300);
    /// <summary>Who has heard of him.</summary>
    readonly UIAgentInfo _clerk = new UIAgentInfo().Box(540, 170, 170, 170);
    readonly Paragraph _words = new();
    Window _window = null!;
    Button _done = null!, _go = null!;

    CfgExploreEvent Row => ConfigManager.Instance.GetCfgExploreEvent(What.Event)!;

    protected override Element View() => _window = new Window("", 940)
    {
        new Element { _picture, _lodger, _clerk, _name }.Sized(Wide, High).Centred(),
        _words,
        new Row(24, equal: true) { (_done = new Button("知道了", Close)).Sized(0, 112), (_go = new Button("", Go, Kind.Main)).Sized(0, 112) },
    };

    public override void Refresh()
    {
        var (picture, title, name, way, _) = Row.Found;
        (_window.Title, _picture.Source, _name.Text, _go.Text, _go.Active) = (title, picture, name, way, way != "");
        _done.Kind = _go.Active ? Kind.Plain : Kind.Main;
        _lodger.Show(Row.Somebody);
        _clerk.Show(Row.showType == TripFind.Lodger && What.Clerk != "" ? Portrait.Of(AgentType.Clerk, What.Clerk) : null);
        _words.Text = GameTexts.ToColoredString(Row.SuccessText.Replace("{0}", "毛球们"));
    }

    void Go()
    {
        Close();
        Row.Found.Go();
    }
}
