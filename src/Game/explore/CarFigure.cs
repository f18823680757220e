using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A car with its team, who look out between its back and its front.</summary>
public sealed class CarFigure : Node
{
    const float Clerk = 0.7f;

    readonly List<Figure> team = [];
    Figure back = null!, front = null!;
    string shown = "";

    public CarFigure(ADVCarData car) => Show(car);

    /// <summary>One that stands there already goes on with what it does.</summary>
    public void Show(ADVCarData car)
    {
        var look = string.Join(' ', [car.cid, .. SkinsOf(car)]);
        if (look == shown) return;
        shown = look;
        foreach (var part in Children.ToArray()) part.DestroyNow();
        team.Clear();
        var name = ConfigManager.Instance.GetCfgCarrier(car.cid)!.skelRes;
        Add(back = new Figure(name, [.. SkinsOf(car), "hou"]));
        Add(front = new Figure(name, [.. SkinsOf(car), "qian"]) { Shadow = 0, Depth = -0.02f });
        Play("daiji");
    }

    /// <summary>What has been built onto it.</summary>
    public static string[] SkinsOf(ADVCarData car) => [.. new[] { ("sudu", car.spdLv), ("dixing", car.terLv), ("daoju", car.icapLv) }.Where(p => p.Item2 > 1).Select(p => $"{p.Item1}-{p.Item2}")];

    /// <summary>The same in a panel, without anybody in it.</summary>
    public static void Show(FigureView view, ADVCarData car)
    {
        view.Show(ConfigManager.Instance.GetCfgCarrier(car.cid)!.skelRes, SkinsOf(car));
        view.Player?.Play(0, "daiji");
    }

    public void Seat(IEnumerable<string> clerks)
    {
        foreach (var figure in team) figure.DestroyNow();
        team.Clear();
        foreach (var clerk in clerks.Select(id => GameManager.selfGame.Apartment.ClerkGet(id)).OfType<AgentClerkData>())
        {
            var figure = new Figure("clerk", ClerkLook.SkinsOf(clerk)) { Shadow = 0, Depth = -0.01f, Scale = new(Clerk) };
            figure.Player?.Play(0, "zhengchang/zhanzi");
            team.Add(figure);
            Add(figure);
        }
        LateTick();
    }

    public void Play(string animation, bool loop = true, Action? done = null)
    {
        back.Player?.Play(0, animation, loop);
        if (front.Player?.Play(0, animation, loop) is { } track) track.Completed = done;
    }

    /// <summary>Drives in; the shadow under a standing car would be there before it.</summary>
    public void Arrive(Action done)
    {
        back.Shadow = 0;
        Play("jin", loop: false, () =>
        {
            back.Shadow = -1;
            done();
        });
    }

    /// <summary>Drives off; the shadow under a standing car would stay behind.</summary>
    public void Leave(Action done)
    {
        (back.Shadow, shown) = (0, "");
        Play("chu", loop: false, done);
    }

    /// <summary>The seats shake with the car.</summary>
    protected override void LateTick()
    {
        for (int i = 0; i < team.Count; i++)
            if (back.Mark($"zuo-{i + 1}") is { } seat) team[i].Position = seat;
    }
}
