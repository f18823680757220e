using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Fluff of one kind, and how much of it is still missing. An owned rare clerk shows himself.</summary>
public sealed class FluffCard : Plate
{
    readonly ClerkGround ground = new ClerkGround { Floats = true }.Box(8, 8, 280, 234);
    readonly Picture fluff = new();
    readonly UIAgentInfo figure = new UIAgentInfo().Box(26, 12, 244, 222);
    readonly Grade grade = new Grade().Box(0, 0, 90, 40);
    readonly Flag owned = new Flag("已拥有", Pal.Leaf).At(-6, 195);
    readonly Label name = new Label("", Ink.Body, true) { Align = Place.Centre }.Box(8, 250, 280, 48);
    readonly Label amount = new Label("", Ink.Note, true) { Align = Place.Centre };
    readonly Bar missing = new Bar(0, Pal.Honey).Box(22, 306, 252, 20);
    readonly Button roll;

    Fluff _data = null!;

    public FluffCard()
    {
        Body = Body.Flat;
        roll = new Button("合成", () => _data.Roll()).Box(144, 300, 134, 68);
        foreach (var part in new Element[] { ground, figure, fluff, grade, owned, name, missing, amount, roll }) Add(part);
        Tapped = () => _data.Roll();
    }

    public override string Says => _data?.Clerk.Name ?? "";
    protected override Vector2 Natural => new(296, 380);

    public void Show(Fluff data)
    {
        _data = data;
        var (row, here) = (data.Clerk, data.IsOwned);
        (ground.Quality, grade.Quality, name.Text, fluff.Source) = (row.Quality, row.Quality, row.Name, Ink.Icon(data.Id));
        (figure.Active, owned.Active, roll.Active, missing.Active, Dot) = (here, here, data.IsReady, !here && !data.IsReady, data.Calls);
        if (here)
        {
            figure.Show(AgentType.Clerk, row.id);
            fluff.Box(210, 164, 66, 66);
        }
        else fluff.Box(62, 41, 172, 172);
        amount.Text = here ? Numbers.Of(data.Count) : $"{Numbers.Brief(data.Count)}/{row.needNum}";
        amount.Colour = here ? Pal.Ink : data.IsReady ? Pal.Good : Pal.Muted;
        if (data.IsReady) amount.Box(16, 312, 124, 44);
        else amount.Box(8, here ? 312 : 330, 280, 40);
        missing.Set(data.Count, row.needNum);
    }

    sealed class Grade : Part
    {
        public Quality Quality { get; set => Show(ref field, value); }
        protected override float Spill => 4;
        protected override void Paint(SKCanvas c) => Cell.Grade(c, Quality);
    }
}
