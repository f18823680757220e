using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A letter from far away, out of its envelope; or the story of a place.</summary>
public sealed class UICollectionLetter : Panel<UICollectionLetter, string>
{
    readonly Picture _picture = new Picture().Sized(260, 200);
    readonly Reading _letterContent = new(800);
    readonly Note _amount = new();
    Row _letters = null!;
    Window _window = null!;

    /// <summary>The envelope tells that letters are counted, not pages.</summary>
    protected override Element View() => _window = new Window("", 940) { _picture.Centred(), _letterContent, (_letters = new Row(8) { new Space(), new Picture("signs/mail").Sized(40, 40), _amount }) };

    protected override void Begin()
    {
        AudioManager.PlayCustomAudioEffect("jiadao");
        GameManager.storage.SetExploreStoryRead(What);
        GameManager.storage.ClearExploreStory(What);
        GameManager.game._switchData.CheckRecipe(Opens.Letter, ShowAmount);
    }

    public override void Refresh()
    {
        var letter = ConfigManager.Instance.GetCfgCollection(What)!;
        bool isLetter = letter.type == CfgCollection.Letters;
        // It was closed until he began to read.
        (_window.Title, _picture.Source, _letters.Active) = (letter.Name, isLetter ? "pictures/letter-open" : letter.res, isLetter);
        _letterContent.Show(string.Join('\n', ConfigManager.Instance.GetCfgCollectionTxt(letter.text).Select(page => GameTexts.ToColoredString(page.Text("content")) + "\n")));
        ShowAmount();
    }

    void ShowAmount()
    {
        var all = ConfigManager.Instance.GetCfgCollectionsByType(CfgCollection.Letters);
        _amount.Text = $"{all.Count(l => GameManager.game._switchData.IsTargetSwitchUnlocked(Opens.Letter, l.id))}/{all.Count}";
    }
}
