using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Things of the bag side by side, four on a page. Each can be touched, or carried away.
/// <code>new Shelf { OnTap = Explain, OnDrop = Give }</code>
/// </summary>
sealed class Shelf : Row
{
    const int PerPage = 4;

    readonly Offer[] offers;
    readonly Round previous, next;
    List<PropData> things = [];
    ICollection<string> liked = [];
    int page;

    public Shelf() : base(14)
    {
        Add(previous = new Round(Sign.Back, () => Leaf(-1)) { Name = "previous", Sound = "page" });
        offers = [.. Enumerable.Range(0, PerPage).Select(_ => new Offer(this))];
        foreach (var offer in offers) Add(offer);
        Add(new Space());
        Add(next = new Round(Sign.Next, () => Leaf(1)) { Name = "next", Sound = "page" });
    }

    public Action<string>? OnTap;
    /// <summary>Quick touches take as many of a thing.</summary>
    public bool Hasty { init { foreach (var cell in All<UIProp>()) cell.Hasty = value; } }
    public Action? OnLift, OnEnd;
    public Action<Vector2>? OnOver;
    /// <summary>What the player has in his hand; empty for nothing.</summary>
    public string Carried { get; private set; } = "";
    /// <summary>What else there is to know of a thing, in a word.</summary>
    public Func<string, string> WordOf = _ => "";
    /// <summary>Told what was let go and where. False lets it fly back.</summary>
    public Func<string, Vector2, bool> OnDrop = (_, _) => false;

    /// <summary>Who uses up a page comes to the one before.</summary>
    /// <param name="liked">They wear a heart.</param>
    public void Show(List<PropData> things, ICollection<string> liked)
    {
        (this.things, this.liked) = (things, liked);
        Leaf(0);
    }

    /// <summary>Other things come: the first page of them is shown.</summary>
    public void ToStart() => page = 0;

    /// <summary>What the player has in his hand is used up.</summary>
    public void EmptyHand() => All<Carry>().FirstOrDefault(carry => carry.Carries)?.Vanish();

    void Leaf(int by)
    {
        int pages = Math.Max(1, (things.Count + PerPage - 1) / PerPage);
        page = Math.Clamp(page + by, 0, pages - 1);
        for (int i = 0; i < PerPage; i++)
        {
            offers[i].Active = page * PerPage + i < things.Count;
            if (offers[i].Active) offers[i].Show(things[page * PerPage + i]);
        }
        previous.Active = next.Active = pages > 1;
        (previous.Enabled, next.Enabled) = (page > 0, page < pages - 1);
    }

    sealed class Offer : Column
    {
        const float Side = 184;

        readonly Shelf shelf;
        readonly UIProp cell = new();
        readonly Picture heart = new Picture("signs/heart-full").Sized(52, 52).Pin(Place.TopRight, 4, 4).Around(Place.Centre);
        readonly Tag word = new("", Pal.Mint);
        readonly Label name = new("", Ink.Note, true) { Align = Place.Centre };

        public Offer(Shelf shelf) : base(10)
        {
            this.shelf = shelf;
            cell.Tapped = () => shelf.OnTap?.Invoke(cell.Id);
            cell.Add(heart);
            cell.Add(word);
            cell.Add(new Carry
            {
                OnLift = () => { shelf.Carried = cell.Id; shelf.OnLift?.Invoke(); },
                OnOver = at => shelf.OnOver?.Invoke(at),
                // Something else may lie in the cell by now.
                OnDrop = at => shelf.OnDrop(shelf.Carried, at),
                OnEnd = () => { shelf.Carried = ""; shelf.OnEnd?.Invoke(); },
            });
            Add(cell.Sized(Side, Side));
            Add(name.Sized(Side, 36));
        }

        public void Show(PropData thing)
        {
            cell.Show(thing);
            // Only what fits lies here.
            cell.Flag = "";
            word.Text = shelf.WordOf(thing.itemType);
            word.Active = word.Text != "";
            // It stands over the number where there is no room for both.
            bool fits = Ink.Width(word.Text, Ink.Note, true) + Ink.Width(cell.Amount, Ink.Body, true) <= Side - 50;
            word.Pin(Place.BottomLeft, -8, fits ? -8 : -50);
            heart.Active = shelf.liked.Contains(thing.itemType);
            name.Text = cell.Says;
        }
    }
}
