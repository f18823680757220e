namespace Lamplight.Rules;

// What rows can tell and nothing in the game asks for now. Code patches may, so it goes on working.
public static class Rows
{
    extension(CfgShopGoods row) { public bool IsCycled => row.cycleId != ""; }

    extension(CfgSmallGame row)
    {
        public int RewardNum => row.coins.FindLast(c => c.Count > 0)?.First().Value ?? 0;
        public int GetRewardNumByRank(int rank) => Num(row.coins, rank);
        public int GetRewardNumByFriendRank(int rank) => Num(row.friendCoins, rank);
    }

    static int Num(List<OrderedDictionary<string, int>> coins, int rank) => (rank < coins.Count && coins[rank].Count > 0 ? coins[rank] : coins[^1]).FirstOrDefault().Value;
}
