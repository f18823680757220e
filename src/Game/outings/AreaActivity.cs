using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The meadow by the river. The tea steams, and somebody small is after the buns.</summary>
public sealed class AreaActivity : AreaScene
{
    const float Ground = -5.15f, Plate = 2.2f, Pace = 3.2f;
    const int Pause = 18;

    public AreaActivity() : base(EnumArea.Activity)
    {
        foreach (float cup in new[] { -1.2f, 1.7f })
            Add(new Particles(new Spray("particles/steam")
            {
                Rate = 1.4f,
                Life = (1.8f, 2.6f),
                Speed = (20, 32),
                Direction = (-100, -80),
                Sway = 6,
                Size = (0.3f, 0.6f),
                Ahead = 2
            })
            { Depth = -4.6f }.At(cup, -3.85f));
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        Run(Steal());
    }

    IEnumerator<Wait?> Steal()
    {
        while (true)
        {
            yield return Wait.Seconds(Pause);
            var thief = new Figure("clerk", "C103") { Flip = true, Scale = new(0.85f), Depth = Ground }.At(File.left - 2, Ground);
            Add(thief);
            thief.Player?.Play(0, "zhengchang/xingzou");
            yield return Wait.For(thief.MoveToX(Plate, (Plate - thief.Position.X) / Pace));
            thief.Player?.Play(0, "zhengchang/zhanzi");
            yield return Wait.Seconds(0.7f);
            var bun = new Sprite("icons/F1003") { Scale = new(0.4f), Depth = -0.01f }.At(0.5f, 0.55f);
            thief.Add(bun);
            bun.PunchScale(0.2f, 0.3f);
            thief.Player?.Play(0, "zhengchang/xingzou")?.Speed = 2;
            yield return Wait.For(thief.MoveToX(File.right + 2, (File.right + 2 - Plate) / Pace / 1.8f));
            thief.Destroy();
        }
    }
}
