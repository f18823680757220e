using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A lodger on a ground of his own colour, as on a picture; what reaches over the edge is cut.</summary>
public sealed class LodgerPicture : Element
{
    const string Stands = "jichu/zhanzi";

    /// <summary>By their numbers, so that neighbours in a list differ.</summary>
    static readonly Tone[] tones =
    [
        Pal.Rose, Pal.Sky, Pal.Leaf, Pal.Coral, Pal.Dusk, Pal.Mint, Pal.Plum, Pal.Honey, Pal.Sky, Pal.Brick, Pal.Plum, Pal.Honey, Pal.Rose, Pal.Leaf, Pal.Mint, Pal.Dusk,
    ];

    readonly FigureView figure = new();
    readonly Ground ground;
    readonly float radius;

    /// <param name="stage">From head to foot, on a floor and in the light. Otherwise only as much as there is room.</param>
    public LodgerPicture(float radius = 20, bool stage = false)
    {
        // Out of sight he is cut, too, and doesn't reach into the view.
        (this.radius, Clips) = (radius, true);
        Add(ground = new Ground(stage).Fill());
        Add(stage ? figure.Fill(0, 24, 0, 40) : figure.Fill(-60, 16, -60, -96));
    }

    /// <summary>A room in place of the plain ground; he stands on its floor, an eighth above the lower edge.</summary>
    public string Room
    {
        init
        {
            Add(new Picture(value) { Fit = Fit.Cover }.Fill(0, 0, 0, -60));
            Add(new Feet().Fill());
            figure.ToFront();
        }
    }

    public static Tone ToneOf(CfgLodger row) => tones[(row.ID - 1) % tones.Length];

    /// <summary>Shows somebody, as he is dressed when he lives here.</summary>
    public void Show(CfgLodger row, string animation = Stands, string face = "")
    {
        ground.Tone = ToneOf(row);
        Dress(figure, row, animation, face);
    }

    /// <summary>Shows a lodger again and again: he goes on as he stands there until he has changed.</summary>
    public void Follow(AgentLodgerData lodger)
    {
        if (worn == lodger.clothes) return;
        worn = lodger.clothes;
        Show(lodger.LodgerConfig);
    }

    /// <summary>Each lodger has his own, and others whenever he changes.</summary>
    object? worn;

    /// <summary>Shows somebody in clothes that he need not have.</summary>
    public void Show(CfgLodger row, IReadOnlyDictionary<string, string> clothes)
    {
        Show(row);
        figure.Show("lodger", LodgerLook.SkinsOf(row, Stands, clothes));
        figure.Player?.Play(0, Stands);
    }

    /// <summary>Shows somebody in the costume that an offer brings, in one of its moves.</summary>
    public void Show(CfgLodgerDLC offer)
    {
        Show(ConfigManager.Instance.GetCfgLodger(offer.lodger)!);
        if (Portrait.Of(offer) is not { } who) return;
        figure.Show(who.Figure, who.Skins);
        figure.Player?.Play(0, who.Idle);
    }

    public static void Dress(FigureView figure, CfgLodger row, string animation, string face = "")
    {
        string[] skins = LodgerLook.SkinsOf(row, animation, GameManager.game.Apartment.LodgerGet(row.ID)?.clothes);
        figure.Show("lodger", face == "" ? skins : [.. skins, face]);
        figure.Player?.Play(0, animation);
    }

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        using var shape = new SKRoundRect(Rect, radius);
        canvas.ClipRoundRect(shape, SKClipOperation.Intersect, true);
    }

    sealed class Ground(bool stage) : Part
    {
        public Tone Tone { get; set => Show(ref field, value); } = Pal.Honey;

        protected override void Paint(SKCanvas c)
        {
            Ink.Fill(c, Rect, 0, Tone.Light);
            if (!stage) return;
            Ink.Disc(c, Width / 2, Height * 0.54f, Width * 0.4f, Pal.Cream.Light.WithAlpha(150));
            Ink.Fill(c, new(0, Height * 0.84f, Width, Height), 0, Tone.Base.WithAlpha(120));
            Shade(c, Width / 2, Height * 0.93f, Width * 0.17f);
        }
    }

    sealed class Feet : Part { protected override void Paint(SKCanvas c) => Shade(c, Width / 2, Height - 48, Height * 0.17f); }

    /// <summary>The shadow of somebody who stands there.</summary>
    public static void Shade(SKCanvas c, float x, float y, float half)
    {
        using var paint = new SKPaint { Color = Pal.Ink.WithAlpha(70), IsAntialias = true };
        c.DrawOval(x, y, half, half * 0.2f, paint);
    }
}

/// <summary>Boxes, a lamp, a bear: all that somebody brings along.</summary>
sealed class Luggage : Part
{
    public Luggage() => Add(new Picture("room/moving-boxes").Fill());

    protected override void Paint(SKCanvas c) => LodgerPicture.Shade(c, Width / 2, Height * 0.95f, Width * 0.5f);
}
