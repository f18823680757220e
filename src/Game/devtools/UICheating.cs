using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The developer's short ways: each line does one thing, most of them on the server.</summary>
public sealed partial class UICheating : Window
{
    /// <param name="Asks">What has to be written in, with what stands there at first: "编号=M1".</param>
    sealed record Cheat(string Name, Action<string[]> Do, params string[] Asks)
    {
        /// <summary>To choose from instead of writing.</summary>
        public string[] Options { get; init; } = [];
        /// <summary>Told by the button behind its name.</summary>
        public Func<bool>? IsOn { get; init; }
    }

    static NetworkManager Server => GameManager.network;

    readonly Scroll _list = new();

    public UICheating() : base("金手指")
    {
        Add(new Note($"{Server.HomeUrl}  {Updates.Channel}  {Host.Version}  {GameManager.game.tutorialStep}-{GameManager.game.tutorialID}"));
        Add(new Tabs([.. _cheatPanels.Select(p => p.Name)]) { OnSelect = ShowCheatPanel });
        Add(_list);
        Add(new Foot("workshop"));
        ShowCheatPanel(0);
    }

    public static void Open() => App.Current.Canvas(CanvasLayer.Top).Add(new UICheating());

    void ShowCheatPanel(int page)
    {
        var lines = new Column(16, padding: 8).Sized(924, 0);
        foreach (var cheat in _cheatPanels[page].Cheats)
        {
            Field[] fields = [.. cheat.Asks.Select(ask => ask.Split('=', 2)).Select(ask => new Field(ask[0]) { Text = ask.ElementAtOrDefault(1) ?? "" })];
            var line = new Row(16);
            foreach (var field in fields) line.Add(field);
            var choice = new Dropdown(cheat.Options) { Active = cheat.Options.Length > 0 };
            line.Add(choice);
            if (fields.Length == 0) line.Add(new Space());
            var button = new Button("").Sized(250, 84);
            button.Tapped = () =>
            {
                cheat.Do([.. fields.Select(f => f.Text.Trim()), choice.Says]);
                Tell();
            };
            line.Add(button);
            Tell();

            void Tell() => (button.Text, button.Kind) = cheat.IsOn == null ? (cheat.Name, Kind.Plain) : cheat.IsOn() ? (cheat.Name + "：开", Kind.Main) : (cheat.Name + "：关", Kind.Plain);
            lines.Add(line);
        }
        _list.Content.Refill(lines);
        lines.Arrange();
        _list.Content.Size = new(924, lines.Height);
        _list.Offset = default;
    }
}
