using Lamplight.Rules;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UIGodZhanling
{
    const float Head = 430;
    /// <summary>Its pieces are the great prizes on the way.</summary>
    internal const string Suit = "ST2020";

    readonly Ui.Level _level = new();
    readonly Countdown _left = new();
    readonly Note _ahead = new();
    Tabs _tabs = null!;
    SeasonTracks _tracks = null!;
    ListView<SeasonStep> _steps = null!;
    ListView<SeasonTask> _tasks = null!;
    readonly SeasonShelf _exchange = new("S701", "season", Coins.Clovers), _store = new("S901", "season", Coins.Clovers, Coins.FairTickets) { Clears = true, Floats = true };
    readonly Chips _rounds = new(["全部", .. SeasonTask.Rounds.Values]);
    Row _foot = null!;
    Button _all = null!, _card = null!;

    protected override Element View()
    {
        var page = new Page("");
        page.Add(new Picture("pictures/season-pass-head").Box(0, 0.01f, 1080, 480));
        page.Add(Round.ToLeave(Close));
        page.Add(new Plaque("神灯宝藏").At(140, 34));
        page.Add(_left.At(140, 130));
        page.Add(new Button(Rules.ConfigManager.Instance.GetCfgTheme(Suit)!.Name, () => UIRoomPreview.Show(Suit), icon: "signs/rooms").Sized(0, 68).At(28, 340));
        _rounds.OnSelect = _ => Refresh();
        // The next season is told a moment later.
        _left.Over = () => Call(Refresh, 2);
        page.Add(new Sheet(Head)
        {
            new Row(24) { _level, new Button("买等级", OnBuyClick, icon: "icons/M2") },
            (_tabs = new Tabs("奖励", "任务", "兑换", "灯铺") { OnSelect = OnTabClick }),
            _ahead.Centred(),
            (_tracks = new SeasonTracks()),
            (_steps = new ListView<SeasonStep> { OnFill = OnFillStep, Gap = 0 }),
            _rounds,
            (_tasks = new ListView<SeasonTask> { OnFill = (row, i) => row.Show(_shown[i]) }),
            new Foot("season"),
            _exchange,
            _store,
            (_foot = new Row(24, equal: true)
            {
                (_card = new Button("进阶奖励", () => UIGodZhanlingBuyPlus.Show(), icon: "signs/key")).Sized(0, 112),
                (_all = new Button("全部领取", OnAllClick, Kind.Main, "signs/gift-box")).Sized(0, 112),
            }),
        });
        return page;
    }
}
