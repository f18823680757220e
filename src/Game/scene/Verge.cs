using System.Text;
using System.Xml.Linq;
using Lamplight.Engine;
using Lamplight.Rules;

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
        float half = App.Current.Pictures.SizeOf(layer.picture).Width / World.Unit / 2, shift = (wide / 2f - Seam) / World.Unit;
        if (layer.x - half < place.left + 0.1f) yield return Strip("left", place.left - shift);
        if (layer.x + half > place.right - 0.1f) yield return Strip("right", place.right + shift);

        SceneThing Strip(string side, float x)
        {
            var name = layer.picture[layer.picture.LastIndexOf('/')..];
            foreach (var picture in ConfigManager.Instance._cfgThemes.Select(t => $"{t.folder}/{place.style}{name}").Where(App.Current.Pictures.Has).Append(layer.picture))
                if (!App.Current.Pictures.Has($"{picture}-{side}")) App.Current.Pictures.Put($"{picture}-{side}", Cut(picture, side == "left", wide, layer.depth > 0));
            return layer with { picture = $"{layer.picture}-{side}", x = x, flip = true };
        }
    }

    /// <summary>One end of a picture.</summary>
    static byte[] Cut(string picture, bool left, int wide, bool bare)
    {
        var svg = XElement.Parse(File.ReadAllText(ContentFiles.Find($"art/{picture}.svg")));
        var size = App.Current.Pictures.SizeOf(picture);
        svg.SetAttributeValue("viewBox", FormattableString.Invariant($"{(left ? 0 : size.Width - wide)} 0 {wide} {size.Height}"));
        svg.SetAttributeValue("width", wide);
        var shapes = svg.Descendants().Where(e => e.Attribute("id") != null).ToLookup(e => "#" + e.Attribute("id")!.Value);
        if (bare) svg.Elements().Elements().Where(e => e.Name.LocalName != "defs" && IsThing(e)).ToList().ForEach(e => e.Remove());
        return Encoding.UTF8.GetBytes(svg.ToString());

        bool IsThing(XElement e) => e.DescendantsAndSelf()
            .Any(part => (string?)part.Attribute("id") == "decor" || (string?)part.Attribute("stroke") == Outline
            || shapes[(string?)part.Attribute("href") ?? ""].Any(IsThing));
    }
}
