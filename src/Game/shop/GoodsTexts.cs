using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What there is to read on goods.</summary>
static class GoodsTexts
{
    /// <summary>Shops of the mall that count what was bought, and not what is left.</summary>
    const string Samples = "S902", Packs = "S911";

    extension(GoodsData goods)
    {
        public CfgShopGoods? Cfg => ConfigManager.Instance.GetCfgShopGoods(goods.goodsId);
        /// <summary>Some goods are not even shown while they can't be bought.</summary>
        public bool ShowAvaliable => goods.Cfg is { } row && (goods.Avaliable || row.hideForNA == 0);
    }

    extension(CfgShopGoods row)
    {
        /// <summary>It has a shelf of its own.</summary>
        public bool IsOffer => row.viewType is >= 4 and <= 7;
        PropData? First => row.Rewards.items.FirstOrDefault();
        /// <summary>Goods without a name of their own are called like what is in them, and how many.</summary>
        public string Title => row.Name != "" ? row.Name : ConfigManager.Instance.GetCfgProp(row.First?.itemType ?? "")?.Name + (row.Count > 1 ? $" ×{Numbers.Of(row.Count)}" : "");
        public string Words => GameTexts.ToColoredString(row.Desc != "" ? row.Desc : ConfigManager.Instance.GetCfgProp(row.First?.itemType ?? "")?.Desc ?? "");
        /// <summary>Their own picture; empty when they look like what is in them.</summary>
        public string OwnPicture => row.bp != "" ? row.bp : row.rsrc;
        public string Picture => row.OwnPicture != "" ? row.OwnPicture : ConfigManager.Instance.GetCfgProp(row.First?.itemType ?? "")?.iconRes ?? "";
        public int Count => row.Rewards.items.Count == 1 || row.Bonus != null ? row.First!.itemNum : 0;
        /// <summary>What comes on top.</summary>
        public PropData? Bonus => row.ContainTag(3) || row.ContainTag(8) ? row.Rewards.items.ElementAtOrDefault(1) : null;

        /// <summary>Who misses it, and comes when it is brought along on a journey.</summary>
        public CfgLodger? Seeker => ConfigManager.Instance._cfgLodgers.Find(l => l.exprop != "" && row.Rewards.items.Exists(i => i.itemType == l.exprop));
        /// <summary>He has been found already.</summary>
        public bool IsPastUse => row.Seeker is { } seeker && GameManager.selfGame.Apartment.LodgerExist(seeker.id);

        /// <summary>How many of them can still be bought, or how many of how many were; empty where nobody counts.</summary>
        public string Left(int bought) => row switch
        {
            { limitNum: 0 } => "",
            { costAd: > 0 } => $"每日次数({bought}/{row.limitNum})",
            { shopId: Samples } => $"免费({bought}/{row.limitNum})",
            { shopId: Packs } => $"限购({bought}/{row.limitNum})",
            _ when row.Often is { } often => $"{often}限购({bought}/{row.limitNum})",
            _ => row.cycleId switch
            {
                "SHOP_F" => "永久限购:",
                "SHOP_D" => "每日限购:",
                "ZL01_PD" => "今日限购:",
                "ZL01_PW" => "本周限购:",
                "ZL01_PF" => "当季限购:",
                _ => "剩余购买次数:",
            } + row.Rest(bought),
        };

        /// <summary>The same in numbers only.</summary>
        public string Rest(int bought) => $"{Math.Max(0, row.limitNum - bought)}/{row.limitNum}";

        /// <summary>The mall counts what was bought instead.</summary>
        string? Often => row.ContainTag(5) ? "每日" : row.ContainTag(6) ? "永久" : row.ContainTag(7) ? "每周" : null;

        /// <summary>Why nobody can buy more of them; some never come again.</summary>
        public string SoldOut => row.ComesAgain ? "卖光了，等补货吧" : "已经买过了";
        internal bool ComesAgain => ConfigManager.Instance.GetCfgCycle(row.cycleId)?.cycleType is CfgCycle.Daily or CfgCycle.Weekly or CfgCycle.Since;
    }
}
