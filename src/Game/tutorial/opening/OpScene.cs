using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>One place of the opening story: its backdrop, and the figures in it.</summary>
sealed class OpScene : Element
{
    readonly FigurePlayer? player;

    /// <param name="first">The move in which they wait for their entrance.</param>
    public OpScene(string back, string figures = "", string first = "")
    {
        this.Fill();
        Add(new WidePicture(back, mirrored: true));
        if (figures == "") return;
        var view = new FigureView(figures) { Crop = Crop.Drawn }.Fill();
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
