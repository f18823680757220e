using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A team that is about to leave.</summary>
/// <param name="Go">Sends it off.</param>
public sealed record Departure(CfgExploreArea Area, string Car, List<string> Clerks, List<string> Items, Action Go);

/// <summary>Everybody is on board: a last look at who goes, how awake they are, what they take along and what the way costs.</summary>
public sealed class UITeamDepartureConfirm : Panel<UITeamDepartureConfirm, Departure>
{
    const int MostClerks = 5, MostItems = 12, Cells = 6;

    readonly FigureView _car = new FigureView().Sized(200, 160);
    readonly Strong _name = new();
    readonly Note _propNum = new(), _lowFlag = new("有毛球还没睡醒") { Colour = Pal.Brick.Dark };
    readonly Rider[] _clerks = [.. Enumerable.Range(0, MostClerks).Select(_ => new Rider())];
    readonly UIProp[] _props = [.. Enumerable.Range(0, MostItems).Select(_ => new UIProp())];
    readonly Price _cost = new() { Due = true };

    protected override Element View()
    {
        var (seats, boot) = (new Row(16), new Row(12, wrap: true).Sized(828, 0));
        foreach (var rider in _clerks) seats.Add(rider);
        foreach (var prop in _props) boot.Add(prop.Sized(124, 124));
        return new Dialog("准备出发", new Button("再看看", Close), new Button("出发", OnConfirmClick, Kind.Main, "signs/car") { Costs = true })
        {
            new Row(24) { _car, new Column(10) { _name, _propNum, _lowFlag }, new Space(), new Note("路费"), _cost },
            seats.Centred(),
            boot,
        };
    }

    public override void Refresh()
    {
        var (area, id, clerks, items, _) = What;
        if (GameManager.selfGame._exploreData.GetCarData(id) is not { } car) { Gone(); return; }
        var (currency, amount) = area.outCurMap.FirstOrDefault(new KeyValuePair<string, int>(Coins.Bananas, 0));
        (_cost.Currency, _cost.Amount) = (currency, amount);
        var tables = ConfigManager.Instance;
        var team = clerks.Select(GameManager.selfGame.Apartment.ClerkGet).OfType<AgentClerkData>().ToList();
        CarFigure.Show(_car, car);
        (_name.Text, _propNum.Text) = ($"去{area.Name}", $"行李 {items.Count}/{tables.RoomOf(car)}");
        for (int i = 0; i < MostClerks; i++)
        {
            _clerks[i].Active = i < team.Count;
            if (i < team.Count) _clerks[i].Show(team[i]);
        }
        // What is still free in the boot is seen, too.
        for (int i = 0; i < MostItems; i++)
        {
            _props[i].Active = i < Math.Min(tables.RoomOf(car), Math.Max(Cells, items.Count));
            _props[i].Show(new PropData(items.ElementAtOrDefault(i) ?? "", 0));
        }
        _lowFlag.Active = team.Exists(c => c._sp < c._spMax / 2);
    }

    void OnConfirmClick()
    {
        var trip = What;
        if (!GameManager.selfGame.MoneyCheck(trip.Area.outCurMap)) { UIManager.ShowHint("香蕉不足", 3); return; }
        if (trip.Clerks.Count > 1 || ConfigManager.Instance.GetCfgCarrier(trip.Car)!.cap == 1) Leave();
        else Ui.MessageBox.Ask(trip.Area.Name, "探险载具还有空座呦，确认直接发车吗？", "发车", Leave);

        void Leave()
        {
            Hide();
            trip.Go();
        }
    }

    /// <summary>Who goes, and how much stamina is left.</summary>
    sealed class Rider : Element
    {
        readonly UIAgentInfo figure = new UIAgentInfo().Box(0, 0, 150, 150);
        readonly Label name = new Label("", Ink.Note, true) { Align = Place.Centre, Cuts = true }.Box(0, 150, 150, 38);
        readonly Bar stamina = new Bar().Box(15, 192, 120, 14);

        public Rider()
        {
            this.Sized(150, 210);
            foreach (var part in new Element[] { figure, name, stamina }) Add(part);
        }

        public void Show(AgentClerkData clerk)
        {
            figure.Show(AgentType.Clerk, clerk.gID);
            double rested = clerk._sp / (double)Math.Max(1, clerk._spMax);
            (name.Text, stamina.Value, stamina.Tone) = (clerk.Name, rested, ClerkKinds.ToneOf(rested));
        }
    }
}
