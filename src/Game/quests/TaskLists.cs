using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Which tasks the player sees, and in which order.</summary>
static class TaskLists
{
    /// <summary>Who is given the first present.</summary>
    const string FirstFriend = "L004";

    static GameData Game => GameManager.selfGame;
    static ConfigManager Tables => ConfigManager.Instance;

    extension(CfgAchive task)
    {
        public AchiveStatus Status => Game._achive.GetAchiveStatus(task.Id, task.Type);
        public int Done => task.Status > AchiveStatus.UNREADY ? task.statValue : Math.Min(task.statValue, Game._achive.GetAchiveStat(task.statFull, task.Type));
        /// <summary>Marked words are red; the count follows where it says something.</summary>
        public string Words => GameTexts.ToColoredString(task.Desc);
        public string Count => task.statValue > 1 && task.hideStat == 0 ? $"（{task.Done}/{task.statValue}）" : "";
        public List<PropData> Rewards => task.RewardsAt(Game.AptLv);
        /// <summary>What it pays besides experience.</summary>
        public PropData? Pay => task.Rewards.Find(r => r.itemType != Coins.Experience) ?? task.Rewards.FirstOrDefault();
        /// <summary>The house's own panel needs no way to itself; the first week lies elsewhere.</summary>
        public bool HasWay => task.CanJump && (task.Type == AchiveType.Newbie || Tables.GetCfgAchiveStat(task.stat)!.jump != Jumps.ToLevel);

        /// <summary>What has to be made for it at a workbench.</summary>
        internal string Made => task.Counted is (Deed.MadeFacilities or Deed.MadeFurniture, var only) ? only : "";

        /// <summary>Nothing can be done for it just now: its place is still closed, everything is sown and grows, all flowers are picked, the boat is out.</summary>
        public bool Rests => task.Ahead != null || task.Counted.Deed switch
        {
            Deed.Sowing => AllGrow,
            Deed.Harvest => AllGrow && !HasFertilizer,
            Deed.Petals => task.statParam == (Game._time.IsNight ? Coins.SunPetals : Coins.MoonPetals) || !Jumps.Blooming.Any(),
            Deed.Litter => Game._dorms.GetValueOrDefault(CfgDorm.Main)?.shit.Count is not > 0,
            Deed.BoatTrips or Deed.BoatFinds => !Game.catBoat.IsAppear,
            Deed.TreeWishes => AllBudsGrow && !Game._wishTasks.Exists(w => w.st == WishTaskData.Open),
            Deed.Talks => !Game.Apartment.GetAllLiveInLodgers().Any(Chats),
            Deed.Intruders => !Game.Apartment._mischief.Any(m => m.IsHere),
            Deed.Lodgers => Jumps.FarHome(task.statParam) is { } far && (Game._exploreData.Awaited != null || Game._exploreData.GetCarByArea(far.id) is { IsOver: false }),
            _ when Tables.GetCfgAchiveStat(task.stat) is { jump: Jumps.ToCamp or Jumps.ToMap } && Game._exploreData.Awaited != null => true,
            _ => Tables.GetCfgRecipeByReward(task.Made)?.itemMap.Any(m => Game._bag.GetPropAmount(m.Key) < m.Value && ItemSources.IsComing(m.Key)) == true,
        };

        /// <summary>What still bars the way to it.</summary>
        public CfgShopGoods? Ahead => task.Status != AchiveStatus.UNREADY || Tables.GetCfgAchiveStat(task.stat) is not { } counter ? null
            // Who has nothing for the fridges has to cook first.
            : Jumps.Ahead(task.Counted.Deed == Deed.Stocks && Game._bag.GetTypeProps(PropType.LodgerSnack).Count == 0 ? Jumps.ToStove : counter.jump);

        /// <summary>Takes the player to where it can be done. Nothing else is looked for any more.</summary>
        public bool Go()
        {
            EventController.Invoke(EnumEvent.OnTutorialQuestHint, "");
            if (!UIManager.Leave(task.SetOut)) return false;
            GameRenderManager.Instance.CurrentArea?.Add(new Errand(task));
            return true;
        }

        bool SetOut() => task.Counted switch
        {
            (Deed.Gifts, FirstFriend) => Game.Apartment.LodgerGet(FirstFriend, true) != null ? WishWays.Present(FirstFriend) : StaticData.DoJump(Jumps.ToNotices),
            (Deed.Gifts or Deed.LikedGifts, _) => WishWays.Present(),
            (Deed.MadeFacilities, Jumps.Gramophone) => StaticData.DoJump(Jumps.ToFacilityBench, Jumps.Gramophone),
            // Where all rooms have one already, another room comes first.
            (Deed.Lofts, _) when (Game.Apartment._rooms.Find(r => r.lv == 1)?.id ?? Game.Apartment.GetLockRoomIndex()) is >= 0 and var room => AreaFloor.Seek(room),
            (Deed.Favours, _) => Meet(l => l.purposeData != null) || Refuse("这会儿没有人要帮忙，谁头上冒出泡泡再去吧"),
            (Deed.Stories, var teller) => Listen(teller),
            (Deed.Talks, _) => Meet(Chats) || Refuse("大家这会儿不是在忙，就是睡了，晚点再聊吧"),
            (Deed.Litter, _) => StaticData.DoJump(Jumps.ToLitter),
            (Deed.Dishes, _) => Learn(),
            (Deed.Stocks, _) => WishWays.Fill(),
            (Deed.Sowing, _) => Till(Sow),
            (Deed.Harvest, var crop) => Till("harvest" + crop),
            (Deed.Intruders, _) => Chase(),
            (Deed.Outings, var outing) => Organise(outing),
            (Deed.Repairs, _) => Mend(),
            _ => Tables.GetCfgAchiveStat(task.stat) is { } counter && StaticData.DoJump(counter.jump, task.statParam),
        };
    }

    static bool Chats(AgentLodgerData who) => who is { IsSleep: false, IsSick: false } && (who.HasTime || who.TellsStory);

    /// <summary>To somebody who has time for a word; it need not be the same again.</summary>
    static bool Meet(Predicate<AgentLodgerData> whom)
    {
        var who = Game.Apartment.GetAllLiveInLodgers().Where(l => l is { IsSleep: false, IsSick: false } && whom(l))
            // In the rooms people hide behind the panel, and in the hall behind what stands there.
            .OrderBy(l => StaticData.IsRoom(l._areaCurrent)).ThenBy(l => l.HasTalked).ThenBy(l => People.Find(l)?.IsHidden == true).ThenBy(_ => GameManager.random.Next()).FirstOrDefault(l => l.Locate());
        if (who != null) EventController.Invoke(EnumEvent.OnTutorialQuestHint, AreaScene.Person + who.template);
        return who != null;
    }

    /// <summary>To whoever waits with a story; otherwise to what his next one waits for.</summary>
    static bool Listen(string lodger)
    {
        if (Meet(l => l.TellsStory && (lodger == "" || l.template == lodger))) return true;
        if (lodger == "") lodger = Game.Apartment.GetAllLiveInLodgers().MinBy(StoryArchive.Ahead)?.template ?? "";
        return Game.Apartment.LodgerGet(lodger, true) != null ? Jumps.Book(lodger, Jumps.StoriesPage) : StaticData.DoJump(Jumps.ToNotices, lodger);
    }

    /// <summary>To a dish that can be learned: a snack, or one for guests.</summary>
    static bool Learn()
    {
        if (Unlocks.IsClosed(EnumArea.ServeRoom) || UICookBook.Recipes(CfgFood.Snack).Exists(UICookBook.IsLocked)) return StaticData.DoJump(Jumps.ToStove, UICookBook.Unknown);
        if (!UICookBook.Recipes(CfgFood.ForGuests).Exists(UICookBook.IsLocked)) return Refuse("现在有的做法都学会了，有了新的种子，就会多几道");
        GameRenderManager.Instance.ShowArea(EnumArea.ServeRoom);
        UICookServe.Show();
        EventController.Invoke(EnumEvent.OnTutorialQuestHint, UICookBook.Unknown);
        return true;
    }

    const string Sow = "";
    static bool AllGrow => Game._plantData.All(PlantData.Beds).All(p => p.IsGrowing);
    static bool AllBudsGrow => Game._wishTreePos.Count is > 0 and var places && Game._wishTreeData.Count(bud => bud.ems > Game._serverTimestamp) >= places;
    static bool HasFertilizer => Game._bag.GetTypeProps(PropType.Fertilizer).Count > 0;

    /// <summary>To a bed where there is something to do.</summary>
    static bool Till(string what)
    {
        if (!StaticData.DoJump(Jumps.ToBeds, what)) return false;
        if (AllGrow && (what == Sow || !HasFertilizer)) UIManager.ShowHint("地都种满了，等它们长一长吧");
        return true;
    }

    static bool Refuse(string why)
    {
        UIManager.ShowHint(why);
        return false;
    }

    /// <summary>To the organiser of outings; to his post as long as there is none, or none who can arrange this one.</summary>
    static bool Organise(string outing)
    {
        var post = Tables._cfgWorks.Find(w => w.schmes.Contains(outing));
        bool knows = post == null || Game._work.GetWorkLevel(WorkType.scheme) >= post.level;
        if (!knows) UIManager.ShowHint($"{StaticData.GetWorkNameStr(WorkType.scheme)}升到{post!.level}级，才有「{Tables.GetCfgActivity(outing)?.Name}」");
        if (!knows || Game._work.At(WorkType.scheme) is not { } who) return StaticData.DoJump(Jumps.ToPosts);
        if (Game.Apartment.IsOutingOn) return Refuse("大家还在外面呢，等他们回来再出门吧");
        GameRenderManager.Instance.ShowArea(who._areaCurrent);
        if (GameManager.map.GetMap(who._areaCurrent, who) is { } map) GameRenderManager.Instance.GoAlong(who, map.GetPositionByMapTile(who._positionCurrent).X);
        EventController.Invoke(EnumEvent.OnTutorialQuestHint, AreaScene.Person + who.template);
        return true;
    }

    /// <summary>To whoever is in the house uninvited.</summary>
    static bool Chase()
    {
        var who = Game.Apartment._mischief.FirstOrDefault(m => m.IsHere);
        if (who == null) return Refuse("现在没有不速之客，来了会看见他的头像");
        EnemyHints.Seek(who);
        return true;
    }

    /// <summary>To something that is worn out, and has not made room for an outing.</summary>
    static bool Mend()
    {
        var worn = Game.Apartment.AllFacilities.Where(f => f.IsBroken).ToList();
        if (worn.Count == 0) return Refuse("设施都好好的，坐旧了再来修");
        if (worn.Find(f => !Game.Apartment.IsCovered(f)) is not { } piece || ConfigManager.Instance.GetAreaMapData(piece.area) is not { } map) return Refuse("大家正在那儿玩，等散了场再来修");
        GameRenderManager.Instance.ShowArea(piece.area);
        GameRenderManager.Instance.ResetCamera(GameMap.GetMapPosition(map, (piece.posX, piece.posY)).X);
        return true;
    }

    /// <summary>The chapter of the guided tasks that is open now.</summary>
    public static CfgQuestGroup? Chapter => Game.IsTutorialQuestDone ? null : Tables._cfgQuestGroups.Find(group =>
        !IsOver(group.id) && group.parent.TrueForAll(IsOver));

    /// <summary>The gift of the chapter waits.</summary>
    public static bool IsChapterDone => Chapter is { } chapter && Game.GetTutorialQuestStatus(chapter.id) == AchivePackStatus.FINISHED;

    /// <summary>Something can be collected: a step or the gift of a chapter; after them all, what any task pays, or the bonus of a day.</summary>
    public static bool AnyDue => Chapter != null && Game.IsTutorialDone(EnumTutorial.Begin) ? IsChapterDone || Next?.Status == AchiveStatus.FINISHED :
        IsBonusDue || Daily.Exists(t => t.Status == AchiveStatus.FINISHED) || IsAnyAchieved;

    /// <summary>The player has been told to invite this lodger.</summary>
    public static bool AsksFor(string lodger) => Chapter is { } chapter && Of(chapter).Exists(t => t.Counted == (Deed.Lodgers, lodger) && t.Status == AchiveStatus.UNREADY);

    /// <summary>The present that the player is asked for now is his first.</summary>
    public static bool IsFirstPresent => !UIManager.InTutorial && Next is { Status: AchiveStatus.UNREADY, Counted: (Deed.Gifts, FirstFriend) };

    static bool IsOver(string group) => Game.GetTutorialQuestStatus(group) == AchivePackStatus.REWARDED;

    public static List<CfgAchive> Of(CfgQuestGroup chapter) => [.. chapter.tasks.Select(Tables.GetCfgAchive).OfType<CfgAchive>().Where(t => t.Status != AchiveStatus.INACTIVE)];

    /// <summary>What is done comes first, and last what the house is too small for.</summary>
    public static List<CfgAchive> Daily => [.. Tables._cfgAchives.Where(t => t.Type == AchiveType.DailyTask && t.Status is AchiveStatus.FINISHED or AchiveStatus.UNREADY)
        .OrderByDescending(t => t.Status).ThenBy(t => t.Ahead != null)];
    public static int DailyCount => Tables._cfgAchives.Count(t => t.Type == AchiveType.DailyTask && t.Status != AchiveStatus.INACTIVE);

    /// <summary>All of the day is done and paid, but not its bonus.</summary>
    public static bool IsBonusDue => !Game._dailyTaskFlag && DailyCount > 0 && Daily.Count == 0;

    /// <summary>The pages of the achievements, and their names.</summary>
    public static readonly (string Group, string Name)[] Pages = [("TACT1", "公寓"), ("TACT2", "住客"), ("TACT3", "毛球"), ("TACT4", "探险"), ("TACT5", "厨园"), ("TACT6", "收集"), ("TACT9", "彩蛋")];

    /// <summary>Of every series on a page the present step, the milestone first, then what is done.</summary>
    public static List<CfgAchive> Lifelong(string group) =>
    [
        .. Achievements(group).Where(t => t.Status is AchiveStatus.FINISHED or AchiveStatus.UNREADY).Where(IsOpen)
            .GroupBy(t => t.stype == "" ? t.Id : t.stype).Select(series => series.First())
            // A milestone that has reached its last step stays where it stood.
            .Concat(Achievements(group).Where(t => t.type == 2).GroupBy(t => t.stype).Where(series => series.All(t => t.Status == AchiveStatus.REWARDED)).Select(series => series.Last()))
            .OrderByDescending(t => t.type).ThenBy(t => t.Status == AchiveStatus.REWARDED).ThenByDescending(t => t.Status).ThenBy(t => t.sort),
    ];

    /// <summary>All that a page can pay at once: also what only waits for the step before it.</summary>
    public static List<string> Due(string group)
    {
        List<string> due = [];
        foreach (var task in Achievements(group).Where(t => t.Status == AchiveStatus.FINISHED)) if (IsOpen(task, due)) due.Add(task.Id);
        return due;
    }

    static IEnumerable<CfgAchive> Achievements(string group) => Tables._cfgAchives.Where(t => t.Type == AchiveType.Achive && t.group == group);

    /// <summary>Which step of its series a milestone is, and of how many.</summary>
    public static string StepOf(CfgAchive milestone)
    {
        var series = Achievements(milestone.group).Where(t => t.stype == milestone.stype).ToList();
        return $"{series.IndexOf(milestone) + 1}/{series.Count}";
    }

    public static bool IsAnyAchieved => Pages.Any(p => Lifelong(p.Group).Exists(t => t.Status == AchiveStatus.FINISHED));

    static bool IsOpen(CfgAchive task) => IsOpen(task, []);
    /// <param name="paid">These are paid before it.</param>
    static bool IsOpen(CfgAchive task, List<string> paid) =>
        task.IsAvaliable(Game._switchData.IsTargetSwitchUnlocked, id => paid.Contains(id) || Game._achive.GetAchiveStatus(id, task.Type) == AchiveStatus.REWARDED);

    /// <summary>The one thing to do next: a guided task that waits to be paid or done, later one of the day.</summary>
    public static CfgAchive? Next
    {
        get
        {
            if (Chapter is not { } chapter) return Daily.Find(t => t.Status == AchiveStatus.FINISHED || !t.Rests) ?? Daily.FirstOrDefault();
            var tasks = Of(chapter);
            return tasks.Find(t => t.Status == AchiveStatus.FINISHED) ?? tasks.Find(t => t.Status == AchiveStatus.UNREADY && !t.Rests)
                ?? tasks.Find(t => t.Status == AchiveStatus.UNREADY) ?? tasks.LastOrDefault();
        }
    }

    /// <summary>Kinds of which the server has not told yet.</summary>
    public static IEnumerable<AchiveType> Unknown =>
        (Game.IsTutorialQuestDone ? new[] { AchiveType.DailyTask, AchiveType.Achive } : [AchiveType.Tutorial]).Where(t => !Game._achive.IsAchiveTypeInited(t));

    /// <summary>Asks for the kinds that the client does not know yet.</summary>
    public static void Fetch(Action done)
    {
        var missing = Unknown.ToList();
        if (missing.Count == 0) done();
        else foreach (var type in missing) GameManager.network.AchvGetInfo(type, type == missing[^1] ? done : null);
    }
}
