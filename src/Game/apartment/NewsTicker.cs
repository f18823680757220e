using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>What happened in the house runs by, the latest first, until the player has looked at the notice board.</summary>
public sealed class NewsTicker : Element
{
    const float Before = 62, After = 20, Speed = 150, Rests = 1.5f;

    readonly Label text = new("", Ink.Note);
    readonly Element window = new() { Clips = true };
    readonly Plate strip;

    public NewsTicker()
    {
        window.Add(text);
        Add(strip = new Plate(() => UIManager.Show(UIType.Notice, CanvasLayer.Top)) { Body = Body.Floating, Radius = 20, Name = "news" }.Fill());
        strip.Add(new Picture("signs/newspaper").Box(16, 9, 38, 38));
        strip.Add(window.Fill(Before, 0, After, 0));
    }

    protected override void OnActivated()
    {
        this.Listen(EnumEvent.OnNoticeChange, ShowNotice);
        ShowNotice();
    }

    void ShowNotice()
    {
        var notices = GameManager.storage._notices;
        strip.Active = notices.Count > 0 && !GameManager.storage._noticesRead;
        text.KillTweens();
        if (!strip.Active) return;
        text.Text = Motion.Less ? notices[^1].simple : string.Join("　　　", Enumerable.Reverse(notices).Select(n => n.simple));
        text.Box(0, 0, text.Preferred.X, Height);
        if (!Motion.Less) Run(0);
    }

    /// <summary>The first words rest for a moment; later rounds come in from the right.</summary>
    void Run(float from)
    {
        text.Position.X = from;
        text.MoveToX(-text.Width, (from + text.Width) / Speed, Ease.Linear).After(from == 0 ? Rests : 0).Then(() => Run(Width - Before - After));
    }
}
