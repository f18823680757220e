using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Lies over the inside of a lodger's room: who lives there, how he is, what the room earns, and what can be done in it.</summary>
public sealed partial class UILivingRoomBack : Panel<UILivingRoomBack, int>
{
    ApartmentRoomData _roomData = null!;
    AgentLodgerData? _lodger;

    static ApartmentData House => GameManager.game.Apartment;

    /// <summary>Whoever speaks there has the place for himself.</summary>
    internal bool Blank { set => _tasks.Alpha = _sheet.Alpha = value ? 0 : 1; }

    protected override void Begin()
    {
        Blank = false;
        _roomData = House.GetRoomData(What)!;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnRoomUpgrade, RefreshRoom);
        this.Listen(EnumEvent.OnRoomFurnitureChange, RefreshRent);
        this.Listen(Refresh, EnumEvent.OnLodgerClothesChange);
        this.Listen(RefreshStatus, EnumEvent.OnLodgerStatusStateChange, EnumEvent.OnLodgerAttributeChange);
        this.Listen(EnumEvent.OnCollectRedChange, ShowCollectRed);
        this.Listen(EnumEvent.OnNetworkReconnectDone, Reopen);
        OnBack(OnBackClick);
        EventController.Invoke(EnumEvent.OnAptRtOpen);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        EventController.Invoke(EnumEvent.OnAptRtReset);
    }

    protected override void OnTutorialQuestHint(string hint) => PointAt(hint == "room_furn" ? _brushBtn : null);

    public override void Refresh()
    {
        _lodger = House.LodgerGet(_roomData.Lodger);
        _who.Active = _lodger != null;
        _nobody.Active = _lodger == null;
        _asks.Text = House.LeaseAvaliable || House.WaitingLodger != null ? "前台有人想找地方住，去看看吧" : "打扫好了，在等下一位";
        if (_lodger != null)
        {
            _agentHead.Face = _lodger.Face;
            _name.Text = _lodger.Name;
        }
        _fridgeBtn.Icon = _roomData.HasOwnFridge ? "furniture/" + FacilityView.Fridge : "room/fridge-closed";
        Tile[] his = [_fridgeBtn, _clothBtn, _collectBtn, _diaryBtn, _relationBtn, _leaveBtn];
        foreach (var button in his) button.Active = _lodger != null;
        _upLevelBtn.Active = RoomUpgrades.Raise(_roomData) != null;
        _brushBtn.Width = 1032 - (_lodger != null ? 124 * his.Length : 0);
        RefreshStatus();
        RefreshRent();
        ShowCollectRed();
    }

    void Reopen() { if (House.GetRoomData(What) == null) GameRenderManager.Instance.BackToLivingList(); }

    /// <summary>A loft has other walls than a plain room.</summary>
    void RefreshRoom()
    {
        var scene = GameRenderManager.Instance;
        if (scene.CurrentRoom == _roomData && scene.CurrentAreaType != _roomData.Area)
        {
            EventController.Invoke(EnumEvent.ReloadRender);
            if (scene.CurrentArea?["loft"] is { } loft) scene.ResetCamera(loft.Position.X);
        }
        Refresh();
    }

    void RefreshStatus()
    {
        if (_lodger == null) return;
        _satisfication.Value = _lodger.Satisfaction / 100.0;
        _satisficationTxt.Text = $"{_lodger.Satisfaction}";
        RefreshRent();
        var feelings = _lodger.Feelings;
        _state.Active = feelings.Count > 0;
        if (feelings.Count == 0) return;
        (_state.Icon, _state.Text) = (feelings[0].rsrc, feelings[0].Name);
        _state.Badge = feelings.Count > 1 ? $"{feelings.Count}" : null;
    }

    int BaseRent => ConfigManager.Instance.GetCfgRoomLevel(_roomData.lv)?.baseRent ?? 0;

    void RefreshRent()
    {
        int rent = House.GetUnitRent(_roomData);
        _rent.Amount = rent;
        _rentParts.Text = $"房间 {BaseRent}，{(_lodger == null ? "布置" : "布置和交情")} {rent - BaseRent}";
    }

    void ShowCollectRed()
    {
        _collectBtn.Dot = _lodger != null && GameManager.storage.IsLodgerCollectionOccored(_lodger.template);
        _diaryBtn.Dot = _lodger?.HaveNewDiary == true;
    }

    protected override void Tick()
    {
        // The server may tell of all rooms anew, as when somebody moves out.
        if (House.GetRoomData(What) is { } room && room != _roomData)
        {
            _roomData = room;
            RefreshRoom();
        }
        if (House.LodgerGet(_roomData.Lodger) != _lodger) Refresh();
        if (_lodger == null) return;
        bool home = StaticData.IsRoom(_lodger._areaCurrent) && _lodger.RoomCurrent == _roomData.id;
        _agentHead.Alpha = home ? 1 : 0.5f;
        _agentHeadOff.Active = !home;
    }

    /// <summary>A page at the side has put the paper away, and with it the reason for which the view lies so low.</summary>
    protected override void LateTick()
    {
        bool beside = false;
        foreach (var panel in App.Current.Canvas(CanvasLayer.Top).Children) beside |= panel is { Active: true, Children: [Page { Home: > 0 }, ..] };
        GameRenderManager.Instance.Sinks = beside ? -Rises : 0;
    }
    const float Rises = 1.05f;

    // ---- buttons ------------------------------------------------------------------------------------

    void OnBackClick()
    {
        AudioManager.PlayCustomAudioEffect(UILivingRoom.Steps);
        GameRenderManager.Instance.BackToLivingList();
    }

    /// <summary>All that he feels at the moment, each with how far it has got and a word on what it means.</summary>
    void OnLodgerStateClick()
    {
        var (lodger, feelings) = (_lodger!, _lodger!.Feelings);
        Tooltip.Show(_state, Head(feelings[0]), string.Join("\n", feelings.Select((f, i) => i == 0 ? f.Desc : $"<color=red>{Head(f)}</color>\n{f.Desc}")));

        string Head(CfgStateBuff state) => lodger.GetStatusData(state.id) is { maxVal: > 0 } far ? $"{state.Name} {far.val}/{far.maxVal}" : state.Name;
    }

    void OnRentTipClick() => Tooltip.Show(_help, "房租怎么算", $"每小时交一次，房间本身 {BaseRent}。\n家具越讲究，住客越满意，给得越多。");

    void ShowLodgerDetail()
    {
        GameManager.network.ClientStatEvent("CLIENT_LODGER_INFO");
        Jumps.Book(_lodger!.template, UILodgerDetail.Relations);
    }

    void ShowFridge() => UIFridge.Show(_lodger!.template);
    void ShowCloth() => UIWardrobe.Show(_lodger!.template);
    void OnCollectClick() => UILodgerCollection.Show(_lodger!.template);

    void OnRelationClick() => UILodgerRelation.Show(_lodger!.template);

    void OnDiaryClick() => UILodgerDiary.Open(_lodger!);

    void ShowUpLevel() { if (RoomUpgrades.Raise(_roomData) is { } upgrade) UIUnlock.Show(upgrade); }

    public void ShowBrushPanel() => UIReformFurniture.Show(What);

    void OnLeaveClick()
    {
        // He may move out by himself while the question is open.
        var lodger = _lodger!;
        MessageBox.Ask("真的退租吗？", $"{lodger.Name}会收拾好箱子离开公寓。{(Bond.All(lodger).Find(b => b.Level == Bond.Married) is { } bond ? $"\n{bond.Other.Name}会一个人留在这里。" : "")}", "退租", () => GameManager.network.LeaseLeaveFromRoom(lodger.template, SayGoodbye), Kind.Danger);

        void SayGoodbye() => UIManager.ShowHint($"{lodger.Name}提着箱子走了，在门口回头看了一眼", 3);
    }
}
