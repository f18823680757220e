using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>An egg for the host, with a few words on a postcard.</summary>
public sealed class UIVisitGuestGift : Panel<UIVisitGuestGift>
{
    static readonly string[] words =
        ["大神太厉害了,带带我!", "公寓巨好看!", "谢谢你的宝箱!", "装修得不错嘛~", "妙啊!绝绝子!", "我来参观啦!", "有空也来我的公寓看看吧!"];

    readonly Picture _item = new Picture().Box(120, 24, 120, 120);
    readonly Note _eggNum = new() { Align = Place.Top };
    readonly Postcard _input = new();
    readonly ReadyWords[] _bubbles;
    string _gift = "";
    int _strIndex = -1;
    /// <summary>He has gone to get an egg for the empty nest.</summary>
    bool _buys;

    /// <summary>Why there is nothing more to give in this house today.</summary>
    internal static string? Given => GameManager.game is not { _uuid: not "", _visitGiftSendNum: < 1 and var left } ? null : left < 0 ? "TA的篮子满了，等TA开几个蛋再送吧" : "今天已经给TA送过礼啦，明天再来吧~";

    public UIVisitGuestGift() => _bubbles = [.. words.Select((text, i) => new ReadyWords($"signs/say-{i + 1}", text, () => OnBubbleClick(i)))];

    protected override Element View()
    {
        var nest = new Nest(OnPropClick) { new Picture("visit/nest"), _item, new Picture("visit/nest-front") }.Sized(360, 200).Centred();
        var window = new Dialog("送个蛋", new Button("再想想", Close), new Button("放下", OnSendClick, Kind.Main) { Costs = true })
        {
            nest,
            _eggNum.Centred(),
            _input,
        };
        for (int i = 0; i < _bubbles.Length; i += 2)
        {
            var row = new Row(16, equal: true) { _bubbles[i] };
            if (i + 1 < _bubbles.Length) row.Add(_bubbles[i + 1]);
            window.Add(row);
        }
        return window;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, Refresh);
    }

    protected override void Begin() => (_gift, _strIndex, _input.Text, _buys) = ("", -1, "", false);

    public override void Refresh()
    {
        if (_buys && Eggs.All is [var bought, ..]) (_gift, _buys) = (bought.itemType, false);
        if (_gift != "" && UIProp.Owned(_gift) < 1 && !UIManager.InTutorial) _gift = "";
        _item.Source = _gift == "" ? "" : "icons/" + _gift;
        _eggNum.Text = _gift == "" ? Eggs.Owned > 0 || UIManager.InTutorial ? "点一下鸟窝，挑个蛋" : "口袋里没有蛋了，点鸟窝去挑"
            : ConfigManager.Instance.GetCfgProp(_gift)!.Name + (UIProp.Owned(_gift) is > 0 and var left ? $"，还有{Numbers.Of(left)}个" : "");
        for (int i = 0; i < _bubbles.Length; i++) _bubbles[i].On = i == _strIndex;
    }

    /// <summary>Each touch brings the next kind; after the last one the nest is empty.</summary>
    void OnPropClick()
    {
        var owned = Eggs.All;
        if (owned.Count == 0)
        {
            _buys = true;
            UIManager.ShowHint("没有可以赠送的咕咕蛋了...", 3);
            UIStoreVisitEgg.Show();
            return;
        }
        _gift = owned.ElementAtOrDefault(owned.FindIndex(e => e.itemType == _gift) + 1)?.itemType ?? "";
        Refresh();
    }

    public void OnTutorialGiftClick()
    {
        _gift = "VG001";
        Refresh();
    }

    void OnBubbleClick(int index)
    {
        _strIndex = _strIndex == index ? -1 : index;
        if (_strIndex >= 0) _input.Text = words[index];
        Refresh();
    }

    void OnSendClick()
    {
        var host = GameManager.game;
        if (_gift == "") UIManager.ShowHint("不送咕咕蛋可不行~", 3);
        else if (host._uuid == "")
        {
            Close();
            UIManager.ShowHint($"<color=red>{SampleHouse.Keeper}</color>收下了你的话，把蛋塞回了你兜里", 3);
        }
        else if (Given is { } given) UIManager.ShowHint(given, 3);
        else GameManager.network.VisitGiftSend(host._uuid, _gift, _input.Text.Trim(), () =>
        {
            Close();
            GameRenderManager.Instance._characterController?.Pose(CharacterController.Gives, 1.8f);
            UIManager.ShowHint("赠送成功", 3);
        });
    }

    sealed class Nest : Control
    {
        public Nest(Action tapped) : base(shrinks: true) => (Tapped, Name) = (tapped, "nest");
        public new void Add(Node part) => Stage.Add(part);
        protected override Vector2 Natural => new(360, 200);
        protected override void Paint(SKCanvas c) { }
    }

    /// <summary>A sentence for whoever has none of his own.</summary>
    sealed class ReadyWords : Control
    {
        readonly Picture sign;
        readonly string text;

        public ReadyWords(string icon, string text, Action tapped)
        {
            (this.text, Tapped) = (text, tapped);
            Add(sign = new Picture(icon));
        }

        public bool On { get; set => Show(ref field, value); }
        public override string Says => text;
        protected override Vector2 Natural => new(400, 68);

        protected override void Paint(SKCanvas c)
        {
            var r = Lift(c, 24);
            Ink.Fill(c, r, 24, On ? Pal.Honey.Light : Pal.Mix(Pal.Cream.Light, Pal.Sand.Base, Sunk));
            Ink.Rim(c, r, 24, Pal.Ink, On ? 5 : 3);
            Ink.Fitted(c, text, 72, r.MidY, Ink.Note, r.Width - 84, Pal.Ink, On);
        }

        protected override void Follow() => sign.Box(14, Height / 2 - 24 - 4 * Risen, 48, 48);
    }
}
