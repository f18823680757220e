using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The board of five in a row. The first touch of a free point sets the flag, the next one there puts the stone.</summary>
public sealed class GomokuBoard : Element
{
    const float Step = 66;
    static readonly Vector2 corner = new(68, 63);

    readonly Picture back = new("games/gomoku/board");
    readonly Picture flag = new Picture("games/gomoku/flag").Around(new(0.286f, 0.896f)).Hidden(), last = new Picture("games/gomoku/last").Around(Place.Centre).Hidden();
    readonly Picture?[,] stones = new Picture?[FiveSon.Size, FiveSon.Size];

    public GomokuBoard()
    {
        Add(back);
        Add(last);
        Add(flag);
        Size = back.Size;
    }

    public ChessColor[,] Points { get; } = new ChessColor[FiveSon.Size, FiveSon.Size];
    public int Count { get; private set; }
    /// <summary>Where the last stone lies.</summary>
    public (int X, int Y) Last { get; private set; } = (-1, -1);
    public (int X, int Y)? Flagged { get; private set; }
    /// <summary>The player may put a stone.</summary>
    public bool Open { get; set; }
    public Action<int, int>? Chosen { get; set; }

    public static Vector2 At(int x, int y) => corner + Step * new Vector2(x, y);

    /// <summary>The second tap on a flag puts the stone, but whoever closes the help with two taps puts no flag.</summary>
    protected override bool TakesSecond(bool both) => both;

    protected override void OnTouchClick(Touch touch)
    {
        if (!Open || !Matrix3x2.Invert(ToScreen, out var back)) return;
        var at = (Vector2.Transform(touch.Position, back) - corner) / Step;
        int x = Nearest(at.X), y = Nearest(at.Y);
        if (Points[x, y] != ChessColor.None) return;
        if (Flagged == (x, y)) { Chosen?.Invoke(x, y); return; }
        if (Flagged == null && Count < 2) UIManager.ShowHint("再点一下旗子，就落子");
        Flagged = (x, y);
        flag.Active = true;
        flag.ToFront();
        flag.Position = At(x, y);
        flag.KillTweens();
        flag.Scale = new(0.6f);
        flag.ScaleTo(1, 0.2f, Ease.OutBack);
        AudioManager.PlayAudioEffect(AudioNameEnum.Game_Dog_Food);

        static int Nearest(float line) => Math.Clamp((int)MathF.Round(line), 0, FiveSon.Size - 1);
    }

    public void TakeFlag()
    {
        Flagged = null;
        flag.Active = false;
    }

    public void Put(int x, int y, ChessColor color)
    {
        if (Points[x, y] != ChessColor.None) return;
        Points[x, y] = color;
        (Last, Count) = ((x, y), Count + 1);
        TakeFlag();
        var stone = stones[x, y] = new Picture(color == ChessColor.Black ? "games/gomoku/stone-black" : "games/gomoku/stone-white").Around(Place.Centre);
        Add(stone);
        stone.Position = last.Position = At(x, y);
        stone.Scale = new(1.35f);
        stone.ScaleTo(1, 0.22f, Ease.OutBack);
        last.Active = true;
        last.ToFront();
    }

    public void Clear()
    {
        foreach (var stone in stones) stone?.DestroyNow();
        Array.Clear(stones);
        Array.Clear(Points);
        (Last, Count) = ((-1, -1), 0);
        last.Active = false;
        TakeFlag();
    }

    /// <summary>The row to which the last stone has come hops, one stone after the other.</summary>
    public void Cheer(List<(int X, int Y)> row)
    {
        last.Active = false;
        foreach (var stone in stones) stone?.Alpha = 0.55f;
        for (int i = 0; i < row.Count; i++)
        {
            var stone = stones[row[i].X, row[i].Y]!;
            stone.Alpha = 1;
            stone.ToFront();
            if (!Motion.Less) stone.MoveToY(stone.Position.Y - 26, 0.16f, Ease.OutQuad).After(0.2f + 0.08f * i).Loop(4, LoopKind.BackAndForth);
        }
    }
}
