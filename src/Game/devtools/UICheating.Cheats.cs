using System.Globalization;
using System.Reflection;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

// What the lines do.
partial class UICheating
{
    static ConfigManager Tables => ConfigManager.Instance;
    static ApartmentData House => GameManager.selfGame.Apartment;

    static readonly (string Name, Cheat[] Cheats)[] _cheatPanels =
    [
        ("东西",
        [
            new("货币", a => Server.TestEval(TestCommand.AddCurrency, a), "编号=M1", "数量=1000"),
            new("道具", a => AddItem(a[0], a[1]), "编号=CF101", "数量=10"),
            new("整类道具", a => AddAllProp(a[0]), "类型=14,22"),
            new("全部设施", _ => AddFacilities()),
            new("解锁", a => Server.TestEval(TestCommand.Switch, new[] { a[0] }.AsEnumerable()), "编号=S1,M0012"),
            new("整类解锁", a => DoSwitchQuick(a[0]), "类型=S30"),
            new("商品", a => Find(Tables.GetCfgShopGoods(a[0]), "Invalid GoodsID !!!", _ => Server.TestEval(TestCommand.QuickBuy, a)), "编号=G903001"),
            new("来信", a => { if (a[1] == "") Server.TestEval(TestCommand.AddMail, a[0]); else Server.TestEval(TestCommand.AddMailWith, a); }, "编号=ML001", "附件"),
            new("充值", a => Server.TestEval(TestCommand.AddRmb, a), "多少=6"),
            new("熟客礼物", _ => Server.TestEval(TestCommand.ResetVip)),
        ]),
        ("大家",
        [
            new("请住客来", a => AddLodger(a[0]), "编号"),
            new("住满", _ => QuickAddLodger()),
            new("更满意", a => WithLodger(a[0], () => Server.TestEval(TestCommand.AddLodgerFamiliar, a)), "住客=L001", "多少=10"),
            new("不满意", a => WithLodger(a[0], () => Server.TestEval(TestCommand.SubLodgerFamiliar, a)), "住客=L001", "多少=10"),
            new("饿一点", a => WithLodger(a[0], () => Server.TestEval(TestCommand.SubLodgerSatiety, a)), "住客=L001", "多少=10"),
            new("状态", a => WithLodger(a[0], () => Server.TestEval(TestCommand.SetLodgerBuff, a)), "住客=L001", "状态=BF201"),
            new("做这件事", a => WithLodger(a[0], () => Act(House.LodgerGet(a[0])!, a[1])), "住客=L001", "行为=sleep"),
            new("感情", a => ChangeRelation(a), "住客=L001", "住客=L002", "多少=20"),
            new("求婚", _ => QuickWedding()),
            new("愿望种子", a => WithLodger(a[0], () => Server.TestEval(TestCommand.AddWishTask, a)), "住客=L001"),
            new("门下的信", _ => Server.TestEval(TestCommand.RoomDrop)),
            new("故事", a => Find(Tables.GetCfgLodgerStoryDetail(a[0]), "未找到故事配置：" + a[0], _ => Server.TestEval(TestCommand.AddStoryOccur, a)), "编号=GS00101"),
            new("记下故事", a => Server.Request("STORY_ACTIVATE", new STORY_ACTIVATE_Data { lodgerId = a[0], storyId = a[1] }), "住客=L001", "故事=GS00102"),
            new("来个员工", _ => AddClerk()),
            new("有精神", a => WithClerk(a[0], () => Server.TestEval(TestCommand.AddClerkSp, a)), "员工=C001-1", "多少=10"),
            new("累一点", a => WithClerk(a[0], () => Server.TestEval(TestCommand.SubClerkSp, a)), "员工=C001-1", "多少=10"),
            new("走丢一个", _ => Server.TestEval(TestCommand.LostClerk)),
        ]),
        ("楼里",
        [
            new("蟊贼", _ => Intrude<AgentThiefData>("1", "公寓里已经有个蟊贼了！", "成功生成小偷")),
            new("野猪", _ => Intrude<AgentBoarData>("2", "公寓里已经有只野猪了！", "成功生成野猪")),
            new("幽灵", _ => Intrude<AgentGhostData>("3", "公寓里已经有只幽灵了！", "成功生成幽灵")),
            new("快进", a => AddTime(a[0]), "分钟=30"),
            new("过十分钟", _ => GameManager.selfGame.Continue(10 * StaticData.SECOND_PER_MINUTE)),
            new("掉香蕉", _ => DropBananas()),
            new("磨损设施", a => WearFacilities(a[0]), "多少=10"),
            new("猫舍完工", _ => Server.TestEval(TestCommand.FinishDorm)),
            new("花都开了", _ => OnPickUpdateClick()),
        ]),
        ("出门",
        [
            new("来一辆车", _ => CarCome()),
            new("开走一辆", _ => CarLeave()),
            new("车都回来", _ => WithCars(car => Server.TestEval(TestCommand.CarBack, car))),
            new("路上有事", _ => WithCars(car => Server.TestEval(TestCommand.AddEvent, car))),
            new("探险车", a => AddCar(a[0]), "编号=Car102"),
            new("探险收获", a => GiveFinds(a[0]), "地图或地点"),
            new("新手任务", _ => FinishTutorialQuests()),
            new("跳过教程", a => SkipLessons(a[0]), "几步=40"),
            new("研发全好", _ => FinishResearch()),
            new("小游戏", a => PlaySGame(a[0])) { Options = [.. GameManager.SmallGames.Order()] },
        ]),
        ("工具",
        [
            new("调试台", _ => CustomDebugger.Toggle()),
            new("错误日志", _ => ErrorLog.Toggle()) { IsOn = () => ErrorLog.IsOn },
            new("寻路场", _ => App.Current.Canvas(CanvasLayer.Top).Add(new TestWorld())),
            new("去做客", a => Visit(a[0]), "编号"),
            new("换账号", a => GameManager.login.ChangeTo(a[0]), "编号"),
            new("断线重连", a => { if (float.TryParse(a[0], CultureInfo.InvariantCulture, out float seconds)) GameManager.network.CheatingReConnect(seconds); }, "几秒=3"),
            new("操控角色", _ => SwitchControl()),
            new("重置账号", _ => ResetAccount()),
            new("复制编号", _ => { App.Current.Clipboard.Write(GameSaveLoad.UUID); UIManager.ShowHint("已复制ID到剪切板", 3); }),
            new("测试文本", a => Speak(a[0]), "全都写成"),
            new("执行", a => OnCustomEval(a[0]), "命令"),
            new("收起金手指", _ => CloseCheat()),
        ]),
    ];

    static readonly string[] quickSwitches = ["S4", "S6", "S7", "S8", "S9", "S10", "S12", "S13", "S14", "S15", "S17", "S18", "S20", "S21", "S23", "S25", "S26", "S27", "S29", "S30", "S31"];

    static void Find<T>(T? row, string otherwise, Action<T> then) where T : class
    {
        if (row == null) UIManager.ShowHint(otherwise, 3); else then(row);
    }

    static void WithLodger(string id, Action then) => Find(House.LodgerGet(id), "找不到目标住客" + id, _ => then());
    static void WithClerk(string id, Action then) => Find(House.ClerkGet(id), "找不到目标店员:" + id, _ => then());

    static void AddItem(string id, string amount)
    {
        if (!int.TryParse(amount, out _)) UIManager.ShowHint("错误的数量参数", 3);
        else if (Tables.GetCurrencyProp(id) != "") Server.TestEval(TestCommand.AddCurrency, id, amount);
        else if (Tables.GetCfgSwitch(id) != null) Server.TestEval(TestCommand.Switch, new[] { id }.AsEnumerable());
        else Server.TestEval(TestCommand.AddItem, id, amount);
    }

    static void AddAllProp(string types)
    {
        const int Some = 30;
        int[] wanted = [.. types.Split(',').Select(t => int.TryParse(t, out int type) ? type : -1).Where(t => t >= 0)];
        if (wanted.Length == 0) { UIManager.ShowHint("错误的类型参数", 3); return; }
        var props = Tables._cfgProps.Values.Where(p => wanted.Contains((int)p.type) && p.Id != ApartmentRoomData.PlainWall && Tables.GetCfgPropLodgerCloth(p.Id) is not { isDefault: 1 }).ToList();
        if (props.Count > 0) Server.TestEval(TestCommand.AddItems, props.ToDictionary(p => p.Id, p => p.type == PropType.Cloth ? 1 : Some));
        UIManager.ShowHint(props.Count == 0 ? "道具总表中找不到对应类型的配置" : $"添加中......共{props.Count}项", 3);
    }

    static void AddFacilities()
    {
        Server.TestEval(TestCommand.AddItems, Tables._cfgFacilityBase.ToDictionary(f => f.Id, _ => 10));
        UIManager.ShowHint($"添加中......共{Tables._cfgFacilityBase.Count}项", 3);
    }

    /// <summary>All of a kind at once, where nothing else has to happen when they open.</summary>
    static void DoSwitchQuick(string type)
    {
        if (!quickSwitches.Contains(type)) { UIManager.ShowHint("暂不支持该类型快速解锁!", 3); return; }
        var ids = Tables._cfgSwitches.Where(s => s.switchType == type && !GameManager.selfGame._switchData.IsTargetSwitchUnlocked(type, s.unlockId)).Select(s => s.id).ToList();
        if (ids.Count > 0) Server.TestEval(TestCommand.Switch, ids.AsEnumerable());
        UIManager.ShowHint($"快速解锁中，共{ids.Count}项...", 3);
    }

    static bool IsAsking(string lodger) => House._lodgerGeneralInfo.Contains(lodger) || House._lodgerSpecialInfo.Contains(lodger);
    /// <summary>Who neither lives here nor asks for a room.</summary>
    static CfgLodger[] Free => [.. Tables._cfgLodgers.Where(l => House.LodgerGet(l.id) == null && !IsAsking(l.id))];

    /// <summary>Somebody certain, or anybody.</summary>
    static void AddLodger(string id)
    {
        if (id == "" && Free.Length == 0) UIManager.ShowHint("没有可招的住客了！", 3);
        else if (id != "" && Tables.GetCfgLodger(id) == null) UIManager.ShowHint("添加失败找不到住客:" + id, 3);
        else if (House.LodgerGet(id) != null) UIManager.ShowHint("添加失败，住客已经在公寓了", 3);
        else if (IsAsking(id)) UIManager.ShowHint("添加失败，住客存在情报列表", 3);
        else if (House.GetEmptyRoomNum() == 0) UIManager.ShowHint("添加失败，无可用房间", 3);
        else Server.TestEval(TestCommand.AddPendingLodger, id == "" ? GameManager.random.Pick(Free).id : id);
    }

    /// <summary>Somebody for each empty room.</summary>
    static void QuickAddLodger()
    {
        int rooms = House.GetEmptyRoomNum();
        var free = Free;
        GameManager.random.Shuffle(free);
        foreach (var lodger in free.Take(rooms)) Server.TestEval(TestCommand.AddPendingLodger, lodger.id);
        UIManager.ShowHint(rooms == 0 ? "没有空房间了！" : free.Length == 0 ? "没有可招的住客了！" : $"快速招到了{Math.Min(rooms, free.Length)}个住客", 3);
    }

    static void Act(AgentLodgerData lodger, string action)
    {
        if (action == "sleep") lodger.SetState(AgentData.State.Sleep);
        else Find(Tables.GetCfgAction(action), "找不到行为配置" + action, row =>
        {
            lodger.SetState(AgentData.State.Normal);
            lodger.SetAction(row.id);
        });
    }

    static void ChangeRelation(string[] a)
    {
        if (int.TryParse(a[2], out int by) && by != 0) Server.TestEval(by > 0 ? TestCommand.AddFavour : TestCommand.SubFavour, a[0], a[1], Math.Abs(by));
    }

    /// <summary>Two who are free love each other enough for him to ask her. They marry on the roof.</summary>
    static void QuickWedding()
    {
        const int Enough = 519;
        var game = GameManager.selfGame;
        if (game.WeddingState != WeddingData.Step.None) { UIManager.ShowHint("当前正在婚礼流程中 " + game.WeddingState, 3); return; }
        var free = House.GetAllLiveInLodgers().Where(l => game.SpouseOf(l.template) == null
            && !l._relation.Any(r => r.Value > 69 && Tables.GetLodgerRelation(l.template, r.Key, r.Value)?.gender == 3))
            .ToLookup(l => l.LodgerConfig.gender == EnumLodger_Sex.Male);
        if (!free[true].Any()) UIManager.ShowHint("触发失败,公寓里爷们儿不够", 3);
        else if (!free[false].Any()) UIManager.ShowHint("触发失败,公寓里女生不够", 3);
        else
        {
            var (man, woman) = (GameManager.random.Pick([.. free[true]]), GameManager.random.Pick([.. free[false]]));
            Server.TestEval(TestCommand.Switch, new[] { "S2,A115" }.AsEnumerable());
            Server.TestEval(TestCommand.AddFavour, man.template, woman.template, Enough - man.GetRelation(woman.template));
            UIManager.ShowHint($"{man.Name}过来向{woman.Name}求婚了", 3);
        }
    }

    static void AddClerk()
    {
        var kind = GameManager.random.Pick(Tables._cfgClerks);
        Server.TestEval(TestCommand.AddItem, kind.needItem, kind.needNum);
        Server.Request("CLERK_ADD", new CLERK_ADD_Data { cid = kind.id });
    }

    /// <summary>The house has lived through it when the player comes in again.</summary>
    static void AddTime(string minutes)
    {
        if (int.TryParse(minutes, out int n) && n is > 0 and < 10_000) Server.TestEval_CustomEval(TestCommand.AddGameMs.With(n * 60_000)!, GameManager.login.TryLogout);
    }

    static void Intrude<T>(string type, string otherwise, string done) where T : AgentMischiefData
    {
        if (House._mischief.OfType<T>().Any()) { UIManager.ShowHint(otherwise, 3); return; }
        Server.TestEval(TestCommand.AddMischief, type);
        UIManager.ShowHint(done, 3);
    }

    static void DropBananas()
    {
        int facilities = House.AllFacilities.Count();
        if (facilities > 0) Server.TestEval(TestCommand.AddFacilityBanana);
        UIManager.ShowHint(facilities > 0 ? $"{facilities}处设施掉落了香蕉" : "公寓里并没有设施", 3);
    }

    static void WearFacilities(string damage)
    {
        var whole = House.AllFacilities.Where(f => f.hp > 0).ToList();
        foreach (var facility in whole) Server.TestEval(TestCommand.SubFacilityHp, Tables.GetCfgAreaID(facility.area), facility.pos, damage);
        UIManager.ShowHint(whole.Count > 0 ? $"{whole.Count}处设施掉耐久减少{damage}" : "公寓里并没有设施", 3);
    }

    // ---- cars -------------------------------------------------------------------------------------

    static ExploreData Explore => GameManager.selfGame._exploreData;

    /// <summary>One that stands in the camp and could leave.</summary>
    static ADVCarData? Parked => Explore._allCars.Find(c => !Explore.IsCarExploring(c.cid));

    static void CarCome()
    {
        if (Parked != null) UIManager.ShowHint("当前有车", 3); else Server.TestEval(TestCommand.CarCome);
    }

    static void CarLeave() => Find(Parked, "没车", car => Server.Request("ADV_CARRIER_START", new ADV_CARRIER_START_Data { carKeyId = car.cid }));

    static void WithCars(Action<string> tell)
    {
        var away = Explore._carrierMap.Values.Where(c => !c.IsOver).ToList();
        if (away.Count == 0) UIManager.ShowHint("没车", 3);
        foreach (var car in away) tell(car.carId);
    }

    static void AddCar(string id)
    {
        if (id == "") foreach (var car in Tables._cfgCarriers.Where(c => !Explore.IsCarUnlocked(c.id))) Server.TestEval(TestCommand.AddCar, car.id);
        else if (Explore.IsCarUnlocked(id)) UIManager.ShowHint("已经拥有这辆车了", 3);
        else Find(Tables.GetCfgCarrier(id), "找不到探险车:" + id, _ => Server.TestEval(TestCommand.AddCar, id));
    }

    /// <summary>Without a place: of all of them.</summary>
    static void GiveFinds(string place)
    {
        if (place == "") Server.TestEval(TestCommand.AllFinds);
        else if (Tables.GetCfgExploreMap(place) != null) Server.TestEval(TestCommand.MapFinds, place);
        else Find(Tables.GetCfgExploreArea(place), "Invalid AreaID !!!", _ => Server.TestEval(TestCommand.AreaFinds, place));
    }

    // ---- tasks, games, the program ----------------------------------------------------------------

    static void FinishTutorialQuests()
    {
        var tasks = Tables._cfgQuestGroups.SelectMany(g => g.tasks).Select(Tables.GetCfgAchive).OfType<CfgAchive>().ToList();
        foreach (var task in tasks) Server.TestEval(TestCommand.SetQuestStat, task.statFull, task.statValue);
        UIManager.ShowHint($"快速完成新手任务:{tasks.Count}", 3);
    }

    static void SkipLessons(string last)
    {
        if (!int.TryParse(last, out int n) || n is < 1 or > 50) return;
        Ui.MessageBox.Ask("", $"Be sure to skip the target step {n} and all previous tutorials ?", "跳过", () =>
        {
            UITutorial.Dismiss();
            GameManager.selfGame.PassLessons(n, () => UIManager.ShowHint("Done.", 3));
        });
    }

    static void FinishResearch()
    {
        if (GameManager.selfGame._sgOfflineList == null) { Server.PlayAll(FinishResearch); return; }
        var games = GameManager.selfGame._sgOfflineList.FindAll(g => g.oms > GameManager.selfGame._serverTimestamp);
        foreach (var game in games) Server.TestEval(Tables._cfgSgMulti.Exists(m => m.id == game.gameId) ? TestCommand.FinishOnlineResearch : TestCommand.FinishResearch, game.gameId);
        UIManager.ShowHint(games.Count == 0 ? "当前暂无研究中的小游戏" : $"快速完成研究:{games.Count}", 3);
    }

    static void Visit(string id)
    {
        if (id == "") return;
        GameManager.Instance._visitNext = null;
        Server.Request("VISIT_GET_DATA", new VISIT_GET_DATA_Data { fid = id }, () =>
        {
            if (GameManager.Instance._visitNext == null)
            {
                UIManager.ShowHint("无效的访问id", 3);
                return;
            }
            PutAway();
            VisitJourney.Begin();
        });
    }

    static void OnPickUpdateClick()
    {
        var bare = Tables._cfgPickPoints.FindAll(p => GameManager.selfGame._pickPoint.GetPickData(p.areaId, p.index) is not { sun: > 0, moon: > 0 });
        foreach (var point in bare) Server.TestEval(TestCommand.RefreshPickPoint, point.id);
        UIManager.ShowHint($"已刷新{bare.Count}处采集点", 3);
    }

    /// <summary>What lodgers ask for is as hard as the digit that is held down, 0 for ten; without one anything may come.</summary>
    static void PlaySGame(string game)
    {
        if (Tables._cfgLodgerGame.Find(g => g.path == game && g.difficulty <= 10) is not { } row) { GameManager.PlaySmallGame(game); return; }
        int held = Enumerable.Range(0, 10).FirstOrDefault(n => App.Current.Input.Holds(Key.D0 + n), -1);
        int difficulty = held switch { -1 => GameManager.random.Next(1, 11), 0 => 10, _ => held };
        UIManager.ShowHint($"开始游戏：{game}  难度：{difficulty}", 3);
        GameManager.PlaySmallGame(game, new("", "L002", new() { id = row.id, path = game, duration = row.duration, score = row.score, difficulty = difficulty }));
    }

    static void SwitchControl()
    {
        var scene = GameRenderManager.Instance;
        scene.SwitchControlMode(scene._controlMode == GameRenderManager.ControlMode.Global ? GameRenderManager.ControlMode.Character : GameRenderManager.ControlMode.Global);
    }

    static void ResetAccount() => Ui.MessageBox.Ask("", "确定要重置账号么？所有数据将会丢失！", "重置", () =>
    {
        GameManager.login.TryLogout();
        // The start screen comes first.
        App.Current.Post(() => GameManager.login.Enter(afresh: true));
    }, Kind.Danger);

    static void Speak(string text)
    {
        App.Current.Single<LocalizationManager>().TestKey = text == "" ? null : text;
        EventController.Invoke(EnumEvent.OnLocalizationChange);
    }

    static void OnCustomEval(string command)
    {
        if (command == "CloseSocket") Server.Close();
        else if (command == "ErrorSocket") Server.OnNetworkError(new IOException("a developer has cut the line"));
        else if (command == "share") UIPhoto.Show();
        else if (command.StartsWith(nameof(GameManager) + '.', StringComparison.Ordinal)) Log.Info($"{command} = {Follow(command)}");
        else if (command != "") Server.TestEval_CustomEval(command);
    }

    /// <summary>Looks into the game, member by member: GameManager.Instance._smallGame.Score.</summary>
    static object? Follow(string path)
    {
        const BindingFlags Any = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        var (type, at) = (typeof(GameManager), (object?)null);
        foreach (var name in path.Split('.').Skip(1))
        {
            var member = type.GetMember(name, MemberTypes.Field | MemberTypes.Property, Any).FirstOrDefault();
            at = member switch { FieldInfo field => field.GetValue(at), PropertyInfo property => property.GetValue(at), _ => $"no {name} in {type.Name}" };
            if (member == null || at == null) return at;
            type = at.GetType();
        }
        return at;
    }

    static void CloseCheat()
    {
        GameManager._cheatMode = false;
        UIManager.ShowHint("已关闭作弊模式", 3);
        PutAway();
    }

    static void PutAway()
    {
        foreach (var panel in App.Current.Canvas(CanvasLayer.Top).All<UICheating>()) panel.Close();
    }
}
