using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>What happened in the house runs by a few times, the latest first, or until the player has looked at the notice board. Then the strip stays away until there is something new.</summary>
public sealed class NewsTicker : Element
{
    const float Before = 62, After = 20, Speed = 150;

    const int Rounds = 3;
    /// <summary>Seconds before the first words move on, and for a round where nothing moves.</summary>
    const float Rests = 1.5f, Stays = 10;

    int round;
    float rest;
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
        if (!strip.Active) return;
        still = Motion.Less;
        text.Text = still ? notices[^1].Title : string.Join("　　　", Enumerable.Reverse(notices).Take(Math.Max(1, GameManager.storage._newNotices)).Select(n => n.Title).Distinct());
        if (told != text.Text || round == Rounds) (told, round) = (text.Text, 0);
        text.Box(0, 0, text.Preferred.X, Height);
        rest = still ? Stays : Rests;
        strip.KillTweens();
        strip.Alpha = 1;
    }

    /// <summary>The first words rest for a moment; later rounds come in from the right. No tween: it would come to its end with the panel, as if everything had been read.</summary>
    protected override void Tick()
    {
        if (!strip.Active || round == Rounds) return;
        if (still != Motion.Less) ShowNotice();
        float seconds = App.Current.Clock.Delta;
        if ((rest -= seconds) > 0) return;
        if (still) rest = Stays;
        else
        {
            text.Position.X -= Speed * seconds;
            if (text.Position.X > -text.Width) return;
        }
        if (!IsCovered && ++round == Rounds) Motion.FadeOut(strip, 0.4f).Then(GameManager.storage.ReadNotices);
        else if (!still) text.Position.X = Width - Before - After;
    }

    /// <summary>Behind a panel nobody reads it: then it stays until the player is back. A lesson leaves it in sight.</summary>
    static bool IsCovered => GameManager.Instance.NewsWait || UIManager.IsBusy && !UIManager.InTutorial;
}
