using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>
/// A can falls down and waits for a touch, ten come in a crate. Then one prize after the other springs out, each with its own light.
/// A touch goes on to the next one; <see cref="Skip"/> to the end.
/// </summary>
sealed class CanStage : Element
{
    const float Rest = 1.1f;
    /// <summary>No touch takes it away sooner.</summary>
    const float Least = 0.7f;
    double shown;
    /// <summary>How long it lies there before it rocks.</summary>
    const float Still = 1;
    const int Precious = 4;

    readonly FigureView can = new FigureView { Crop = Crop.Drawn }.Box(120, 560, 840, 705);
    readonly Element place = new Element { Name = "can" }.Box(420, 860, 240, 330);
    readonly PrizeCard card = new PrizeCard().Box(350, 380, 380, 320);
    readonly Label hint = new("点一下，打开它", Ink.Strong, true) { Colour = Pal.Cream.Light, Align = Place.Centre };
    readonly Button pass;
    List<DrawData> prizes = [];
    string look = "";
    int next;
    /// <summary>A precious clerk who has yet to be greeted.</summary>
    string newcomer = "";
    Action done = () => { };

    public CanStage()
    {
        TakesTouch = true;
        Add(new Dusk());
        Add(can);
        Add(place);
        Add(card);
        Add(hint.Pin(Place.Bottom, 0, -330));
        Add((pass = new Button("跳过", Skip)).Pin(Place.Bottom, 0, -150).Sized(300, 88));
        Active = false;
    }

    /// <param name="look">A skin of the cans, beside their light.</param>
    public void Show(List<DrawData> prizes, string look, Action done)
    {
        (this.prizes, this.look, this.done, next) = (prizes, look, done, 0);
        newcomer = "";
        (Active, card.Active, hint.Active, pass.Active) = (true, false, false, prizes.Count > 1);
        ToFront();
        Motion.FadeIn(this, 0.15f);
        // The light of the best of them, which the crate lets out.
        if (prizes.Count > 1) can.Show("crate", $"{Math.Clamp(prizes.Max(p => p.lv), 2, 5)}");
        else can.Show("can", SkinsOf(prizes[0]));
        Play("luo", () =>
        {
            can.Player?.Play(0, "daiji");
            hint.Active = true;
            Call(Shake, Still);
        });
        AudioManager.PlayCustomAudioEffect(prizes.Count > 1 ? "Audio/Ogg0328/draw_anim_ten" : "Audio/Ogg0328/draw_anim_one");
    }

    /// <summary>It waits for a touch.</summary>
    public bool IsClosed => hint.Active;

    void Shake() { if (hint.Active && Active) AudioManager.PlayAudioEffect(AudioNameEnum.Draw_Can); }

    string[] SkinsOf(DrawData prize)
    {
        int level = Math.Clamp(prize.lv, 1, 5);
        return look == "" ? [$"{level}"] : [look, $"light/{level}"];
    }

    void Play(string animation, Action then)
    {
        if (can.Player?.Play(0, animation, loop: false) is { } track) track.Completed = then;
        else then();
    }

    protected override void OnActivated() => OnRead(Open);
    protected override void OnTouchClick(Touch touch) => Open();
    protected override bool TakesSecond(bool both) => false;

    /// <summary>What a touch does.</summary>
    public void Open()
    {
        if (hint.Active)
        {
            hint.Active = false;
            AudioManager.PlayCustomAudioEffect(prizes.Count > 1 ? "Audio/Ogg0328/draw_anim_ten_2" : "Audio/Ogg0328/draw_anim_one_2");
            if (prizes.Count == 1) Reveal();
            else Play("kai", Next);
        }
        else if (card.Active && App.Current.Clock.Unscaled - shown > Least) Next();
    }

    /// <summary>The next can lies there, already on its way open.</summary>
    void Next()
    {
        App.Current.Clock.Cancel(this, Next);
        if (!Active) return;
        if (newcomer != "")
        {
            UINewClerk.Greet(newcomer);
            newcomer = "";
        }
        if (UINewClerk.Shown != null) { Call(Next, 0.1f); return; }
        card.Active = false;
        if (next >= prizes.Count) { Skip(); return; }
        can.Show("can", SkinsOf(prizes[next]));
        if (next > 0) AudioManager.PlayCustomAudioEffect("Audio/Ogg0328/draw_lunpan");
        Reveal();
    }

    void Reveal()
    {
        var prize = prizes[next++];
        newcomer = prize is { full: false, lv: >= Precious } ? prize.clerk : "";
        AudioManager.PlayCustomAudioEffect(prize.clerk == "" ? "Audio/Ogg0328/draw_normal" : prize.lv >= Precious ? "Audio/Ogg0328/draw_special_long" : "Audio/Ogg0328/draw_special");
        Play(prize.lv >= Precious ? "kaijiu" : "kai", () =>
        {
            can.Player?.Play(0, "liang");
            card.Show(prize);
            (card.Active, shown) = (true, App.Current.Clock.Unscaled);
            Motion.PopIn(card);
            AudioManager.PlayCustomAudioEffect("Audio/Ogg0328/reward");
            App.Current.Clock.Cancel(this, Next);
            Call(Next, Rest);
        });
    }

    /// <summary>Everything has been seen, or nobody wants to wait for it.</summary>
    public void Skip()
    {
        if (!Active) return;
        App.Current.Clock.Cancel(this, Next);
        Active = false;
        done();
    }

    sealed class Dusk : FullWindow
    {
        readonly SKPaint paint = new();

        protected override void Draw(SKCanvas canvas, float alpha)
        {
            paint.Color = Pal.Ink.WithAlpha((byte)(242 * alpha));
            canvas.DrawRect(Rect, paint);
        }
    }
}
