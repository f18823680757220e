using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>The machine that the cans come from.</summary>
sealed class CanMachine : Element
{
    static readonly Dictionary<string, string[]> layers = new()
    {
        ["cans"] = ["back", "load", "body", "flap", "lever", "lamps"],
        ["house"] = ["body", "drawer", "crank"],
    };

    readonly Element body = new Element().Fill();
    string kind = "";

    public CanMachine() => Add(body);

    public void Show(string kind)
    {
        if (this.kind == kind) return;
        this.kind = kind;
        body.Refill(layers[kind].Select(layer => new Picture($"prizes/{kind}-{layer}").Fill()));
    }
}
