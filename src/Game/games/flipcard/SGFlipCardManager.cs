namespace Lamplight.Game;

/// <summary>Memory cards: two levels in a minute, a point for each pair.</summary>
[Plays("FlipCard")]
public sealed partial class SGFlipCardManager : SGGame
{
    const float Time = 60, Leaves = 0.5f;
    static readonly string[] animals = ["cat", "rabbit", "fox", "fish", "frog", "pig", "rat", "panda", "snake", "pigeon", "hedgehog", "sheep"];

    readonly List<SGFlipCardAnimation> _allCards = [];
    float _timer = Time;
    int _score, _row, _col;

    public IReadOnlyList<SGFlipCardAnimation> Cards => _allCards;
    protected override int Score => _score;
    protected override string Help => "翻开两张牌：动物一样就收走，得1分；不一样就盖回去。记住它们住在哪儿，在1分钟里收完两桌牌。";

    public override void Open()
    {
        LoadLevelCard(2, 3);
        CountDown(OnStartGame);
    }

    protected override void Step()
    {
        _timer = Math.Max(0, _timer - StepTime);
        _txtTime.Seconds = _timer;
        // What has been touched in time still counts.
        if (_timer == 0 && !_allCards.Exists(c => c.Turns)) End();
    }

    /// <summary>Deals a table of so many cards across and down, each animal twice.</summary>
    void LoadLevelCard(int width, int height)
    {
        (_row, _col) = (width, height);
        string[] drawn = [.. animals];
        GameManager.random.Shuffle(drawn);
        string[] deck = [.. drawn[..(width * height / 2)], .. drawn[..(width * height / 2)]];
        GameManager.random.Shuffle(deck);
        _allCards.Clear();
        foreach (var animal in deck)
        {
            var card = new SGFlipCardAnimation(animal);
            card.Tapped = () => { if (Playing && _timer > 0) card.FlipToFront(CheckIsGameOver); };
            _allCards.Add(card);
        }
        Deal();
    }

    /// <summary>A card lies face up: the first two of these are compared.</summary>
    void CheckIsGameOver()
    {
        if (_allCards.FindAll(c => c.IsInFront) is not [var one, var other, ..]) return;
        if (one.Animal != other.Animal) { one.FlipToBack(); other.FlipToBack(); return; }
        one.Vanish();
        other.Vanish();
        Celebrate(one, other);
        AudioManager.PlayAudioEffect(AudioNameEnum.Fanpaixiaochu);
        _txtScore.Number = ++_score;
        if (_allCards.TrueForAll(c => c.IsOver)) ToNextLevel();
    }

    void ToNextLevel()
    {
        if (_row < 3) LoadLevelCard(_row + 1, _col + 1);
        else Decide(End, Leaves);
    }
}
