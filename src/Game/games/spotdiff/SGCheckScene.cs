using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>A room beside its photo: whatever has changed since wants a circle.</summary>
[Plays("CheckScene")]
public sealed class SGCheckScene : SGGame
{
    const int MostDifferences = 5, Rooms = 3;
    const float CircleRange = 20, Top = 960, Bottom = 1720;
    /// <summary>Where the things stand, on the middle of their ground.</summary>
    static readonly Vector2[] places = [new(752, 1158), new(920, 1168), new(216, 1200), new(276, 1600), new(550, 1522), new(866, 1652)];

    /// <summary>Who has a thing of his own there, in the photo and in the room.</summary>
    static readonly HashSet<string> owners = ["L018", "L021"];
    static readonly Vector2 ownThen = new(640, 894), ownNow = new(640, 1706);

    readonly Pill _txtTime = new(), _txtScore = new() { Number = 0 };
    readonly Element _room = new Element().Fill(), _marks = new Element().Fill();
    /// <summary>What has changed, and the player's circles.</summary>
    readonly List<Picture> _diffs = [], _circles = [];
    float _timer;

    public IReadOnlyList<Picture> Differences => _diffs;
    protected internal override string Title => "找不同";
    protected internal override string Ornament => "games/spotdiff/result";
    // Among letters lies a magnifier, which here ends the game.
    protected override string Topic => "tea";
    protected override string Help => "上面是从前的照片。下面哪里不一样，就点一下画个圈；再点一下擦掉。也可能一处都没变。找完了点放大镜。";

    static Picture Pic(string name) => new("games/spotdiff/" + name);

    protected override Element View()
    {
        Head.Add(_txtTime);
        Head.Add(_txtScore);
        // Who is slow himself gives the player more time.
        _txtTime.Seconds = _timer = _wish?.Row.duration ?? 60;
        var room = Init(GameManager.random.Next(Rooms) + 1, _wish?.Lodger ?? "");
        var glass = Pic("glass").At(800, 1710);
        glass.Add(new Pressable { Name = "check", Tapped = Check }.Fill());
        return new Element { room.Fill(), _room, _marks, glass }.Fill();
    }

    protected override void OnTouchClick(Touch touch) { if (!IsExplained && touch.Position is { X: > 0 and < Engine.View.Width, Y: > Top and < Bottom }) Mark(touch.Position); }
    /// <summary>It would take the circle away again.</summary>
    protected override bool TakesSecond(bool both) => false;

    public override void Open() => CountDown(OnStartGame);

    /// <summary>Puts the things into a room, some of them changed. Returns the room.</summary>
    Picture Init(int room, string lodger)
    {
        var things = places.Select((at, i) => (Name: $"thing-{i + 1}", At: at)).ToList();
        if (owners.Contains(lodger))
        {
            things.Add(("own-" + lodger, ownNow));
            Put("own-" + lodger, ownThen);
        }
        var odd = things.ToArray();
        GameManager.random.Shuffle(odd);
        odd = odd[..GameManager.random.Next(MostDifferences + 1)];
        foreach (var (name, at) in things)
            if (odd.Contains((name, at))) _diffs.Add(Put(name + (GameManager.random.Next(2) == 0 ? "-a" : "-b"), at));
            else Put(name, at);
        return Pic(room == 1 ? "back" : $"back-{room}");
    }

    Picture Put(string name, Vector2 ground)
    {
        var picture = Pic(name);
        _room.Add(picture.Around(Place.Centre).At(ground.X, ground.Y - picture.Height / 2));
        return picture;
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
        Settle(out _, out int incorrect);
        Decide(() => Finish(incorrect == 0 ? 0 : 1), 1.5f);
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
