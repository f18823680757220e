using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A few words beside what the player has to do, with the face of who says them.</summary>
public sealed class UITutorialHint : Element
{
    const float High = 132, Face = 120, Side = 24, Air = 16;

    /// <summary>The height of the view that its place is counted from.</summary>
    float from = View.Height / 2;
    Vector2 wanted;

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
        if (Portrait.Of(row.roleType == 0 ? AgentType.NPC : (AgentType)row.roleType, row.roleType == 0 ? CfgNPC.Kitten : row.roleID) is { } who) _agent.Face = new Face(who.Figure, who.Skins);
        float words = Math.Min(_text.Preferred.X, View.Width - Face - 3 * Side);
        _text.Box(Face * 2 / 3 + Side, 0, words, High);
        Size = new(words + Face * 2 / 3 + 2.5f * Side, High);
        string[] place = row.style.Split('_');
        if (place.Length > 2) from = place[1] switch { "1" => 0, "-1" => View.Height, _ => View.Height / 2 };
        this.At((View.Width - Width) / 2 + Face / 6 + (place.Length > 4 ? int.Parse(place[4]) : 0), from - (place.Length > 2 ? int.Parse(place[2]) : 0) - High / 2);
        wanted = Position;
        Active = true;
        Motion.PopIn(this);
    }

    /// <summary>Moves to the nearest place that hides none of what has to be touched, nor as far as that can be what else there is to read.</summary>
    /// <param name="free">First the thing by which the words stand.</param>
    /// <param name="middle">Of the page on which it lies.</param>
    public void Clear(SKRect[] free, List<SKRect> read, float highest, float middle = View.Width / 2)
    {
        var thing = free[0];
        const float step = 30;
        float left = View.Seen.Left + Face / 3 + Air, right = View.Seen.Right - Width - Air;
        // Nor do they stand further away than beside the page.
        (left, right) = (Math.Max(left, Math.Min(thing.Left, middle - View.Width / 2) - Width - Air), Math.Min(right, Math.Max(thing.Right, middle + View.Width / 2) + Face / 3 + Air));
        var wanted = this.wanted;
        // In a wide window the words come to the thing.
        if (View.Seen.Width > View.Width) wanted = new(Math.Clamp(thing.MidX - Width / 2, left, right), read.Count > 0 ? thing.MidY - High / 2 : wanted.Y);
        // Where people walk about the words do not run away from each of them.
        if (read.Count == 0 && Hides(wanted) && !Hides(Position)) return;
        var places = new List<Vector2> { wanted };
        for (float y = highest; y < View.Height - High; y += step)
            foreach (float x in new[] { wanted.X, left, right }) places.Add(new(x, y));
        Position = places.OrderBy(Hides).ThenBy(at => MathF.Round(read.Sum(r => Covered(r, Own(at))), 1)).ThenBy(at => Vector2.Distance(at, wanted)).First();

        bool Hides(Vector2 at) => free.Any(Own(at).IntersectsWith);
        float Covered(SKRect part, SKRect by) => SKRect.Intersect(part, by) is var common && part.Width * part.Height is > 0 and var all ? common.Width * common.Height / all : 0;
        SKRect Own(Vector2 at) => new(at.X - Face / 3, at.Y - Air, at.X + Width + Air, at.Y + High + Air);
    }
}
