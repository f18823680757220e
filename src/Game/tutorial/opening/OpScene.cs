using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>One place of the opening story: its backdrop, and the figures in it.</summary>
sealed class OpScene : Element
{
    readonly FigurePlayer? player;

    /// <param name="first">The move in which they wait for their entrance.</param>
    public OpScene(string back, string figures = "", string first = "")
    {
        this.Fill();
        Add(new Mirrored(() => new Picture(back)));
        Add(new Picture(back).Fill());
        if (figures == "") { Add(new Dusk()); return; }
        var view = new FigureView(figures) { Crop = Crop.Drawn }.Fill();
        Add(view);
        player = view.Player;
        player?.Play(0, first, loop: false);
        player?.Speed = 0;
        Add(new Dusk());
    }

    public void Play(string move, bool loop = true, string then = "")
    {
        if (player == null) return;
        player.Speed = 1;
        player.Play(0, move, loop);
        if (then != "") player.Queue(0, then);
    }

    public Wait Played(string move) => Wait.Until(() => player?.Current(0) is not { Complete: false } now || now.Name != move);

    /// <summary>The lamp lights the story; what goes on beside it lies in the dark.</summary>
    sealed class Dusk : FullWindow
    {
        const float Soft = 480, Inside = 60;
        static readonly SKColor night = SKColor.Parse("D8292642");
        readonly SKPaint paint = new();

        public Dusk() => TakesTouch = false;

        protected override void Draw(SKCanvas canvas, float alpha)
        {
            var seen = Engine.View.Seen;
            var lit = Engine.View.Rect;
            lit.Offset(-seen.Left, -seen.Top);
            lit.Inflate(-Inside, -Inside);
            if (seen.Left < 0) { Darken(lit.Left, 0, -Soft, 0); Darken(lit.Right, 0, Soft, 0); }
            if (seen.Top < 0) { Darken(0, lit.Top, 0, -Soft); Darken(0, lit.Bottom, 0, Soft); }

            void Darken(float x, float y, float wide, float high)
            {
                var dark = night.WithAlpha((byte)(night.Alpha * alpha));
                using var shader = SKShader.CreateLinearGradient(new(x, y), new(x + wide, y + high), [dark.WithAlpha(0), dark], SKShaderTileMode.Clamp);
                paint.Shader = shader;
                canvas.DrawRect(Rect, paint);
            }
        }
    }
}
