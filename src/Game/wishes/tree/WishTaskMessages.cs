using Lamplight.Engine;
using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

public sealed class WISH_TASK_ALL_Handler : NetworkHandler<WISH_TASK_ALL_Data>
{
    protected override void Handle(WISH_TASK_ALL_Data d)
    {
        GameManager.selfGame._wishTasks = d.task;
        EventController.Invoke(EnumEvent.OnWishTaskDelete);
    }
}

public sealed class WISH_TASK_ADD_Handler : NetworkHandler<WishTaskData>
{
    protected override void Handle(WishTaskData d)
    {
        // A login tells of it first, where a broken line has taken the news along.
        if (!GameManager.selfGame._wishTasks.Exists(w => w.Key == d.Key)) GameManager.selfGame._wishTasks.Add(d);
        EventController.Invoke(EnumEvent.OnWishTaskDelete);
        UIWishNew.Show(d.Key);
    }
}

/// <summary>The player has done his part; now the two have to meet.</summary>
public sealed class WISH_TASK_STATUS_Handler : HouseHandler<WISH_TASK_STATUS_Data>
{
    protected override void Handle(WISH_TASK_STATUS_Data d)
    {
        if (GameManager.selfGame._wishTasks.Find(w => w.Key == d.key) is not { } wish) return;
        wish.st = d.st;
        EventController.Invoke(EnumEvent.OnWishTaskDelete);
        if (d.st != WishTaskData.UnderWay || wish.IsMeal || House.LodgerGet(wish.lid, true) == null || House.LodgerGet(wish.tid, true) is not { } other) return;
        string words = wish.Row.isBreak == 1 ? $"谢谢老板，我想这份礼物一定能让我和{other.Name}的关系更近一步！" : $"谢谢老板，我这就去送给{other.Name}！~";
        UIDialog.Show([new(AgentType.Lodger, wish.lid, words)], _ => wish.BringPresent(), wish.lid);
    }
}

public sealed class WISH_TASK_DEL_Handler : HouseHandler<WISH_TASK_DEL_Data>
{
    /// <summary>The hidden gift for who grants wishes.</summary>
    const string Fairy = "RW000003";

    protected override void Handle(WISH_TASK_DEL_Data d)
    {
        // A login does not tell of it any more, where a broken line has taken the news along.
        if ((GameManager.selfGame._wishTasks.Find(w => w.Key == d.key) ?? (GameManager.network.LoginDone ? d.wish : null)) is not { } wish) return;
        GameManager.selfGame._wishTasks.Remove(wish);
        EventController.Invoke(EnumEvent.OnWishTaskDelete);
        wish.Part(House);
        if (d.ret == 1) GameManager.storage.RecordEasterEgg(Fairy);
        Tell(wish, d.ret);
    }

    /// <summary>Whoever plays a game, sees two marry or is at a friend's hears of it afterwards, and of a present that was on its way or a meal when he has closed his panels.</summary>
    internal static void Tell(WishTaskData wish, int ret)
    {
        if (GameManager.Instance.NewsWait || !GameManager.SelfSave || ret == 1 && (wish.IsOnTheWay || wish.EndsWithMeal) && UIManager.IsBusy)
        {
            GameManager.Instance.Call(() => Tell(wish, ret), 1);
            return;
        }
        var lodger = House.LodgerGet(wish.lid, true);
        bool step = wish.Row.isBreak == 1;
        if (ret == 1 && step) UIRelationAni.Show((wish.lid, wish.tid));
        // In a large room he may stand where the player does not look.
        else if (ret == 1 && !(lodger != null && People.Find(lodger) is { IsInSight: true } && UIAgentBubblePool.ShowBubble(lodger, wish.Row.Finish, 5))) UILodgerWishResult.Show((wish.lid, wish.Row.Finish));
        else if (ret == 0 && wish.st == WishTaskData.UnderWay && new[] { wish.lid, wish.tid }.FirstOrDefault(id => House.LodgerGet(id, true) == null) is { } gone)
            UIManager.ShowHint($"{ConfigManager.Instance.GetCfgLodger(gone)?.Name}搬走了，这个心愿只好算了", 3);
        else if (ret == 0 && step && wish.st == WishTaskData.UnderWay) UIManager.ShowHint(wish.wid == CfgLodgerWish.Confession ? "告白失败" : "答错太多，关系还是老样子", 3);
    }
}

/// <summary>What a wish of the tree asks for, and what the two do for whom it is.</summary>
public static class TreeWishes
{
    /// <summary>The one wish that no seed brings.</summary>
    public const string Propose = "propose";

    static readonly CfgLodgerWish proposal = new() { id = Propose, wishType = 2, taskType = EnumWishTaskType.Gift, isBreak = 1 };

    extension(WishTaskData wish)
    {
        public bool IsProposal => wish.wid == Propose;
        public CfgLodgerWish Row => wish.IsProposal ? proposal : ConfigManager.Instance.GetCfgLodgerWish(wish.wid)!;
        public string Title => wish.IsProposal ? "求婚" : wish.Row.Name;
        public string Words => wish.IsProposal ? "戒指已经攥在手心里了。" : wish.Row.Words;
        public bool IsMeal => wish.rid != "";
        public bool IsQuiz => wish.qn > 0;
        public bool EndsWithMeal => wish.IsMeal && !wish.IsQuiz;
        /// <summary>The present is being brought.</summary>
        public bool IsOnTheWay => wish is { st: WishTaskData.UnderWay, IsProposal: false, IsQuiz: false };
        public CfgFood? Dish => ConfigManager.Instance.GetCfgFoodByRecipe(wish.rid);

        /// <summary>Things to give, or to cook with.</summary>
        public OrderedDictionary<string, int> Needs => wish.Dish?.needItems ?? wish.Row.require;
        public bool IsEnough => wish.Needs.All(n => GameManager.game._bag.CheckBag(n.Key, n.Value));

        public string Sentence
        {
            get
            {
                var tables = ConfigManager.Instance;
                string other = tables.GetCfgLodger(wish.tid)?.Name ?? "";
                if (wish.IsProposal) return $"想向{other}求婚";
                if (wish.Dish is { } dish) return $"想和{other}一起吃{tables.GetCfgProp(dish.foodId)?.Name}";
                if (wish.tid != "") return wish.Row.isBreak == 1 ? $"想送一些特别的礼物给{other}" : $"想送{other}一些小礼物";
                if (wish.Row.giveItemMap.Keys.FirstOrDefault() is { } made) return $"想做{tables.GetCfgProp(made)?.Name}帮助毛球探险";
                var (thing, count) = wish.Row.require.First();
                return $"想要{count}个{tables.GetCfgProp(thing)?.Name}";
            }
        }

        /// <summary>There is nothing left to wait for.</summary>
        internal void Part(ApartmentData house)
        {
            foreach (var who in new[] { wish.lid, wish.tid })
                if (house.LodgerGet(who, true) is { state: State.LoveQuestions } lodger && lodger._actionParam == wish.Key) lodger.SetState(State.Normal);
        }

        internal void BringPresent()
        {
            // Who has kept his thanks open for long has been there already.
            if (!GameManager.selfGame._wishTasks.Exists(w => w.Key == wish.Key)) return;
            var house = GameManager.selfGame.Apartment;
            if (house.LodgerGet(wish.lid, true) is not { } lodger || house.LodgerGet(wish.tid, true) is not { } other) return;
            lodger.SetState(State.GiftSend, $"{wish.Key},{wish.wid}", other.templateID);
            other.SetState(State.GiftReceive, $"{wish.Key},{wish.wid}", other.templateID);
        }
    }
}

partial class NetworkManager
{
    /// <summary>Gives up a wish.</summary>
    public void WishTaskDel(string key) => Request("WISH_TASK_DEL", new WISH_TASK_DEL_Data { key = key });
    /// <param name="right">Right answers of a quiz; 10 where nothing is asked.</param>
    public void WishTaskFinish(string key, int right = 10, Action? done = null) => Request("WISH_TASK_FINISH", new WISH_TASK_FINISH_Data { key = key, num = right }, done);
}
