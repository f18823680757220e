using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A page of the kitchen: above the place and who is there, below the paper that acts.</summary>
sealed class CookPage : Page
{
    public const float Top = 560;

    public CookPage(string title, Element place, Sheet sheet, Purse? purse = null) : base("", topic: "kitchen")
    {
        Add(place.Fill());
        place.ToBack();
        Add(new Plaque(title).At(140, 34));
        Add(sheet);
        Head.Add(purse ?? new Purse(Coins.Bananas, () => UIMall.Show(UIMall.Catergry.Package)) { Own = true, From = EnumTutorial.BaseFinish });
    }
}

/// <summary>The cat at the stove, as he stands in the dining hall.</summary>
sealed class Cook : Element
{
    readonly FigureView figure = new FigureView().Fill();

    public Cook() => Add(figure);

    protected override void OnActivated()
    {
        string[] hat = ActivityPages.Festive("clerk") is { skin: not "" } festive ? [festive.skin] : [];
        figure.Show("clerk", ["C102", "job/cook/2", .. hat]);
        figure.Player?.Play(0, "gongzuo/chaocai");
    }
}

/// <summary>Dims the page while something cooks. Nobody leaves the stove meanwhile.</summary>
sealed class Cooking : Element
{
    const float Comes = 0.1f, Goes = 0.26f;

    readonly Element stove = new Element().Sized(560, 560).Pin(Place.Centre);

    public Cooking()
    {
        this.Fill();
        Active = false;
        Add(new Veil());
        Add(stove);
        stove.Add(new Paper { Radius = 280 }.Fill());
        stove.Add(new Cook().Box(140, 90, 370, 300));
        stove.Add(new Label("咕嘟咕嘟……", Ink.Strong, true) { Align = Place.Centre }.Box(80, 420, 400, 60));
    }

    public void Start(float seconds, Action done)
    {
        Active = true;
        this.ToFront();
        Alpha = 0;
        this.FadeTo(1, Comes).Then(() => stove.PunchScale(0.04f, seconds, 6).Then(done));
    }

    /// <summary>The panel was closed in the middle of it.</summary>
    public void Stop()
    {
        this.KillTweens();
        stove.KillTweens();
        Active = false;
    }

    public void End() => this.FadeTo(0, Goes).Then(() => Active = false);

    // Nobody leaves the stove now.
    protected override void OnActivated() => OnBack(() => { });
}
