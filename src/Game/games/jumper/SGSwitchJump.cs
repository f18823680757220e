using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>
/// Up the inside of a clock tower, ahead of a sleepy fog. Planks bear their guest once. Heights are units of a plank's width, upwards;
/// the numbers fit each other, so that every jump of the levels can be made.
/// </summary>
public sealed class SGSwitchJump : SwitchGame
{
    const float Fixed = 0.02f, Gravity = 30, JumpSpeed = 14, RunSpeed = 12, Wide = 0.7f, High = 1.2f, Thick = 0.5f;
    const float Unit = 96, Middle = 5, FirstFog = -12, FogSpeed = 1.5f, FogGrowth = 0.008f, FogWakes = 10, Smoothing = 4;
    const int PreLoad = 3;
    /// <summary>A banana of the snake takes as long as so many units of the tower.</summary>
    const int StepsOfPoint = 5;

    sealed class Platform(Picture picture, Vector2 top)
    {
        public Picture Picture => picture;
        /// <summary>The middle of its upper edge.</summary>
        public Vector2 Top = top;
        public bool Touched, Falling;
        public float Speed;
    }

    readonly LevelChunk[] chunks = LevelChunk.LoadAll();
    readonly List<Platform> platforms = [];
    readonly Element tower = new Element().Fill();
    readonly Picture[] walls = [Pic("jump-back"), Pic("jump-back")];
    readonly Picture hero = Pic("jump-hero").Around(Place.Bottom), fogPicture = Pic("jump-dark");
    readonly Picture[] dust = [.. Enumerable.Range(0, 6).Select(_ => Pic("jump-dust").Around(Place.Centre).Hidden())];
    Vector2 at = new(Middle, 1), before = new(Middle, 1), speed;
    int currentY;
    float fog = FirstFog, camera = 5, debt, dead;
    bool left, right, grounded, canDoubleJump, fogMoves;

    readonly Label record = new("", Ink.Strong, true) { Colour = Pal.Cream.Light, Rim = Pal.Ink, Align = Place.Centre };
    readonly Flash flash = new();
    readonly Veil cover = new() { TakesTouch = false };

    static Picture Pic(string name) => new("games/console/" + name);

    public SGSwitchJump()
    {
        foreach (var wall in walls) Add(wall);
        Add(tower);
        Add(hero);
        foreach (var grain in dust) Add(grain);
        fogPicture.Alpha = 0.9f;
        Add(fogPicture);
        record.Text = $"Highscore: {JumpRecord.Load()}";
        Add(record.Box(0, 560, 1080, 60));
        Add(flash.Fill());
        Add(cover);
        for (int i = 0; i < PreLoad; i++) SpawnChunk();
        Show();
    }

    protected override void OnStarted() => cover.FadeTo(0, 1).Then(cover.Destroy);

    public override int Points => Score / StepsOfPoint;

    void SpawnChunk()
    {
        var chunk = chunks[LevelChunk.GetWeightAdjustedIndex(GameManager.random)];
        for (int column = 0; column < LevelChunk.WIDTH; column++)
            for (int height = 0; height < LevelChunk.HEIGHT; height++)
            {
                if (chunk[column, height] is not (>= 'a' and <= 'c' and var kind)) continue;
                var picture = Pic($"jump-plank-{kind - 'a' + 1}");
                picture.Add(Pic("jump-shadow").At(0, 40));
                picture.Children.OfType<Element>().Last().ToBack();
                tower.Add(picture);
                platforms.Add(new(picture, new(column - 1, currentY + height)));
            }
        currentY += LevelChunk.HEIGHT;
    }

    // ---- moves ------------------------------------------------------------------------------------

    public override void Left(bool down) { left = down; if (!down) speed.X = 0; }
    public override void Right(bool down) { right = down; if (!down) speed.X = 0; }

    public override void Up()
    {
        if (dead > 0 || !grounded && !canDoubleJump) return;
        canDoubleJump = grounded;
        record.FadeTo(0, 0.3f);
        speed.Y = JumpSpeed;
        AudioManager.PlayAudioEffect(AudioNameEnum.Game_Fly_Hit);
        hero.Scale = new(0.85f, 1.15f);
        hero.ScaleTo(1, 0.2f);
    }

    public override void Step()
    {
        for (debt += SGGame.StepTime; debt >= Fixed; debt -= Fixed) Advance();
        camera += (Math.Max(5, at.Y + 2) - camera) * Math.Min(1, Smoothing * SGGame.StepTime);
        if (at.Y >= currentY - LevelChunk.HEIGHT * 0.6f) SpawnChunk();
        Score = Math.Max(Score, (int)MathF.Floor(at.Y) - 2);
        Show();
    }

    void Advance()
    {
        before = at;
        fogMoves |= at.Y > FogWakes;
        if (fogMoves) fog += (FogSpeed + FogGrowth * at.Y) * Fixed;
        foreach (var platform in platforms)
            if (platform.Falling) platform.Top.Y -= (platform.Speed += Gravity * Fixed) * Fixed;
        if (dead > 0) { IsOver = (dead -= Fixed) <= 0; return; }

        if (left || right) speed.X = left ? -RunSpeed : RunSpeed;
        speed.Y -= Gravity * Fixed;
        bool stood = grounded;
        Move(new(speed.X * Fixed, 0));
        Move(new(0, speed.Y * Fixed));
        if (grounded && !stood) ShowDust();
        at.X = Math.Clamp(at.X, -0.25f, 10.25f);
        Leave();
        if (fog >= at.Y + High - 0.2f) Die();
    }

    /// <summary>Along one way only, up to what stands there.</summary>
    void Move(Vector2 by)
    {
        at += by;
        if (by.Y != 0) grounded = false;
        foreach (var platform in platforms)
        {
            if (platform.Falling || !Touches(platform, 0)) continue;
            if (by.X != 0) at.X = platform.Top.X - MathF.Sign(by.X) * (0.5f + Wide / 2 + 0.001f);
            else if (by.Y < 0)
            {
                (at.Y, speed.Y, grounded, platform.Touched) = (platform.Top.Y + 0.001f, 0, true, true);
            }
            else (at.Y, speed.Y) = (platform.Top.Y - Thick - High - 0.001f, 0);
        }
    }

    bool Touches(Platform platform, float reach) =>
        Math.Abs(at.X - platform.Top.X) < (1 + Wide) / 2 + reach && at.Y < platform.Top.Y + reach && at.Y + High > platform.Top.Y - Thick - reach;

    /// <summary>Who has borne somebody falls as soon as he has gone; what the fog reaches is gone, too.</summary>
    void Leave()
    {
        for (int i = platforms.Count - 1; i >= 0; i--)
        {
            var platform = platforms[i];
            if (platform.Touched && !Touches(platform, 0.05f)) platform.Falling = true;
            if (platform.Top.Y > fog - 2) continue;
            platform.Picture.Destroy();
            platforms.RemoveAt(i);
        }
    }

    void Die()
    {
        dead = 0.3f;
        hero.Source = "games/console/jump-burst";
        flash.FadeTo(0.35f, 0.35f);
        AudioManager.PlayAudioEffect(AudioNameEnum.Game_Dog_Loss);
    }

    // ---- view -------------------------------------------------------------------------------------

    Vector2 OnScreen(Vector2 place) => new(540 + (place.X - Middle) * Unit, 960 - (place.Y - camera) * Unit);

    /// <summary>White over everything.</summary>
    sealed class Flash : Element
    {
        public Flash() => Alpha = 0;

        protected override void Draw(SKCanvas canvas, float alpha) => canvas.DrawColor(SKColors.White.WithAlpha((byte)(255 * alpha)), SKBlendMode.SrcOver);
    }

    /// <summary>Somebody has landed.</summary>
    void ShowDust()
    {
        foreach (var (i, grain) in dust.Index())
        {
            grain.KillTweens();
            (grain.Position, grain.Alpha, grain.Active) = (OnScreen(at), 1, true);
            grain.MoveBy((i - 2.5f) * 26, -10 - i % 2 * 16, 0.35f, Ease.OutQuad);
            grain.FadeTo(0, 0.35f);
        }
    }

    void Show()
    {
        float scrolled = camera * Unit % 1920;
        (walls[0].Position, walls[1].Position) = (new(0, scrolled), new(0, scrolled - 1920));
        foreach (var platform in platforms)
        {
            var top = OnScreen(platform.Top);
            platform.Picture.Position = top - new Vector2(48, platform.Picture.Source.EndsWith('2') ? 10 : 3);
            if (platform.Falling) platform.Picture.Alpha = Math.Max(0, platform.Picture.Alpha - SGGame.StepTime * 2);
        }
        var feet = OnScreen(Vector2.Lerp(before, at, debt / Fixed));
        if (dead <= 0)
        {
            hero.Source = grounded ? "games/console/jump-hero" : "games/console/jump-hero-up";
            if (left != right) hero.Flip = right;
        }
        hero.Position = feet + new Vector2(0, dead > 0 ? 40 : 5);
        hero.Active = !IsOver;
        fogPicture.Position = OnScreen(new(Middle, fog)) - new Vector2(540, 100);
    }
}
