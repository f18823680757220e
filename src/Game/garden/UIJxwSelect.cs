using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Which of the beans goes out for seeds.</summary>
public sealed class UIJxwSelect : Panel<UIJxwSelect>
{
    readonly List<CfgJxw> _data = ConfigManager.Instance._cfgJxws;
    readonly List<Plate> _items = [];
    readonly List<Picture> _locks = [];
    readonly FigureView _skel = new();
    readonly Strong _name = new();
    Button _btn = null!;
    CfgJxw _curJxw = ConfigManager.Instance._cfgJxws[0];

    protected override Element View()
    {
        var all = new Row(24, equal: true);
        foreach (var row in _data)
        {
            var figure = Standing(new FigureView(), row);
            var padlock = new Picture("signs/lock").Sized(48, 48).Pin(Place.BottomRight, -14, -14);
            var item = new Plate(() => OnItemClick(row)) { figure.Fill(20, 14, 20, 64), new Label(row.Name, Ink.Body, true).Pin(Place.Bottom, 0, -16), padlock };
            _items.Add(item);
            _locks.Add(padlock);
            all.Add(item.Sized(0, 260));
        }
        return new Dialog("找种子的豆子", new Button("看看去哪儿找", OnAreaClick), _btn = new Button("", OnOkClick, Kind.Main))
        {
            new Card { new Space(), new Column(8) { _skel.Sized(300, 300), _name.Centred() }, new Space() },
            all,
        };
    }

    static FigureView Standing(FigureView view, CfgJxw row)
    {
        view.Show(row.skel["figures/".Length..], "default");
        view.Player?.Play(0, row.stand);
        return view;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnJxwRefresh, Refresh);
    }

    protected override void Begin() => _curJxw = _data[0];

    static bool IsOpen(CfgJxw row) => GameManager.game._switchData.IsTargetSwitchUnlocked(Opens.Helper, row.id);

    public override void Refresh()
    {
        Standing(_skel, _curJxw);
        _name.Text = _curJxw.Name;
        bool worn = _curJxw.id == GameManager.game._jxw.jid;
        (_btn.Text, _btn.Why) = (worn ? "使用中" : "使用", worn ? "已经是它在找种子了" : null);
        for (int i = 0; i < _data.Count; i++)
        {
            _items[i].Selected = _data[i] == _curJxw;
            _locks[i].Active = !IsOpen(_data[i]);
            _items[i].Why = _locks[i].Active ? $"{_data[i].Name}未解锁，去神灯宝藏的灯铺看看吧" : null;
        }
    }

    void OnItemClick(CfgJxw row)
    {
        _curJxw = row;
        Refresh();
    }

    void OnOkClick() => GameManager.network.JxwSkin(_curJxw.id);

    void OnAreaClick()
    {
        Close();
        UIJxwArea.Show();
    }
}
