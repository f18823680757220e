using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>A present in somebody's hands. He holds it up, looks at it and hugs it; one that he does not like he turns over twice and hands back.</summary>
sealed class HeldGift : Node
{
    const string Holds = "ronghe/juqi", Hugs = "ronghe/songliwu", Hops = "jichu/kaixin";
    const float Small = 0.55f;

    readonly AgentRender figure;
    readonly Sprite thing;
    /// <summary>Before him: 1 where he looks to the right.</summary>
    readonly float side;
    readonly bool likes;

    public HeldGift(AgentRender figure, string picture, bool likes)
    {
        (this.figure, this.likes, side) = (figure, likes, figure.LooksRight ? 1 : -1);
        figure.First<HeldGift>()?.DestroyNow();
        Depth = -0.02f;
        Add(thing = new Sprite(picture) { Pivot = new(0.5f, 0.5f), Scale = new(0.2f), Layer = RenderLayer.NightVisible }.At(side * 0.7f, 1.1f));
    }

    protected override void OnStarted() => Run(likes ? Keep() : HandBack());

    protected override void OnDestroyed() => figure.Gesture = "";

    IEnumerator<Wait?> Keep()
    {
        figure.Gesture = Holds;
        thing.ScaleTo(Small, 0.3f, Ease.OutBack);
        yield return Wait.For(thing.MoveTo(side * 0.82f, 1.85f, 0.35f, Ease.OutCubic));
        thing.TurnBy(-side * 14, 0.4f, Ease.InOutQuad).Loop(2, LoopKind.BackAndForth);
        yield return Wait.Seconds(0.9f);
        figure.Gesture = Hugs;
        yield return Wait.For(thing.MoveTo(side * 0.42f, 1.08f, 0.3f, Ease.InOutQuad));
        yield return Wait.Seconds(0.8f);
        thing.ScaleTo(0, 0.25f, Ease.InBack);
        figure.Gesture = Hops;
        Add(new Joy());
        yield return Wait.Seconds(2.4f);
        Destroy();
    }

    IEnumerator<Wait?> HandBack()
    {
        figure.Gesture = Hugs;
        yield return Wait.For(thing.ScaleTo(Small, 0.25f, Ease.OutBack));
        for (int i = 0; i < 2; i++)
        {
            yield return Wait.For(thing.ScaleTo(-Small, Small, 0.3f, Ease.InOutQuad));
            yield return Wait.For(thing.ScaleTo(Small, Small, 0.3f, Ease.InOutQuad));
        }
        thing.MoveTo(side * 1.1f, 0.2f, 0.35f, Ease.InQuad);
        yield return Wait.For(thing.ScaleTo(0, 0.35f, Ease.InQuad));
        Destroy();
    }
}

/// <summary>Notes and hearts rise over who has got what he likes.</summary>
sealed class Joy : Node
{
    public Joy()
    {
        Depth = -0.02f;
        foreach (var sign in new[] { "note", "heart" })
            Add(new Particles(new Spray("particles/" + sign)
            {
                Rate = 2.5f,
                Duration = 1.6f,
                Box = new(130, 10),
                Speed = (50, 80),
                Life = (1, 1.5f),
                Direction = (-110, -70),
                Sway = 14,
                Size = (0.7f, 1)
            })
            { Layer = RenderLayer.NightVisible }.At(0, 2.6f));
        Call(Destroy, 3.2f);
    }
}
