using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Suits of furniture for a room, by their grades. What is missing can be fetched out of other rooms.</summary>
sealed class RoomSuitShelf : SuitShelf
{
    readonly List<RoomSuit> all = [.. RoomSuit.All];
    readonly int[] kept;
    readonly Chips _tabs;
    readonly Button _progressTxt, _btnCompleteWithOne;
    readonly Row _rent;
    readonly Price _bananaTxt = new() { Unit = "/次" };
    /// <summary>Pieces of other rooms that are to come along, with the room and the place there.</summary>
    List<(int Room, string Pos, string Piece)> fetched = [];

    public RoomSuitShelf() : base(above: 64)
    {
        kept = [.. all.Select(s => s.Theme.quality).Distinct().Order()];
        Sheet.Add((_tabs = new Chips(["全部", .. kept.Select(q => $"{(Quality)(q - 1)}")]) { OnSelect = _ => Reload() }).At(32, 26));
        Sheet.Add((_progressTxt = new Button("", () => UIFurnitureSuitDetail.Show(Chosen!.id))).Sized(0, 60).Pin(Place.TopRight, -32, 22));
        Sheet.Add((_rent = new Row(12) { new Note("房租"), _bananaTxt }).Pin(Place.TopRight, -268, 30));
        Buttons.Add((_btnCompleteWithOne = new Button("一键补齐", OnCompleteWithOneClick)).Sized(0, 100));
        // The honey button stays at the right.
        Buttons.Children[1].ToFront();
    }

    ApartmentRoomData Room => ((RoomSite)Site).Room;

    public override void Begin(Site site)
    {
        (_tabs.Selected, fetched) = (0, []);
        base.Begin(site);
    }

    protected override IEnumerable<CfgTheme> Suits =>
        all.Where(s => _tabs.Selected == 0 || s.Theme.quality == kept[_tabs.Selected - 1]).OrderByDescending(s => s.Sets).ThenByDescending(s => s.Got).Select(s => s.Theme);

    RoomSuit Of(CfgTheme suit) => all.Find(s => s.Theme == suit)!;

    /// <summary>What can stand here without robbing anybody: from the bag, from this room, and what the player wants to fetch.</summary>
    int Here(string piece) => GameManager.game._bag.GetPropAmount(piece) + Room.furs.Values.Count(id => id == piece) + fetched.Count(f => f.Piece == piece);

    protected override bool Has(string piece, int count) => Here(piece) >= count;

    protected override bool IsOf(CfgTheme suit, string piece) => Of(suit).Pieces.ContainsKey(piece);

    protected override (string Word, bool Enough, string? Obstacle) StateOf(CfgTheme theme)
    {
        var suit = Of(theme);
        string word = suit.IsComplete && suit.Pieces.Any(p => Here(p.Key) < p.Value) ? "在别的房间" : suit.Sets > 1 ? $"有 {suit.Sets} 套" : suit.IsComplete ? "齐了" : suit.Got > 0 ? $"已有 {suit.Got}/{suit.Pieces.Count}" : "还没有";
        return (word, suit.Got > 0, suit.Pieces.Any(p => Here(p.Key) > 0) ? null : "都在别的房间里，先一键补齐吧");
    }

    protected override void OnItemSelect(CfgTheme suit)
    {
        if (Of(suit).Got == 0) { UIManager.ShowHint(GameTexts.ToColoredString(Of(suit).Source)); return; }
        fetched = [];
        base.OnItemSelect(suit);
    }

    protected override void Refresh()
    {
        base.Refresh();
        _progressTxt.Active = _rent.Active = Chosen != null;
        _btnCompleteWithOne.Active = Chosen != null && FindElsewhere().Count > 0;
        if (Chosen == null) return;
        _progressTxt.Text = $"详情 {Of(Chosen).Got}/{Of(Chosen).Pieces.Count}";
        _bananaTxt.Amount = RentWith(Of(Chosen));
    }

    /// <summary>What the room would earn with as much of the suit as can stand here.</summary>
    int RentWith(RoomSuit suit) =>
        GameManager.game.Apartment.GetUnitRent(Room) - Room.furs.Values.Sum(RentOf)
        + suit.Pieces.Sum(p => Math.Min(p.Value, Here(p.Key)) * RentOf(p.Key)) + (Here(suit.Air) > 0 ? RentOf(suit.Air) : 0);

    static int RentOf(string piece) => ConfigManager.Instance.GetCfgPropRoomFURN(piece)?.rentAdd ?? 0;

    /// <summary>What the chosen suit lacks here and stands in other rooms.</summary>
    List<(int, string, string)> FindElsewhere()
    {
        var suit = Of(Chosen!);
        var missing = suit.Pieces.ToDictionary(p => p.Key, p => p.Value - Here(p.Key));
        if (suit.Air != "") missing[suit.Air] = 1 - Here(suit.Air);
        var found = new List<(int, string, string)>();
        foreach (var room in GameManager.game.Apartment._rooms.Where(r => r != Room))
            foreach (var (pos, piece) in room.furs)
                if (missing.GetValueOrDefault(piece) > 0)
                {
                    missing[piece]--;
                    found.Add((room.id, pos, piece));
                }
        return found;
    }

    /// <summary>Whose rooms would be robbed, of how much, and whether he sleeps on the floor afterwards.</summary>
    string Robbed()
    {
        const int Beds = 1;
        var lines = FindElsewhere().GroupBy(f => f.Item1).Select(room =>
        {
            var from = GameManager.game.Apartment.GetRoomData(room.Key)!;
            bool IsBed(string piece) => ConfigManager.Instance.GetCfgPropRoomFURN(piece)?.cat == Beds;
            int beds = room.Count(f => IsBed(f.Item3));
            string who = GameManager.game.Apartment.LodgerGet(from.Lodger)?.Name is { Length: > 0 } name ? $"{name}的房间" : "空房间";
            return $"{who}搬走 {room.Count()} 件" + (beds > 0 && from.Lodger > 0 && beds == from.furs.Values.Count(IsBed) ? "，床也在里面" : "");
        });
        return $"会从{string.Join("；\n从", lines)}。";
    }

    void OnCompleteWithOneClick() => MessageBox.Ask("", "其他住客房间内有可用当前套装部件，是否一键补齐？\n" + Robbed(), "补齐", () =>
    {
        if (Chosen == null) return;
        fetched.AddRange(FindElsewhere());
        ShowPreview();
        Refresh();
    });

    public override string Question => (Of(Chosen!).Pieces.All(p => Here(p.Key) >= p.Value) ? base.Question : "是否按照已获得家具布置？" + Cleared)
        + (Room.lv < 2 ? $"\n墙纸{(Of(Chosen!).Air == "" ? "" : "和氛围")}要等房间升级后才看得见。" : "");

    public override void PutUp(Action done)
    {
        foreach (var pos in Room.furs.Keys) App.Current.Settings.Delete(AreaRoom.LightKey(Room, pos));
        if (fetched.Count > 0) GameManager.network.RoomDelFurniture(fetched.GroupBy(f => f.Room).Select(room => new DelRoomPos { roomId = room.Key, pos = [.. room.Select(f => f.Pos)] }));
        base.PutUp(done);
    }

    public override Action Undo()
    {
        var (site, taken) = ((RoomSite)Site, fetched);
        var before = site.Room.furs.Select(f => new FacilityPos { itemType = f.Value, pos = f.Key }).ToList();
        return () => site.TakeBack(site.Room.furs.Keys, () =>
        {
            site.Restore(before);
            foreach (var room in taken.GroupBy(f => f.Room)) new RoomSite(room.Key).Restore(room.Select(f => new FacilityPos { itemType = f.Piece, pos = f.Pos }));
        });
    }
}
