using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The beds of the clerks: who has one rests better. The chosen one can be played with, looked at or moved out.</summary>
public sealed class UIClerkRoom : Panel<UIClerkRoom, string?>
{
    const int Across = 5;

    readonly UIAgentInfo _clerk = new UIAgentInfo().Sized(140, 150);
    readonly Strong _name = new("");
    readonly Label _level = new("", Ink.Note, true) { Colour = Pal.Muted };
    readonly Bar _sp = new Bar().Sized(160, 22);
    readonly Note _empty = new("点一只毛球，它就搬进来");
    readonly Empty _housed = new("");
    readonly Heading _elsewhere = new("不住这间的");
    GridView<Bed> _beds = null!;
    GridView<ClerkCard> _others = null!;
    Element _chosenCard = null!;
    Button _upgrade = null!;
    Tabs _rooms = null!;
    /// <summary>Who has no bed at all comes first.</summary>
    List<AgentClerkData> _strangers = [];
    string _chosen = "";

    static GameData Game => GameManager.selfGame;
    /// <summary>Open or not, in the order of the tabs. The player may open them in another.</summary>
    static List<CfgDorm> Rooms => ConfigManager.Instance._cfgDorms;
    string RoomId => Rooms[_rooms.Selected].id;
    DormData Room => Game._dorms[RoomId];
    static int CapOf(DormData room) => ConfigManager.Instance.GetCfgClerkRoom(room.lv)!.cap;

    protected override Element View() => new Window("毛球宿舍", height: 1640)
    {
        (_rooms = new Tabs([.. Rooms.Select(d => d.name)]) { OnSelect = _ => Choose() }),
        new Row(24, equal: true)
        {
            new Button("玩具", OnToysClick).Sized(0, 68),
            (_upgrade = new Button("加盖一层", OnUpgradeClick, icon: "signs/building")).Sized(0, 68),
        },
        (_beds = new GridView<Bed>(Across) { OnFill = (bed, i) => bed.Show(Room.clerks.Keys.ElementAtOrDefault(i), _chosen), OnTap = OnBedClick }).Sized(0, 470),
        (_chosenCard = new Card(Pal.Sand)
        {
            _clerk, new Column(10) { _name, new Row(14) { _level, _sp } }, new Space(),
            new Button("玩耍", () => UIClerkRest.Show(_chosen)).Sized(128, 68),
            new Button("详情", () => UIClerkDetail.Show(_chosen)).Sized(128, 68),
            new Button("搬走", OnMoveOutClick).Sized(128, 68),
        }).Sized(0, 190),
        _elsewhere,
        (_others = new GridView<ClerkCard>(3) { Gap = 18, OnFill = (card, i) => card.Show(_strangers[i], NameOf(RoomOf(_strangers[i]))), OnTap = card => OnOtherClerkClick(card.Clerk!) }),
        _housed,
        _empty.Centred(),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnDormChange, EnumEvent.OnClerkUpdate, EnumEvent.OnClerkNameChange, EnumEvent.OnClerkAdd, EnumEvent.OnClerkDel, EnumEvent.OnClerkLost, EnumEvent.OnClerkSpStatusChange, EnumEvent.OnWorkChange);
        this.Listen(EnumEvent.OnClerkAttributeChange, ShowStrength);
    }

    protected override void Begin()
    {
        _rooms.Selected = Math.Max(0, Rooms.FindIndex(d => d.id == What && Game._dorms.ContainsKey(d.id)));
        _chosen = "";
    }

    void Choose()
    {
        _chosen = "";
        Refresh();
    }

    public override void Refresh()
    {
        if (Game._dorms.Count == 0) { Gone(); return; }
        foreach (var (i, row) in Rooms.Index())
        {
            var open = Game._dorms.GetValueOrDefault(row.id);
            (_rooms[i].Text, _rooms[i].Why) = open == null ? (row.name, "这间窝还没有开放") : ($"{row.name} {Numbers.Part(open.clerks.Count, CapOf(open))}", null);
        }
        if (_chosen == "" || !Room.clerks.ContainsKey(_chosen)) _chosen = Room.clerks.Keys.FirstOrDefault() ?? "";
        _beds.Reload(CapOf(Room));
        _strangers = [.. Game.Apartment._clerks.Values.Where(c => c.ClerkConfig != null && !Room.clerks.ContainsKey(c.gID)).OrderBy(RoomOf, StringComparer.Ordinal)];
        _others.Reload(_strangers.Count);
        _empty.Active = _elsewhere.Active = _others.Active = _strangers.Count > 0;
        _housed.Active = _strangers.Count == 0;
        (_housed.Text, _housed.Hint) = Game.Apartment._clerks.Count == 0 ? ("暂无毛球", "攒够绒毛就能团一只") : ("大家都有床了", "新来的毛球会在这里等一张床");
        _upgrade.Active = ConfigManager.Instance.GetCfgClerkRoom(Room.lv + 1) != null;
        var clerk = Game.Apartment.ClerkGet(_chosen);
        _chosenCard.Active = clerk != null;
        if (clerk == null) return;
        _clerk.Show(AgentType.Clerk, clerk.gID);
        (_name.Text, _level.Text) = (clerk.Name, $"{clerk._level}级");
        ShowStrength();
    }

    void ShowStrength()
    {
        if (Game.Apartment.ClerkGet(_chosen) is not { } clerk) return;
        double rested = clerk._sp / (double)Math.Max(1, clerk._spMax);
        (_sp.Value, _sp.Tone) = (rested, ClerkKinds.ToneOf(rested));
    }

    /// <summary>Where somebody lives; empty without a bed.</summary>
    static string RoomOf(AgentClerkData clerk) => Game._dorms.FirstOrDefault(r => r.Value.clerks.ContainsKey(clerk.gID)).Key ?? "";
    static string NameOf(string room) => Rooms.Find(d => d.id == room)?.name ?? "";

    void OnBedClick(Bed bed)
    {
        if (bed.Clerk == "") { UIManager.ShowHint(_strangers.Count > 0 ? "点一只毛球，它就搬进来" : _housed.Text); return; }
        _chosen = bed.Clerk;
        Refresh();
    }

    /// <summary>In a full room he changes places with the chosen one.</summary>
    void OnOtherClerkClick(AgentClerkData clerk)
    {
        var (room, from, leaves) = (RoomId, RoomOf(clerk), Game.Apartment.ClerkGet(_chosen));
        if (Room.clerks.Count < CapOf(Room) || leaves == null) { GameManager.network.DormMoveIn(clerk.gID, room); return; }
        Ui.MessageBox.Ask("当前宿舍已满员", $"让{clerk.Name}和{leaves.Name}换一换吗？", "换一换", () =>
        {
            GameManager.network.DormMoveOut(leaves.gID, room);
            GameManager.network.DormMoveIn(clerk.gID, room);
            if (from != "") GameManager.network.DormMoveIn(leaves.gID, from);
        });
    }

    void OnToysClick()
    {
        Close();
        UIClerkPlay.Show();
    }

    void OnMoveOutClick() => GameManager.network.DormMoveOut(_chosen, RoomId);

    void OnUpgradeClick() { if (Raise(RoomId) is { } upgrade) UIUnlock.Show(upgrade); }

    /// <summary>What a room becomes with its next level; null when it has all.</summary>
    internal static Upgrade? Raise(string id) => Game._dorms.GetValueOrDefault(id) is { } room && ConfigManager.Instance.GetCfgClerkRoom(room.lv + 1) is { } next
        ? new("乐园升级", $"pictures/dorm-room-{next.level}", done => GameManager.network.DormUpgrade(id, done))
        {
            Desc = $"{next.name}^{next.desc}^{next.Text("descLv")}",
            AptLevel = next.aptLevel,
            Cost = next.cost,
            Act = "加盖"
        } : null;

    /// <summary>A bunk with its sleeper under a blanket in the colour of his rarity. Who is on a trip or at work stands there awake, and a flag says so.</summary>
    sealed class Bed : Plate
    {
        readonly Bunk bunk = new Bunk().Box(10, 10, 152, 140);
        readonly Blanket blanket = new Blanket().Box(10, 102, 152, 48);
        readonly UIAgentInfo sleeper = new UIAgentInfo().Box(20, 14, 132, 132);
        readonly Flag away = new Flag("").At(-6, 110);
        readonly Label name = new Label("", Ink.Note, true) { Align = Place.Centre, Cuts = true }.Box(6, 158, 160, 44);

        public Bed()
        {
            Body = Body.Flat;
            Add(bunk);
            Add(sleeper);
            Add(blanket);
            Add(away);
            Add(name);
        }

        public string Clerk { get; private set; } = "";
        public override string Says => name.Text;
        protected override System.Numerics.Vector2 Natural => new(172, 210);

        public void Show(string? clerk, string chosen)
        {
            Clerk = clerk ?? "";
            var who = Game.Apartment.ClerkGet(Clerk);
            Selected = Clerk != "" && Clerk == chosen;
            (away.Text, away.Tone) = (who?.BusyStr ?? "", who?._specialStatus == ClerkSpecialStatusEnum.ADVT ? Pal.Sky : Pal.Honey);
            away.Active = away.Text != "";
            sleeper.Show(Clerk == "" ? null : Portrait.Of(AgentType.Clerk, Clerk));
            if (Clerk != "" && !away.Active) sleeper.PlaySkel("zhengchang/shuijiao");
            bunk.Free = Clerk == "";
            blanket.Active = !bunk.Free && !away.Active;
            blanket.Tone = Cell.ToneOf(who?.ClerkConfig?.Quality ?? Quality.N);
            name.Text = Clerk == "" ? "空床" : who?.Name ?? "";
            name.Colour = Clerk == "" ? Pal.Muted : Pal.Ink;
        }

        sealed class Bunk : Part
        {
            public bool Free { get; set => Show(ref field, value); }

            protected override void Paint(SKCanvas c)
            {
                Ink.Fill(c, Rect, 20, Free ? Pal.Sand.Base : Pal.Sand.Dark);
                Ink.Fill(c, Rect.Grown(-10), 14, Free ? Pal.Sand.Light : Pal.Honey.Light);
                if (Free) Ink.Fill(c, new(26, 62, Width - 26, 106), 22, Pal.Sand.Base);
            }
        }

        sealed class Blanket : Part
        {
            public Tone Tone { get; set => Show(ref field, value); } = Pal.Coral;

            protected override void Paint(SKCanvas c)
            {
                Ink.Fill(c, Rect, 14, Tone.Base);
                Ink.Fill(c, new(0, 0, Width, 18), 9, Tone.Light);
            }
        }
    }
}
