using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The organiser at the wheel, and behind him all who go along.</summary>
sealed class OutingCar : Element
{
    const int Seats = 4;
    /// <summary>Of the width of the car.</summary>
    const float Driver = 0.18f, Lodger = 0.235f;

    readonly FigureView back = new FigureView("outing-car", "back").Fill(), front = new FigureView("outing-car", "front").Fill();
    readonly UIAgentInfo driver = new();
    readonly UIAgentInfo[] lodgers = [.. Enumerable.Range(0, Seats).Select(_ => new UIAgentInfo())];

    public OutingCar()
    {
        foreach (var part in (Element[])[back, driver, .. lodgers, front]) Add(part);
    }

    public void Seat(IReadOnlyList<string> along, bool drives)
    {
        foreach (var part in new[] { back, front }) part.Player?.Play(0, drives ? "xingzou" : "daiji");
        driver.Show(AgentType.Clerk, nameof(WorkType.scheme));
        for (int i = 0; i < Seats; i++)
            if (lodgers[i].Active = i < along.Count) lodgers[i].Show(AgentType.Lodger, along[i]);
    }

    /// <summary>The seats shake with the car.</summary>
    protected override void LateTick()
    {
        Sit(driver, "driver", new(Driver, Driver));
        for (int i = 0; i < Seats; i++) Sit(lodgers[i], $"seat-{i + 1}", new(Lodger, Lodger * 1.32f));
    }

    void Sit(Element who, string seat, Vector2 size)
    {
        size *= Width;
        if (back.Mark(seat) is { } at) who.Box(at.X - size.X / 2, at.Y - size.Y, size.X, size.Y);
    }
}
