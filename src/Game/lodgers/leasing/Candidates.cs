using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Who asks for a room: one stands in the light, his neighbours wait at the sides. A finger or a button moves them on.</summary>
public sealed class Candidates : Element
{
    const float Wide = 540, High = 566, Step = 420, Swipe = 80;
    /// <summary>From one to the next, in the measure by which they shrink and fade.</summary>
    const float Apart = 1.5f;
    /// <summary>Out to the edge of the paper.</summary>
    const float Over = 32;

    readonly Element row = new Element { Clips = true }.Fill(-Over, 0, -Over, 0);
    readonly Round left, right;
    readonly Note place = new() { Bold = true };
    List<CfgLodger> people = [];
    LodgerPicture[] cards = [];
    /// <summary>The one in the middle; between two while they move.</summary>
    float middle;
    Tween? moving;

    public Candidates()
    {
        Height = High;
        Add(row);
        Add(place);
        Add(left = new Round(Sign.Back, () => Go(Chosen - 1)) { Name = "previous" }.Sized(92, 92).Pin(Place.Left, 94, 8));
        Add(right = new Round(Sign.Next, () => Go(Chosen + 1)) { Name = "next" }.Sized(92, 92).Pin(Place.Right, -94, 8));
    }

    public int Chosen { get; private set; }
    public CfgLodger? Shown => people.ElementAtOrDefault(Chosen);
    public Action OnChange = () => { };

    /// <summary>The same one stays in the light when others come or go.</summary>
    public void Show(List<CfgLodger> all)
    {
        if (all.SequenceEqual(people)) return;
        int index = Shown is { } before ? all.IndexOf(before) : 0;
        foreach (var card in cards) card.Destroy();
        people = all;
        cards = [.. all.Select(_ => new LodgerPicture(30, stage: true).Sized(Wide, High).Around(Place.Centre))];
        foreach (var card in cards) row.Add(card);
        Choose(index >= 0 ? index : Chosen < all.Count ? Chosen : 0);
    }

    /// <summary>Puts somebody into the light at once.</summary>
    public void Choose(int index)
    {
        Chosen = index;
        moving?.Kill();
        Stand(index);
        Present();
    }

    void Go(int index)
    {
        index = Math.Clamp(index, 0, people.Count - 1);
        if (index == Chosen) return;
        Chosen = index;
        moving?.Kill();
        moving = Tween.Number(this, middle, index, Motion.Less ? 0.01f : 0.28f, Stand, Ease.OutCubic);
        Present();
    }

    /// <summary>The one in the light waves; buttons and count follow.</summary>
    void Present()
    {
        for (int i = 0; i < cards.Length; i++)
            if (Math.Abs(i - Chosen) < 3) cards[i].Show(people[i], i == Chosen ? "jichu/zhaohu" : "jichu/zhanzi", i == Chosen ? "face/happy" : "");
        left.Active = Chosen > 0;
        right.Active = Chosen < people.Count - 1;
        place.Text = people.Count > 1 ? $"{Chosen + 1}/{people.Count}" : "";
        OnChange();
    }

    void Stand(float at)
    {
        middle = at;
        for (int i = 0; i < cards.Length; i++)
        {
            float far = MathF.Abs(i - at) * Apart;
            var card = cards[i];
            card.Active = far < 2;
            card.Scale = new(1 / (1 + far / 1.5f));
            card.Alpha = Math.Min(1, (2 - far) / 0.7f);
            card.Position = new((Width + 2 * Over) / 2 + (i - at) * Step, High / 2);
        }
        cards.ElementAtOrDefault((int)MathF.Round(at))?.ToFront();
    }

    protected override void LateTick()
    {
        if (moving is not { Running: true }) Stand(middle);
        place.At(Width / 2 + Wide / 2 - 24 - place.Width, 10);
    }

    // ---- finger -----------------------------------------------------------------------------------

    protected override void OnTouchDragBegin(Touch touch) { }

    protected override void OnTouchDragEnd(Touch touch)
    {
        float way = touch.Position.X - touch.Start.X;
        if (MathF.Abs(way) > Swipe) Go(Chosen - Math.Sign(way));
    }
}
