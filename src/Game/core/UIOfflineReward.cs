using Lamplight.Rules;
using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Tells somebody who comes back what his house has earned without him. It lies where it fell, for him to pick up.</summary>
public sealed class UIOfflineReward : Panel<UIOfflineReward>
{
    const int Rolling = 6;

    readonly Number _num = new(size: Ink.Big);
    readonly Picture _coin = new Picture(Ink.Icon(Coins.Bananas)).Fill().Around(Place.Centre);
    readonly NightPorter _porter = new();

    protected override Element View() => new Dialog("欢迎回来", new Button("去看看", OnLookClick, Kind.Main))
    {
        _porter,
        new Paragraph("你不在的时候，公寓攒下了") { Align = Place.Top },
        new Row(16) { new Element { _coin }.Sized(112, 112), _num }.Centred(),
        new Paragraph("房租在楼上的存钱罐里，别的还留在原处。") { Align = Place.Top },
    };

    protected override void Begin()
    {
        AudioManager.PlayAudioEffect(AudioNameEnum.Voice_Offline);
        _num.Value = GameManager.selfGame._offlineBanana;
        float pushed = _porter.Wake(GameManager.selfGame._offlineBanana);
        for (int i = 0; i < Rolling; i++) Call(Roll, pushed + i * 0.14f);
        GameManager.selfGame._offlineBanana = 0;
    }

    public override void Close()
    {
        base.Close();
        GameManager.selfGame.ProceedPopup();
    }

    /// <summary>Over the edge of the desk, and not into the purse: they are still to be picked up.</summary>
    void Roll() => UIManager.ShowItemEffectCustom(Coins.Bananas, _porter.Basket, InView.MiddleOf(_coin), () => _coin.PunchScale(0.15f, 0.25f), burst: 0, side: 72);

    void OnLookClick()
    {
        Close();
        GameRenderManager.Instance.ShowStorey(0);
    }

    /// <summary>The porter has kept the lamp on, and fell asleep over his ledger.</summary>
    sealed class NightPorter : Element
    {
        const float Sleeps = 1.2f, Rubs = 0.8f, Pushes = 40;
        static readonly int[] heaps = [100, 300, 1000, 3000];

        readonly Picture morning = new("home/morning"), asleep = new("home/porter-asleep"), wakes = new("home/porter-wakes"), up = new("home/porter-up"), basket = new();

        public NightPorter()
        {
            Size = new(828, 280);
            Add(new Print("home/night") { morning, new Picture("home/desk"), asleep, wakes, up, basket }.Fill());
        }

        /// <summary>The top of the heap.</summary>
        public Vector2 Basket => InView.MiddleOf(basket) - new Vector2(0, 34);

        /// <returns>Seconds until he has pushed the basket over.</returns>
        public float Wake(int bananas)
        {
            basket.Source = $"home/basket-{1 + heaps.Count(least => bananas >= least)}";
            basket.Box(556, 22, 255, 229.5f);
            foreach (var layer in new[] { morning, asleep, wakes, up }) layer.KillTweens();
            basket.KillTweens();
            (morning.Alpha, asleep.Alpha, wakes.Alpha, up.Alpha) = (0, 1, 0, 0);
            if (!GameManager.game._time.IsNight) morning.FadeTo(1, Rubs).After(Sleeps);
            Change(asleep, wakes, Sleeps);
            Change(wakes, up, Sleeps + Rubs);
            basket.MoveBy(-Pushes, 0, 0.5f, Ease.OutQuad).After(Sleeps + Rubs + 0.2f);
            return Sleeps + Rubs + 0.5f;
        }

        static void Change(Picture from, Picture to, float when)
        {
            from.FadeTo(0, 0.15f).After(when);
            to.FadeTo(1, 0.1f).After(when);
        }
    }
}
