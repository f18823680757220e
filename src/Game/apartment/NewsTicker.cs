using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>What happened in the house runs by a few times, the latest first, or until the player has looked at the notice board. Then the strip stays away until there is something new.</summary>
public sealed class NewsTicker : Element
{
    const float Before = 62, After = 20, Speed = 150, Rests = 1.5f;

    const int Rounds = 3;
    /// <summary>Where nothing moves, it stays for so long.</summary>
    const float Stays = 30;

    int round;
    bool still;
    string told = "";
    readonly Label text = new("", Ink.Note);
    readonly Element window = new() { Clips = true };
    readonly Plate strip;

    public NewsTicker()
    {
        window.Add(text);
        Add(strip = new Plate(() => UINotice.Show()) { Body = Body.Floating, Radius = 20, Name = "news" }.Fill());
        strip.Add(new Picture("signs/newspaper").Box(16, 9, 38, 38));
        strip.Add(window.Fill(Before, 0, After, 0));
    }

    protected override void OnActivated()
    {
        this.Listen(ShowNotice, EnumEvent.OnNoticeChange, EnumEvent.OnLocalizationChange);
        ShowNotice();
    }

    void ShowNotice()
    {
        var notices = GameManager.storage._notices;
        strip.Active = notices.Count > 0 && !GameManager.storage._noticesRead;
        text.KillTweens();
        still = Motion.Less;
        if (!strip.Active) return;
        text.Text = Motion.Less ? notices[^1].Title : string.Join("　　　", Enumerable.Reverse(notices).Take(Math.Max(1, GameManager.storage._newNotices)).Select(n => n.Title).Distinct());
        if (told != text.Text) (told, round) = (text.Text, 0);
        text.Box(0, 0, text.Preferred.X, Height);
        strip.KillTweens();
        strip.Alpha = 1;
        App.Current.Clock.Cancel(this, Rest);
        if (Motion.Less) Call(Rest, Stays); else Run(0);
    }

    protected override void Tick() { if (still != Motion.Less) ShowNotice(); }

    /// <summary>Behind a panel nobody reads it: then it stays until the player is back. A lesson leaves it in sight.</summary>
    static bool IsCovered => GameManager.Instance.smallGaming || !UIManager.InTutorial && UIManager.GetActiveUINum(CanvasLayer.Top, CanvasLayer.Message) > 0;

    void Rest() { if (IsCovered) Call(Rest, Stays); else Fold(); }

    void Fold() => Motion.FadeOut(strip, 0.4f).Then(GameManager.storage.ReadNotices);

    /// <summary>The first words rest for a moment; later rounds come in from the right.</summary>
    void Run(float from)
    {
        text.Position.X = from;
        text.MoveToX(-text.Width, (from + text.Width) / Speed, Ease.Linear).After(from == 0 ? Rests : 0).Then(() =>
        {
            if (IsCovered || ++round < Rounds) Run(Width - Before - After); else Fold();
        });
    }
}
