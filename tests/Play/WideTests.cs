using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

/// <summary>The game in windows of other forms; their pictures are to be looked at.</summary>
public sealed class WideTests
{
    [Theory, InlineData(1600, 900), InlineData(1024, 768), InlineData(540, 1260)]
    public void The_house_fills_windows_of_any_form(int width, int height)
    {
        using var player = new Player();
        player.Resize(width, height);
        player.Wait(1);
        Save("hall");
        player.Tap("背包");
        Save("window");
        player.Tap("close");
        player.Tap("任务");
        Save("page");
        foreach (var area in new[] { EnumArea.Garden, EnumArea.WorldMap, EnumArea.ServeRoom })
        {
            GameRenderManager.Instance.ShowArea(area);
            player.Wait(1);
            Save($"{area}");
        }
        UIDialog.Show([new(AgentType.NPC, "NPC0006", "有菜吗？")]);
        player.Wait(1);
        Save("talk");
        player.Press(Key.Escape);
        player.Press(Key.Escape);
        UIWishLetter.Show("LL00101");
        player.Wait(1);
        Save("letter");
        player.Press(Key.Escape);
        App.Current.Canvas(CanvasLayer.Top).Add(new Prize("包好了", new Picture("icons/M2"), "草环", moment: Moment.Marriage));
        player.Wait(1);
        Save("moment");
        UIManager.Show(UIType.Loading, CanvasLayer.Message);
        player.Wait(1);
        Save("loading");
        player.NoErrors();

        void Save(string name) => player.Picture($"wide/{name}-{width}x{height}");
    }
}
