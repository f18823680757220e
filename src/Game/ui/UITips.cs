using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What the neighbours know about life in the house.</summary>
public sealed class UITips : Panel<UITips>
{
    const float Wide = 860;

    readonly Scroll _scroll = new();

    protected override Element View() => new Window("小贴士") { _scroll };

    protected override void OnCreated()
    {
        base.OnCreated();
        float y = 8;
        var tips = ConfigManager.Instance._cfgTips;
        for (int i = 0; i < tips.Count; i++)
        {
            bool left = i % 2 == 0;
            var bubble = new Speech(GameTexts.ToColoredString(tips[i].Text("text")), left: left);
            bubble.Width = Math.Min(Wide, bubble.Width);
            _scroll.Add(bubble.Pin(left ? Place.TopLeft : Place.TopRight, left ? 44 : -44, y));
            y += bubble.Height + 24;
        }
        _scroll.Content.AnchorMax = new(1, 0);
        _scroll.Content.SizeDelta = new(0, y);
    }
}
