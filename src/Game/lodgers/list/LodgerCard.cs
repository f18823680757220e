using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A lodger in the list: his face, his name and what he does. Who was found on a journey or given has a honey rim.</summary>
public sealed class LodgerCard : Plate
{
    /// <summary>Of the kinds of lodgers, the one that comes to the front desk by itself.</summary>
    const int WalksIn = 1;

    readonly LodgerPicture portrait = new LodgerPicture().Box(20, 20, 168, 214);
    readonly Strong name = new();
    readonly Note doing = new() { Wrap = true, Align = Place.TopLeft };
    readonly Paper inside = new Paper().Fill(10, 7, 10, 13);
    readonly Compass compass = new Compass().Box(4, 4, 60, 60);

    /// <summary>Who is on the card now.</summary>
    public AgentLodgerData? Lodger { get; private set; }

    public LodgerCard(Action<LodgerCard> located)
    {
        Add(inside);
        Add(portrait);
        Add(name.At(208, 24));
        Add(doing.Box(208, 80, 216, 80));
        Add(new Round("signs/map", () => located(this)) { Name = "locate", Floats = true }.Sized(88, 88).Pin(Place.BottomRight, -18, -24));
        Add(compass);
    }

    public override string Says => Lodger?.Name ?? "";
    protected override Vector2 Natural => new(0, 260);

    public void Show(AgentLodgerData lodger)
    {
        portrait.Follow(lodger);
        Lodger = lodger;
        (name.Text, doing.Text) = (lodger.Name, lodger.ActionText);
        inside.Active = compass.Active = (int)lodger.LodgerConfig.lodgerType != WalksIn;
        Tone = inside.Active ? Pal.Honey : Pal.Cream;
    }

    sealed class Paper : Part
    {
        protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, 22, Pal.Cream.Base);
    }

    sealed class Compass : Part
    {
        public Compass() => Add(new Picture("signs/exploration").Fill(6, 6, 6, 6));
        protected override void Paint(SKCanvas c) => Ink.Disc(c, Width / 2, Height / 2, Width / 2, Pal.Cream.Light);
    }
}
