using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The tram at the station: the player chooses at whose house he gets off, or lets himself be surprised.</summary>
public sealed partial class UIVisitStart : Panel<UIVisitStart>
{
    const int Columns = 3, Least = 6;
    /// <summary>Sometimes the tram stops at a house in which nobody lives.</summary>
    const double Sample = 0.05;

    /// <summary>Friends who are shown; the first seat is for whoever comes.</summary>
    List<InfoFriend> _data = [];
    /// <summary>Number of the chosen friend; empty for anybody.</summary>
    string _select = "";

    static GameData Own => GameManager.selfGame;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, RefreshEgg);
        this.Listen(EnumEvent.OnVisitGiftChange, () => _scroll.Refresh());
        this.Listen(InitData, EnumEvent.OnSocialFriendAdd, EnumEvent.OnSocialFriendDel);
        this.Listen<string>(EnumEvent.OnRandomIdRecive, OnRandomIdRecive);
    }

    protected override void Begin()
    {
        (_filter.Text, _select) = ("", "");
        GameManager.network.InfoGetFriendList(InitData);
    }

    public override void Refresh()
    {
        RefreshEgg();
        InitData();
    }

    /// <summary>Whoever looks for one friend means him, and not just anybody.</summary>
    void Search()
    {
        if (_filter.Text.Trim() != "" && Own._social.FriendsCalled(_filter.Text.Trim()) is [var only]) _select = only.fid;
        InitData();
    }

    void InitData()
    {
        var wanted = _filter.Text.Trim();
        _data = Own._social.FriendsCalled(wanted);
        // A friend who is no longer shown is not visited by mistake.
        if (!_data.Exists(f => f.fid == _select)) _select = "";
        _tram.Rows = (Math.Max(Least, _data.Count + 1) + Columns - 1) / Columns;
        _scroll.Reload(_tram.Rows * Columns);
    }

    void Fill(UIFriendSeat seat, int i)
    {
        if (i == 0) seat.ShowRandom(Own._visitRandNum > 0);
        else seat.Show(_data.ElementAtOrDefault(i - 1));
        seat.Selected = i == 0 ? _select == "" : seat.Who is { } who && who.fid == _select;
    }

    void OnItemClick(UIFriendSeat seat)
    {
        int i = _scroll.IndexOf(seat);
        if (i > _data.Count) return;
        _select = i == 0 ? "" : _data[i - 1].fid;
        _scroll.Refresh();
    }

    void OnGoClick()
    {
        if (_select != "") GameManager.network.VisitGetData(_select);
        else if (Own._visitRandNum < 1) UIManager.ShowHint("今日随机串门次数已用完", 3);
        else OnRandomClick();
    }

    static void OnRandomClick()
    {
        if (GameManager.random.NextDouble() < Sample) SampleHouse.Visit();
        else GameManager.network.InfoRand();
    }

    static void OnRandomIdRecive(string id)
    {
        if (id == "") SampleHouse.Visit();
        else GameManager.network.VisitGetData(id, isRand: true);
    }

    void RefreshEgg() => _eggs.Badge = Eggs.Owned > 0 ? Numbers.InBadge(Eggs.Owned) : null;
}

/// <summary>Eggs for others.</summary>
static class Eggs
{
    public static List<PropData> All => GameManager.selfGame._bag.GetTypeProps(PropType.Egg);
    public static int Owned => All.Sum(e => e.itemNum);
}

/// <summary>A house to look at in which nobody lives ("Json/tutorial/sample-house.json"), for lessons and for when nobody can be found.</summary>
public static class SampleHouse
{
    public const string Keeper = "样板间的阿灯";

    public static void Visit()
    {
        var house = Json.Read<VISIT_DATA_Data<ApartmentRoomData>>(File.ReadAllBytes(ContentFiles.Find("Json/tutorial/sample-house.json")));
        GameManager.Instance._visitNext = VISIT_DATA_Handler.Build(house);
        VisitJourney.Begin();
    }
}
