using Lamplight.Engine;
using Lamplight.Game.Ui;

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
    readonly Picture light = new Picture().Sized(1080, 1080).Pin(Place.Centre), can = new Picture().Sized(420, 510).Pin(Place.Centre);
    string kind = "";

    public CanMachine()
    {
        Add(body);
        Add(light);
        Add(can);
        light.Active = can.Active = false;
    }

    public void Show(string kind)
    {
        if (this.kind == kind) return;
        this.kind = kind;
        body.Refill(layers[kind].Select(layer => new Picture($"prizes/{kind}-{layer}").Fill()));
    }

    /// <summary>A can rolls out, shakes and springs open; its light tells how good it is.</summary>
    public void OpenCan(int level, Action done)
    {
        level = Math.Clamp(level, 1, 5);
        (can.Source, light.Source) = ($"prizes/can-{level}", $"prizes/light-{level}");
        (can.Active, light.Active) = (true, false);
        can.FinishTweens();
        can.Scale = new(0.2f);
        can.ScaleTo(1, 1, 0.35f, Ease.OutBack).Then(() => can.TurnTo(8, 0.08f).Then(() => can.TurnTo(-8, 0.16f).Then(() => can.TurnTo(0, 0.08f).Then(Open))));

        void Open()
        {
            can.Source += "-open";
            light.Active = true;
            light.Alpha = 0;
            light.FadeTo(1, 0.3f).Then(() =>
            {
                (can.Active, light.Active) = (false, false);
                done();
            });
        }
    }
}
