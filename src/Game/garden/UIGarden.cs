using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The seed bag. A seed that is drawn across the beds sows every free one, as long as there are seeds.</summary>
public sealed class UIGarden : GardenStrip<UIGarden>
{
    /// <summary>The peas of the first lesson.</summary>
    const string Lesson = "SD1011";

    Shelf _seeds = null!;
    Empty _empty = null!;
    Button _buy = null!;
    int _seedAmount;

    protected override string Title => "种子";
    protected override string Advice => "拖到空地上就种下了";
    protected override Element More => _buy = new Button("买种子", OnBuyClick).Sized(0, 84);
    protected override Element Things => new Column
    {
        (_seeds = new Shelf { OnTap = Explain, OnLift = BeginDrag, OnOver = Drag, OnDrop = (_, _) => _finished.Count > 0, OnEnd = EndDrag, WordOf = WordOf }),
        (_empty = new Empty("种子用完了")),
    };

    protected override void Begin()
    {
        base.Begin();
        _seeds.ToStart();
    }

    public override void Refresh()
    {
        // With the last one the hand is empty, and nothing more fits anywhere.
        if (_seeds.Carried is { Length: > 0 } carried && GameManager.game._bag.GetPropAmount(carried) == 0) { _seeds.EmptyHand(); return; }
        var seeds = GameManager.game._bag.GetTypeProps(PropType.Seed).FindAll(s => ConfigManager.Instance.GetCfgSeed(s.itemType)?.seedType == Kind);
        if (UIManager.IsTutorial(EnumTutorial.Plant) && seeds.Exists(s => s.itemType == Lesson)) seeds.RemoveAll(s => s.itemType != Lesson);
        _seeds.Show(seeds, []);
        _seeds.Active = seeds.Count > 0;
        _empty.Active = seeds.Count == 0;
        _buy.Active = CanBuy;
        _empty.Hint = CanBuy ? "去种子店挑几包吧" : "多种几次，卖种子的人会找上门";
    }

    /// <summary>How long it grows, or when it would.</summary>
    static string WordOf(string seed) => ConfigManager.Instance.GetCfgSeed(seed) is not { } row ? ""
        : row.GrowsIn(GameManager.game._time.Month + 1) ? TimeOf(row) : string.Concat(Enumerable.Range(0, StaticData.MONTH_PER_YEAR).Where(s => row.GrowsIn(s + 1)).Select(StaticData.GetMonthName));

    static string TimeOf(CfgSeed row) => Numbers.Span((int)(ConfigManager.Instance.GrowthMs(row, GameManager.game._work.GetWorkLevel(WorkType.plant), GameManager.game._work.Gain(WorkType.plant)) / 1000));

    static void Explain(string seed)
    {
        if (ConfigManager.Instance.GetCfgSeed(seed) is { } row) UIManager.ShowHint($"{TimeOf(row)}成熟，{(row.seedType == PlantData.Trees ? "收了还会再结。" : "")}把种子拖到地里就能种下");
    }

    void BeginDrag()
    {
        bool grows = ConfigManager.Instance.GetCfgSeed(_seeds.Carried)!.GrowsIn(GameManager.game._time.Month + 1);
        if (!grows) UIManager.ShowHint("季节不符，无法种植", 3);
        _seedAmount = grows ? GameManager.game._bag.GetPropAmount(_seeds.Carried) : 0;
        _finished.Clear();
        Mark(g => grows && g.IsFree);
    }

    void Drag(Vector2 at)
    {
        if (_seedAmount == 0 || Passed(at) is not { IsFree: true } ground) return;
        _finished.Add(ground);
        _seedAmount--;
        ground.Wanted = false;
        AudioManager.PlayAudioEffect(AudioNameEnum.Plant_Seed);
        GameManager.network.PlantAddSeed(ground.Plot!, _seeds.Carried);
    }
}
