using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

// In place of the story it can show a talk in the lane, as whoever calls it has written it.
partial class UIOp
{
    /// <param name="right">The bubble hangs on the right.</param>
    /// <param name="words">What stands in brackets is stressed.</param>
    /// <param name="ui">Something happens instead: "Fire_In", "Fire_Out" or "Fish".</param>
    public sealed record TutorialDialog(bool right, string words, string ui = "");

    const string Stress = "<color=#FF8686>", Calm = "</color>";
    const float Wide = 760, High = 200, Foot = 1500;

    readonly IReadOnlyList<TutorialDialog> _dialogs;
    readonly Picture _finalImg = new("photo/lamp-lantern") { Active = false }, _finalFish = new("games/flipcard/fish") { Flip = true, Active = false };
    readonly Element _finalImgBg = new Rays(Pal.Honey.Light.WithAlpha(60)) { Reach = 420, Active = false };

    /// <summary>Where something stands that is told from the middle of the view, upwards.</summary>
    static Vector2 At(float x, float y) => new(View.Width / 2 + x, View.Height / 2 - y);

    IEnumerator<Wait?> PlayStoryDialog()
    {
        _content.Add(new OpScene("opening/back-4"));
        foreach (var part in new[] { _finalImgBg.Sized(900, 900), _finalImg.Sized(200, 320), _finalFish.Sized(222, 212) }) _content.Add(part.Around(Place.Centre));
        Element? last = null, before = null;
        foreach (var line in _dialogs)
        {
            if (line.ui != "") { yield return Wait.For(Happen(line.ui)); continue; }
            before?.FadeTo(0, 0.2f).Then(before.Destroy);
            last?.FadeTo(0.75f, 0.2f);
            last?.MoveBy(0, -High - 30, 0.2f);
            var words = new Written(size: 40).Fill(50, 30, 50, 30);
            var bubble = new Paper { words }.Box(line.right ? View.Width - Wide - 40 : 40, Foot, Wide, High);
            _content.Add(bubble);
            (before, last) = (last, bubble);
            yield return Wait.For(Motion.FadeIn(bubble, 0.2f));
            words.Write(line.words.Replace("[", Stress).Replace("]", Calm));
            yield return Wait.For(Type(words));
            _touched = false;
            yield return Wait.Until(() => _touched);
        }
        End(skip: false);
    }

    IEnumerator<Wait?> Happen(string ui)
    {
        switch (ui)
        {
            case "Fire_In":
                _finalImg.KillTweens();
                (_finalImg.Active, _finalImgBg.Active, _finalImg.Position, _finalImg.Scale) = (true, false, At(0, -753), new(2));
                yield return Wait.Seconds(1.5f);
                _finalImg.ScaleTo(1, 0.3f);
                yield return Wait.For(_finalImg.MoveTo(At(-365, -236), 0.3f));
                (_finalImgBg.Active, _finalImgBg.Position) = (true, _finalImg.Position);
                yield return Wait.Seconds(0.2f);
                break;
            case "Fire_Out":
                _finalImg.Active = _finalImgBg.Active = false;
                break;
            case "Fish":
                (_finalFish.Active, _finalFish.Position) = (true, At(-315, -320));
                _finalFish.MoveToX(At(315, 0).X, 2, Ease.Linear);
                yield return Wait.For(_finalFish.MoveToY(At(0, 350).Y, 1, Ease.OutCirc));
                yield return Wait.For(_finalFish.MoveToY(At(0, -320).Y, 1, Ease.InCirc));
                _finalFish.Active = false;
                break;
        }
    }
}
