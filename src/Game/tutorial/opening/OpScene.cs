using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>One place of the opening story: its backdrop, and the figures in it.</summary>
sealed class OpScene : Element
{
    /// <summary>What goes on beside the picture steps back behind it.</summary>
    static readonly SKColor aside = new(140, 140, 140);

    readonly FigurePlayer? player;

    /// <param name="first">The move in which they wait for their entrance.</param>
    public OpScene(string back, string figures = "", string first = "")
    {
        this.Fill();
        Add(new Mirrored(() => new Picture(back) { Colour = aside }));
        Add(new Picture(back).Fill());
        if (figures == "") return;
        var view = new FigureView(figures) { Crop = Crop.Drawn, Clips = true }.Fill();
        Add(view);
        player = view.Player;
        player?.Play(0, first, loop: false);
        player?.Speed = 0;
    }

    public void Play(string move, bool loop = true, string then = "")
    {
        if (player == null) return;
        player.Speed = 1;
        player.Play(0, move, loop);
        if (then != "") player.Queue(0, then);
    }

    public Wait Played(string move) => Wait.Until(() => player?.Current(0) is not { Complete: false } now || now.Name != move);
}
