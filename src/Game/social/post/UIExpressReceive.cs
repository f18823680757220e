using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The cabinet with parcels that nobody took. Those of friends lie open; for a stray its fee is paid, then the door opens.</summary>
public sealed class UIExpressReceive : Panel<UIExpressReceive>
{
    const int Columns = 4;

    readonly UIExpressReceiveItem[] _items = new UIExpressReceiveItem[StaticData.ExpressPlaces];
    readonly Strong _user = new();
    readonly Note _note = new();
    readonly Price _price = new(Coins.Bananas, StaticData.ExpressFee) { Due = true };
    Element _normalPanel = null!;
    Card _confirmPanel = null!;
    Empty _emptyPanel = null!;
    Button _drop = null!, _open = null!, _all = null!;
    int _index;

    static ExpressData Data => GameManager.selfGame._expressData;

    protected override Element View()
    {
        _normalPanel = new Element { new Picture("post/cabinet").Box(0, 0, 924, 880), new Strong("没人取的，先住在这里") { Align = Place.Centre }.Box(160, 44, 604, 68) }.Sized(924, 880);
        for (int i = 0; i < _items.Length; i++)
        {
            int place = i;
            bool wide = i == _items.Length - 1;
            _normalPanel.Add((_items[i] = new UIExpressReceiveItem(wide) { Tapped = () => OnGuimenClick(place) })
                .Box(60 + (wide ? 0 : i % Columns * 206), wide ? 686 : 166 + i / Columns * 172, wide ? 804 : 186, 152));
        }
        return new Window("快递柜")
        {
            _normalPanel,
            (_confirmPanel = new Card
            {
                new Column(6) { _user, _note, _price },
                new Space(),
                (_drop = new Button("不要了", OnDropClick)),
                (_open = new Button("", OnConfirmClick) { Costs = true }),
            }),
            (_emptyPanel = new Empty("柜子是空的", "没人来取的包裹，会先放在这里", "post/empty")).Sized(0, 620),
            new Foot("letters"),
            (_all = new Button("全部取出", OnConfirmAllClick, Kind.Main).Sized(460, 112).Centred()),
        };
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnRedChange, Refresh);
    }

    protected override void Begin() => _index = 0;

    public override void Refresh()
    {
        bool any = Data.ExsitsPackage;
        (_normalPanel.Active, _confirmPanel.Active, _all.Active, _emptyPanel.Active) = (any, any, any, !any);
        if (!any) return;
        while (Data.GetPackage(_index) == null) _index = (_index + 1) % _items.Length;
        for (int i = 0; i < _items.Length; i++) _items[i].Show(Data.GetPackage(i), i == _index);
        var package = Data.GetPackage(_index)!;
        _user.Text = package.payed ? $"{package.user}的包裹" : $"寄给「{package.user}」";
        _note.Text = package.payed ? "运费付过了，拿走就好" : "没找到收件人，付快递费就归你";
        _price.Active = _drop.Active = !package.payed;
        _open.Text = package.payed ? "取出" : "开门";
    }

    void OnGuimenClick(int place)
    {
        if (Data.GetPackage(place) is not { } package) { UIManager.ShowHint("这一格是空的"); return; }
        _index = place;
        Refresh();
        if (package.payed) GameManager.network.ExpressTake(place);
    }

    void OnConfirmClick()
    {
        if (Data.GetPackage(_index)?.payed == true) GameManager.network.ExpressTake(_index);
        else if (CanPay) GameManager.network.ExpressPay(_index);
    }

    static bool CanPay
    {
        get
        {
            if (GameManager.selfGame.Money >= StaticData.ExpressFee) return true;
            UIManager.ShowHint("没有足够的香蕉付快递费啦~", 3);
            return false;
        }
    }

    void OnDropClick()
    {
        int place = _index;
        MessageBox.Ask("不要这个包裹了？", "快递员会把它送去下一个镇子碰碰运气。", "不要了", () => GameManager.network.ExpressDrop(place), Kind.Danger);
    }

    /// <summary>As many as can be paid for; what that takes is said before.</summary>
    void OnConfirmAllClick()
    {
        int strays = Payable;
        int fee = strays * StaticData.ExpressFee;
        // While he thinks about it he may get more: then it costs something else.
        if (strays > 0) MessageBox.Ask("", $"其中 {strays} 个要付快递费，一共{fee}香蕉，一起取出来？", "取出", () => { if (Payable == strays) GameManager.network.ExpressTakeAll(); else OnConfirmAllClick(); }, cost: new(Coins.Bananas, fee));
        else if (Data.WaitsForPlayer || CanPay) GameManager.network.ExpressTakeAll();
    }

    static int Payable => Math.Min(Data.Strays, GameManager.selfGame.Money / StaticData.ExpressFee);
}

/// <summary>A place of the cabinet, behind its door.</summary>
sealed class UIExpressReceiveItem : Control
{
    const float Up = 130, Opens = 0.5f;

    readonly Picture _package = new Picture("signs/parcel").Pin(Place.Bottom, 0, -4).Sized(116, 116);
    readonly Picture _door;
    bool chosen, open;

    public UIExpressReceiveItem(bool wide)
    {
        var inside = new Element { Clips = true }.Fill();
        inside.Add(_package);
        inside.Add(_door = new Picture(wide ? "post/cabinet-door-wide" : "post/cabinet-door").Fill());
        Stage.Add(inside);
    }

    protected override float Corner => 16;
    protected override float Reach => 10;
    protected override Vector2 BadgeAt => new(-12, 12);

    public void Show(ExpressPackage? package, bool chosen)
    {
        bool opens = package?.payed == true;
        _package.Active = package != null;
        Dot = package != null && !opens;
        if (opens != open)
        {
            _door.KillTweens();
            _door.MoveToY(opens ? -Up : 0, opens && !Motion.Less ? Opens : 0);
            open = opens;
        }
        Show(ref this.chosen, chosen);
    }

    protected override void Paint(SKCanvas c)
    {
        if (!chosen) return;
        Ink.Rim(c, Rect.Grown(6), Corner + 6, Pal.Ink, 2.5f);
        Ink.Rim(c, Rect.Grown(3), Corner + 3, Pal.Honey.Base, 5);
    }
}
