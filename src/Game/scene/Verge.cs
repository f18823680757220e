using System.Text;
using System.Xml.Linq;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>What is seen beyond the ends of a place: its backdrop as in a mirror, but without the things that are painted into it.</summary>
static class Verge
{
    /// <summary>The colour of what is no mere ground.</summary>
    const string Outline = "#5B4636";
    /// <summary>Pictures that meet overlap by so many pixels.</summary>
    const int Seam = 1;

    public static IEnumerable<SceneThing> Of(SceneThing layer, SceneFile place)
    {
        int wide = (int)(place.camera.beyond * World.Unit) + Seam;
        if (wide == Seam || layer.picture == "") yield break;
        var size = App.Current.Pictures.SizeOf(layer.picture);
        float half = size.Width / World.Unit / 2, shift = (wide / 2f - Seam) / World.Unit;
        if (layer.x - half < place.left + 0.1f)
            yield return layer with { picture = Cut(layer, 0, wide, "left"), x = place.left - shift, flip = true };
        if (layer.x + half > place.right - 0.1f)
            yield return layer with { picture = Cut(layer, size.Width - wide, wide, "right"), x = place.right + shift, flip = true };
    }

    /// <summary>The name of a strip of the layer's picture.</summary>
    static string Cut(SceneThing layer, float from, int wide, string side)
    {
        var name = $"{layer.picture}-{side}";
        if (App.Current.Pictures.Has(name)) return name;
        var svg = XElement.Parse(File.ReadAllText(ContentFiles.Find($"art/{layer.picture}.svg")));
        float high = App.Current.Pictures.SizeOf(layer.picture).Height;
        svg.SetAttributeValue("viewBox", FormattableString.Invariant($"{from} 0 {wide} {high}"));
        svg.SetAttributeValue("width", wide);
        var shapes = svg.Descendants().Where(e => e.Attribute("id") != null).ToLookup(e => "#" + e.Attribute("id")!.Value);
        if (layer.depth > 0) svg.Elements().Elements().Where(e => e.Name.LocalName != "defs" && IsThing(e)).ToList().ForEach(e => e.Remove());
        App.Current.Pictures.Put(name, Encoding.UTF8.GetBytes(svg.ToString()));
        return name;

        bool IsThing(XElement e) => e.DescendantsAndSelf().Any(part => (string?)part.Attribute("id") == "decor" || (string?)part.Attribute("stroke") == Outline || shapes[(string?)part.Attribute("href") ?? ""].Any(IsThing));
    }
}
