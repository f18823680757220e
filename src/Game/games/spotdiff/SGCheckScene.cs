using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>A room beside its photo: whatever has changed since wants a circle.</summary>
[Plays("CheckScene")]
public sealed class SGCheckScene : SGGame
{
    const int MostDifferences = 5;
    const float Time = 60, CircleRange = 20, Top = 960, Bottom = 1720;
    /// <summary>Where the things stand, on the middle of their ground.</summary>
    static readonly Vector2[] places = [new(752, 1158), new(920, 1168), new(216, 1200), new(276, 1600), new(550, 1522), new(866, 1652)];

    readonly Pill _txtTime = new() { Seconds = Time }, _txtScore = new() { Number = 0 };
    readonly Element _room = new Element().Fill(), _marks = new Element().Fill();
    /// <summary>What has changed, and the player's circles.</summary>
    readonly List<Picture> _diffs = [], _circles = [];
    float _timer = Time;

    public IReadOnlyList<Picture> Differences => _diffs;
    protected internal override string Title => "找不同";
    protected internal override string Ornament => "games/spotdiff/result";
    protected override string Help => "上面是从前的照片。下面哪里不一样，就点一下画个圈；再点一下擦掉。找完了点放大镜。";

    static Picture Pic(string name) => new("games/spotdiff/" + name);

    protected override Element View()
    {
        Head.Add(_txtTime);
        Head.Add(_txtScore);
        Init();
        var glass = Pic("glass").At(800, 1710);
        glass.Add(new Pressable { Name = "check", Tapped = Check }.Fill());
        return new Element { Pic("back").Fill(), _room, _marks, glass }.Fill();
    }

    protected override void OnTouchClick(Touch touch) { if (touch.Position.Y is > Top and < Bottom) Mark(touch.Position); }

    public override void Open() => CountDown(OnStartGame);

    void Init()
    {
        int count = GameManager.random.Next(MostDifferences + 1);
        int[] order = [.. Enumerable.Range(0, places.Length)];
        GameManager.random.Shuffle(order);
        for (int thing = 0; thing < places.Length; thing++)
        {
            bool odd = Array.IndexOf(order, thing) < count;
            var picture = Pic($"thing-{thing + 1}{(odd ? GameManager.random.Next(2) == 0 ? "-a" : "-b" : "")}");
            _room.Add(picture.Around(Place.Centre).At(places[thing].X, places[thing].Y - picture.Height / 2));
            if (odd) _diffs.Add(picture);
        }
    }

    protected override void Step()
    {
        _timer = Math.Max(0, _timer - StepTime);
        _txtTime.Seconds = _timer;
        if (_timer == 0) Check();
    }

    /// <summary>A circle, or the end of the one that is there.</summary>
    public void Mark(Vector2 at)
    {
        if (!Playing) return;
        if (_circles.Find(c => Vector2.Distance(c.Position, at) < c.Width / 2) is { } old)
        {
            _circles.Remove(old);
            old.Destroy();
        }
        else
        {
            var circle = Pic("circle").Around(Place.Centre).At(at.X, at.Y);
            _marks.Add(circle);
            _circles.Add(circle);
            circle.PunchScale(0.2f, 0.2f, 4);
        }
        _txtScore.Number = _circles.Count;
    }

    public void Check()
    {
        if (!Playing) return;
        OnGameFinish();
        Settle(out _, out int incorrect);
        Call(() => Finish(incorrect == 0 ? 0 : 1), 1.5f);
    }

    /// <summary>Each difference takes the circle that is nearest to it; what is left over on either side is wrong.</summary>
    public void Settle(out int correct, out int incorrect)
    {
        (correct, incorrect) = (0, 0);
        var left = _circles.ToList();
        foreach (var circle in left) circle.Alpha = 0.4f;
        foreach (var diff in _diffs)
        {
            var near = left.Where(c => IsOn(c, diff)).MinBy(c => Vector2.Distance(c.Position, diff.Position));
            if (near != null) correct++;
            else incorrect++;
            if (near != null) left.Remove(near);
            ShowResultMark(diff.Position, near != null);
        }
        foreach (var circle in left) ShowResultMark(circle.Position, false);
        incorrect += left.Count;
    }

    static bool IsOn(Picture circle, Picture thing) =>
        Vector2.Abs(circle.Position - thing.Position) is var way && way.X <= thing.Width / 2 + CircleRange && way.Y <= thing.Height / 2 + CircleRange;

    void ShowResultMark(Vector2 at, bool right) => _marks.Add(Pic(right ? "right" : "wrong").Around(Place.Centre).At(at.X + 50, at.Y - 40));
}
