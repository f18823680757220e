using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A few words that go along with a present.</summary>
sealed class Postcard : Element
{
    readonly TextField words = new() { Hint = "写几句，也可以什么都不写", Longest = VISIT_GIFT_SEND_Data.Longest, Lines = true, LineStep = 1.79f };

    public Postcard()
    {
        Add(new Picture("visit/postcard").Fill());
        Add(words.Box(54, 48, 566, 164));
        Size = new(828, 305);
    }

    public string Text { get => words.Text; set => words.Text = value; }
}
