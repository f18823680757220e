using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The clerks' bowl is filled, or changed for a larger one.</summary>
public sealed class UICatBowl : Panel<UICatBowl>
{
    BowlDialog _view = null!;

    static DormData? Room => GameManager.selfGame._dorms.GetValueOrDefault(CfgDorm.Main);

    protected override Element View() => _view = new BowlDialog { OnFill = OnFillClick, OnBetter = OnBetterClick };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnDormChange, Refresh);
    }

    public override void Refresh()
    {
        if (Room is { } room) _view.Show(room.foodStorageLv, room.foodId, room.foodNum);
        else Gone();
    }

    void OnFillClick(CfgCatFood food, int missing)
    {
        if (missing > 0) UIBananaShortage.Show();
        else GameManager.network.DormFoodAdd(food.id, ConfigManager.Instance.GetCfgCatBowl(Room!.foodStorageLv)!.cap, () =>
        {
            AudioManager.PlayCustomAudioEffect("meow", defaultVolume: 0.6f);
            Toast.Show("开饭啦！谁累了，谁先吃");
        });
    }

    void OnBetterClick()
    {
        if (ConfigManager.Instance.GetCfgCatBowl(Room!.foodStorageLv + 1) is not { } next) return;
        UIUnlock.Show(new(next.Text("name"), next.res, GameManager.network.DormUpgradeFoodStorage)
        {
            Desc = $"{next.Text("desc")}^能装[{next.cap}]份",
            Cost = next.cost,
            Act = "换大碗"
        });
    }
}

/// <summary>The clerks' litter box is swept, or changed for a larger one.</summary>
public sealed class UICatLitterBox : Panel<UICatLitterBox>
{
    LitterDialog _view = null!;

    static DormData? Room => GameManager.selfGame._dorms.GetValueOrDefault(CfgDorm.Main);

    protected override Element View() => _view = new LitterDialog { OnClean = AreaCatHouse.Sweep, OnBetter = OnBetterClick };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnDormChange, Refresh);
    }

    public override void Refresh()
    {
        if (Room is { } room) _view.Show(room.shitStorageLv, room.shit.Count);
        else Gone();
    }

    void OnBetterClick()
    {
        if (ConfigManager.Instance.GetCfgCatLitter(Room!.shitStorageLv + 1) is not { } next) return;
        UIUnlock.Show(new(next.Text("name"), next.res, GameManager.network.DormUpgradeShitStorage)
        {
            Desc = $"{next.Text("desc")}^攒得下[{next.cap}]坨，不用天天来扫",
            Cost = next.cost,
            Act = "换个大的"
        });
    }
}
