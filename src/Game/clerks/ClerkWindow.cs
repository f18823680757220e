using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A clerk, and all the gossip of the house that he has picked up at work.</summary>
public static class ClerkWindow
{
    public static void Show(AgentClerkData clerk)
    {
        var tables = ConfigManager.Instance;
        string[] gossip = [.. tables._cfgChatContents.Select(c => c.Text("content")), .. tables._cfgBubbleTexts.Select(b => b.Text("text")), .. tables._cfgDialogs.Select(d => d.Text("text"))];
        gossip = [.. gossip.Where(line => line != "")];
        var name = clerk.Name != "" ? clerk.Name : tables.GetCfgClerk(clerk.template)!.Name;

        var face = new FigureView("clerk", ClerkLook.SkinsOf(clerk)).Sized(0, 300);
        face.Player?.Play(0, "zhengchang/tiao");
        var list = new ListView<ListRow>(make: () => new ListRow(null, "") { Arrow = false }) { OnFill = (row, i) => row.Text = gossip[i] };
        App.Current.Canvas(CanvasLayer.Top).Add(new Window(name, height: 1500)
        {
            face,
            new Heading("听来的闲话", Numbers.Of(gossip.Length)),
            list,
        });
        list.Reload(gossip.Length);
    }
}
