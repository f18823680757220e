using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>On board: whoever strokes the boat shakes things out of its fur. They rain down and are swept into the bag.</summary>
public sealed class UICatBoat : Panel<UICatBoat>, IRewardCatcher
{
    const float Water = 1310;
    /// <summary>Each is heard for itself: whoever greets after the step on board, what falls out after the stroke.</summary>
    const float Greets = 0.5f, Falls = 0.15f;
    const string Steps = "meishu/yinxiao/tongyong/ChangJingQieHuan";

    readonly List<Element> _frags = [];
    /// <summary>All that was shaken out since the player has come on board.</summary>
    readonly List<PropData> _found = [];
    readonly Element _rain = new Element { Touchable = false }.Fill();
    readonly FigureView _skel = new();
    readonly Bar _progress = new(0, Pal.Honey);
    readonly Label _left = new("", Ink.Note, true) { Colour = Pal.Ink, Rim = Pal.Cream.Light };
    readonly Speech _bubble = new("呼噜……", left: true);
    Picture _bag = null!;
    bool _there, _sails;
    /// <summary>Until all that was shaken out lies in the bag.</summary>
    const float Waits = 3.5f;

    static CatBoatData Boat => GameManager.selfGame.catBoat;

    /// <summary>At the pier: on board, to the ticket, or to the waiting time.</summary>
    public static void Board()
    {
        if (!Boat.IsAppear) { UICatBoatSpeedUp.Show(); return; }
        AudioManager.PlayCustomAudioEffect(Steps);
        Enter();
    }

    internal static void Enter()
    {
        if (Boat._payed) UICatBoat.Show();
        else
        {
            var (currency, price) = Boat.Row!.payCurMap.First();
            MessageBox.Ask("买票上船", $"要花费{price}香蕉买票上船吗？", "上船", () => GameManager.network.BoatEnter(() => UICatBoat.Show()), cost: new(currency, price));
        }
    }

    protected override Element View()
    {
        var page = new Page("", new Backdrop("areas/CatBoat")) { OnClose = OnCloseClick };
        page.Add(_skel.Box(1, 1, 1, 1));
        page.Add(new Pressable { Name = "boat", Tapped = OnElephantClick, Hasty = true }.Box(120, Water - 760, 840, 760));
        page.Add(_bubble.At(640, 560).Sized(320, 0));
        page.Add(new Plaque("猫船").Pin(Place.Top, 0, 34));
        page.Head.Add(new Purse(Coins.Bananas, small: true) { Own = true });
        // What it carries in its fur are clerks to be.
        page.Head.Add(new Round("signs/clerks", UIClerkCompose.ShowFluff) { Word = "合成" });
        page.Add(_progress.Box(340, 1700, 400, 30));
        page.Add(_left.Pin(Place.Bottom, 0, -130));
        page.Add(_rain);
        page.Add((_bag = new Picture("boat/bag")).Box(830, 1640, 220, 250));
        return page;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnBoatUpdate, Refresh);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (_found.Count == 0 || _there || UIManager.InTutorial) return;
        UIManager.ShowReward(_found.GroupBy(f => f.itemType, (type, same) => new PropData(type, same.Sum(f => f.itemNum))), title: "这趟摸到的");
        _found.Clear();
    }

    protected override void Begin()
    {
        _skel.Show($"boat-{Math.Max(1, Boat._level)}");
        float wide = 420 + 160 * Math.Max(1, Boat._level);
        _skel.Box((Engine.View.Width - wide) / 2, Water - wide, wide, wide);
        _skel.Player?.Play(0, "daiji");
        _bubble.Active = _there = _sails = false;
        _found.Clear();
        AudioManager.PlayAudioEffect(AudioNameEnum.Voice_Catboat, delayTime: Greets);
    }

    public override void Refresh()
    {
        int all = ConfigManager.Instance._cfgConstant.boatTouchCount[1];
        bool there = Boat is { IsAppear: true, _payed: true };
        // A lesson comes on board while the ticket is still being bought.
        bool waits = !there && Boat.IsAppear;
        _progress.Value = there ? 1 - Boat._collectTimes / (double)all : waits ? 0 : 1;
        if (_there && !there && !UIManager.InTutorial) Call(Sail, Waits);
        _there = there;
        _left.Text = there ? $"再摸 {Boat._collectTimes} 下，它就心满意足了" : waits ? "" : "摸够了，它要开船了";
    }

    void OnCloseClick()
    {
        AudioManager.PlayCustomAudioEffect(Steps);
        Close();
    }

    void Sail()
    {
        if (_skel.Player?.Play(0, "chu", loop: false) is not { } track) return;
        (_sails, track.Completed) = (true, Close);
        Quiet();
    }

    void Play(string animation)
    {
        _skel.Player?.Play(0, animation, loop: false);
        _skel.Player?.Queue(0, "daiji");
    }

    void OnElephantClick()
    {
        if (_sails) return;
        if (Boat is { IsAppear: true, _payed: true })
        {
            GameManager.network.BoatGetReward();
            AudioManager.PlayCustomAudioEffect("Audio/Ogg0308/CatboatClick");
            Play("fumo");
            return;
        }
        Play("shengqi");
        _bubble.Active = true;
        _bubble.Text = "摸够啦，\n我要去赶下一阵风。";
        // Who is touched again begins anew.
        App.Current.Clock.Cancel(this, Quiet);
        Call(Quiet, 2.4f);
    }

    void Quiet() => _bubble.Active = false;

    public bool Catches(RewardReason why) => why == RewardReason.BOAT;

    public void CatchReward(List<PropData> gifts, string about)
    {
        AudioManager.PlayCustomAudioEffect("Audio/Ogg0308/CatboatResult", delayTime: Falls);
        _found.AddRange(gifts);
        foreach (var gift in gifts)
            for (int i = 0; i < Math.Min(gift.itemNum, 6); i++) Drop(gift.itemType == ConfigManager.Instance.GetCurrencyProp(Coins.CanOpener) ? "boat/gift-flag" : Ink.Icon(gift.itemType), i * 0.05f);
        for (int i = 0; i < 4; i++) Confetti($"boat/confetti-{i + 1}");
    }

    static float Random(float from, float to) => from + (float)GameManager.random.NextDouble() * (to - from);

    /// <summary>Rises in its bubble at an end of the deck, drifts away from the face that is stroked, lies there for a moment, and goes into the bag.</summary>
    void Drop(string picture, float later)
    {
        bool left = _frags.Count % 2 == 0;
        var find = new Element { new Picture("boat/gift-bubble").Fill(), new Picture(picture).Fill(34, 34, 34, 34) }.Box(left ? 90 : 800, 1040, 180, 180);
        find.Scale = new(0.2f);
        _rain.Add(find);
        _frags.Add(find);
        find.ScaleTo(1, 0.5f, Ease.OutBack).After(later);
        find.MoveTo(new Vector2(left ? Random(10, 170) : Random(650, 880), Random(1350, 1500)), 0.8f, Ease.OutQuad).After(later).Then(() => Call(() => Sweep(find), 0.9f));
    }

    /// <summary>What still lies there goes into the bag at once.</summary>
    internal void AllFragCollect() { foreach (var find in _frags.ToArray()) Sweep(find); }

    void Sweep(Element find)
    {
        if (!_frags.Remove(find)) return;
        find.KillTweens();
        _bag.Source = "boat/bag-open";
        find.ScaleTo(0.3f, 0.35f);
        find.MoveTo(_bag.Position + new Vector2(20, 20), 0.35f, Ease.InQuad).Then(() =>
        {
            find.Destroy();
            if (_rain.Children.OfType<Element>().Count(c => c.Exists) <= 1) _bag.Source = "boat/bag";
        });
    }

    void Confetti(string picture)
    {
        var bit = new Picture(picture).Box(520, 760, 40, 40);
        _rain.Add(bit);
        bit.MoveBy(Random(-380, 380), Random(200, 700), 1.1f, Ease.OutQuad);
        bit.FadeTo(0, 0.4f).After(0.8f).Then(bit.Destroy);
    }
}
