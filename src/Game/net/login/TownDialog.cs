using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The way to a friend's server, and home again. The last ones are one touch away.</summary>
public sealed class TownDialog : Dialog
{
    const int MostShown = 4;

    readonly Field _address = new("朋友告诉你的地址") { IsCode = true };

    public static void Show()
    {
        var dialog = new TownDialog();
        App.Current.Canvas(CanvasLayer.Top).Add(dialog);
        dialog._address.Input.Focus();
    }

    TownDialog() : this(new Button("不去了"), new Button("出发", kind: Kind.Main)) { }

    TownDialog(Button stay, Button go) : base("去朋友的镇上", stay, go)
    {
        (stay.Tapped, go.Tapped, _address.OnEnter) = (Close, OnGoClick, go.Press);
        bool away = GameManager.Instance.Elsewhere;
        Add(new Paragraph("朋友的镇上有另一栋公寓等你开张，家里这栋留在家里。"));
        if (GameManager.Instance.Doors is { Length: > 0 } doors) Add(new Paragraph($"你的门开着，朋友写这个地址就能来：{doors}\n你出门时门会关上，在你家镇上玩的朋友要等你回来。"));
        Add(_address);
        if (away) Add(new ListRow(new Picture("signs/go-home"), "回家", "自己的镇上", () => Go("")));
        // Several may have stood at one address; the last one does now.
        foreach (var server in KnownServer.Read().Where(s => s.Address != "" && !(away && s.Address == GameManager.network.HomeUrl)).DistinctBy(s => s.Address).Take(MostShown))
            Add(new ListRow(new Picture("signs/address-book"), KnownServer.Plain(server.Address), server.Houses is [var house, ..] ? house.Title : "", () => Go(server.Address)));
        Add(new Space(8));
    }

    void OnGoClick()
    {
        if (KnownServer.AddressOf(_address.Text) is { } address) Go(address);
        else Toast.Show("地址像这样：192.168.1.5:9100");
    }

    void Go(string address)
    {
        Close();
        GameManager.Instance.Travel!(address);
    }
}
