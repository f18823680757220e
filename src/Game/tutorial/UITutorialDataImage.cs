using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Something to look at before the darkened house, until the words are over or the player touches it.</summary>
public class UITutorialDataImage : UITutorialData
{
    protected virtual Element Thing => new Picture(Task.show);

    protected override void OnActivated()
    {
        this.Fill();
        Add(new Mask { Strength = 0.55f, Missed = NextTutorial });
        var thing = Thing.Pin(Place.Centre, 0, -220);
        thing.Touchable = false;
        Add(thing);
        Motion.PopIn(thing);
    }
}

/// <summary>With a text of the tables below it.</summary>
public sealed class UITutorialDataImgAndTxt : UITutorialDataImage
{
    const float Later = 0.4f;

    protected override void OnActivated()
    {
        base.OnActivated();
        var words = new Label(GameTexts.ToColoredString(App.Current.Single<LocalizationManager>().GetStringByKey(Task.words)), Ink.Strong) { Wrap = true };
        var paper = new Paper { TakesTouch = false }.Sized(860, words.HeightFor(780) + 80);
        paper.Add(words.Fill(40, 40, 40, 40));
        Add(paper.At((View.Width - paper.Width) / 2, 1020));
        Call(() => AudioManager.PlayAudioEffect(AudioNameEnum.TutoHint), Later);
    }
}

/// <summary>An item, as it lies in the bag.</summary>
public sealed class UITutorialDataProp : UITutorialDataImage
{
    protected override Element Thing
    {
        get
        {
            var item = new UIProp().Sized(260, 260);
            item.Show(Task.show, 0);
            return item;
        }
    }
}

/// <summary>A figure that moves: "boat-1 fumo".</summary>
public sealed class UITutorialDataAnimation : UITutorialDataImage
{
    protected override Element Thing
    {
        get
        {
            var words = Task.show.Split(' ');
            var figure = new FigureView().Sized(560, 560);
            figure.Show(words[0]);
            figure.Player?.Play(0, words[1]);
            return figure;
        }
    }
}

/// <summary>Until some pages of the guide book have been looked at.</summary>
public class UITutorialDataGuide : UITutorialData
{
    protected virtual List<int> Pages => Task.pages;

    protected override void OnActivated() { if (Pages is { Count: > 0 } pages) UIGuidePage.Show(pages); }
    protected override void Watch() { if (UIGuidePage.Shown == null) NextTutorial(); }
}

/// <summary>"t_card_3_15" is page 15 of the book, "t_card_3_-1" all pages of its third chapter.</summary>
public sealed class UITutorialDataGuideCard : UITutorialDataGuide
{
    protected override List<int> Pages
    {
        get
        {
            int[] numbers = [.. Task.show.Split('_').TakeLast(2).Select(word => int.TryParse(word, out int number) ? number : 0)];
            return [.. Rules.ConfigManager.Instance._cfgGuides.Where(row => numbers[1] < 0 ? row.subId == numbers[0] : row.uid == numbers[1]).Select(row => row.uid)];
        }
    }
}
