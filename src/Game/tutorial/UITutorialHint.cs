using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A few words beside what the player has to do, with the face of who says them.</summary>
public sealed class UITutorialHint : Element
{
    const float High = 132, Face = 120, Side = 24;

    /// <summary>The height of the view that its place is counted from.</summary>
    float from = View.Height / 2;

    readonly Paper paper = new() { Radius = 44, TakesTouch = false };
    readonly Avatar _agent = new Avatar().Sized(Face, Face);
    readonly Label _text = new("", Ink.Strong, true) { Align = Place.Left };

    public UITutorialHint()
    {
        TakesTouch = false;
        foreach (var part in new Element[] { paper.Fill(), _agent.At(-Face / 3, (High - Face) / 2), _text }) Add(part);
        Active = false;
    }

    /// <summary>Its style says where: "h_1_-420" is 420 below the upper edge, "h_-1_460" 460 above the lower one; "h_1_-420_x_40" is 40 further right.</summary>
    public void Show(CfgTutorial row)
    {
        _text.Text = GameTexts.ToColoredString(GameTexts.GetPatternText(row.Content));
        if (Portrait.Of(row.roleType == 0 ? AgentType.NPC : (AgentType)row.roleType, row.roleType == 0 ? LessonCast.Guide : row.roleID) is { } who) _agent.Face = new Face(who.Figure, who.Skins);
        float words = Math.Min(_text.Preferred.X, View.Width - Face - 3 * Side);
        _text.Box(Face * 2 / 3 + Side, 0, words, High);
        Size = new(words + Face * 2 / 3 + 2.5f * Side, High);
        string[] place = row.style.Split('_');
        if (place.Length > 2) from = place[1] switch { "1" => 0, "-1" => View.Height, _ => View.Height / 2 };
        this.At((View.Width - Width) / 2 + Face / 6 + (place.Length > 4 ? int.Parse(place[4]) : 0), from - (place.Length > 2 ? int.Parse(place[2]) : 0) - High / 2);
        Active = true;
        Motion.PopIn(this);
    }

    /// <summary>Moves aside when it would cover the thing.</summary>
    public void Clear(SKRect thing)
    {
        const float air = 40;
        var own = new SKRect(Position.X, Position.Y, Position.X + Width, Position.Y + High);
        if (!own.IntersectsWith(thing.Grown(air))) return;
        Position.Y = thing.Top - air - High > 140 ? thing.Top - air - High : Math.Min(thing.Bottom + air + 150, View.Height - High - air);
    }
}
