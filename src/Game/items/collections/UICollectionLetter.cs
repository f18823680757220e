using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A letter from far away, out of its envelope; or the story of a place.</summary>
public sealed class UICollectionLetter : UIBaseFullRect
{
    const int Letters = 97;

    readonly Picture _picture = new Picture().Sized(260, 200);
    readonly Reading _letterContent = new(800);
    readonly Note _amount = new();
    Window _window = null!;

    protected override Element View() => _window = new Window("", 940) { _picture.Centred(), _letterContent, _amount.ToRight() };

    public override void Open(params object[] args)
    {
        base.Open(args);
        App.Current.Sounds.Play("jiadao");
        var letter = (CfgCollection)args[0];
        (_window.Title, _picture.Source, _amount.Active) = (letter.Name, letter.res, letter.type == Letters);
        _letterContent.Show(string.Join('\n', ConfigManager.Instance.GetCfgCollectionTxt(letter.text).Select(page => GameTexts.ToColoredString(page.Text("content")) + "\n")));
        GameManager.storage.SetExploreStoryRead(letter.id);
        GameManager.storage.ClearExploreStory(letter.id);
        ShowAmount();
        GameManager.game._switchData.CheckRecipe("S16", ShowAmount);
    }

    void ShowAmount()
    {
        var all = ConfigManager.Instance.GetCfgCollectionsByType(Letters);
        _amount.Text = $"收到过 {all.Count(l => GameManager.game._switchData.IsTargetSwitchUnlocked("S16", l.id))}/{all.Count} 封";
    }
}
