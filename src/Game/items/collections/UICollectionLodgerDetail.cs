using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A lodger with his outfits; of somebody unknown, where he is to be found.</summary>
public sealed class UICollectionLodgerDetail : Panel<UICollectionLodgerDetail, string>
{
    readonly LodgerPicture portrait = new LodgerPicture(stage: true).Sized(420, 560);
    readonly Paragraph words = new() { Align = Place.Top };
    readonly Row clothes = new(20);
    Window _window = null!;

    protected override Element View() => _window = new Window("", 860) { portrait.Centred(), words, clothes.Centred() };

    public override void Refresh()
    {
        var lodger = ConfigManager.Instance.GetCfgLodger(What)!;
        bool met = UICollectionLodger.IsMet(lodger);
        portrait.Show(lodger, "jichu/zhaohu");
        portrait.Alpha = met ? 1 : 0.4f;
        (_window.Title, words.Text) = (met ? lodger.Name : "未知", met ? lodger.Description : "获取途径：\n" + WayTo(lodger));
        clothes.Refill();
        foreach (var outfit in ConfigManager.Instance.GetDLCByLodger(lodger.id).Where(d => d.cloth != ""))
        {
            bool owned = Collected.HasCloth(outfit.cloth);
            var cloth = ConfigManager.Instance.GetCfgPropLodgerCloth(outfit.cloth)!;
            var dressed = new UIAgentInfo { Alpha = owned ? 1 : 0.5f }.ShowLodgerWithCloth(lodger.id, new Dictionary<string, string> { [cloth.slot] = cloth.Id }).Sized(220, 280);
            (dressed.View.Shadow, dressed.View.Player!.Speed) = (true, owned ? 1 : 0);
            clothes.Add(new Column(8) { dressed.Centred(), new Strong(owned ? cloth.Name : "未获取").Centred() });
        }
        clothes.Active = clothes.Children.Count > 0;
    }

    static string WayTo(CfgLodger lodger) => (int)lodger.lodgerType switch
    {
        1 => "前台情报获得",
        2 => $"在 <color=red>{ConfigManager.Instance._cfgExploreAreas.Find(a => a.lodger.Contains(lodger.id))?.Name ?? "???"}</color> 探险获得",
        _ when ConfigManager.Instance._cfgSigns.Find(s => ConfigManager.Instance.GetAllRewardParts(s.reward).Any(p => p.item == lodger.id)) is { } gift => $"第{gift.day}次签到获得",
        _ => "购买获得",
    };
}
