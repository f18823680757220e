using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Somebody or something large that an offer is about: a clerk, a lodger or a car, in its own light, and words beside it.</summary>
public sealed class OfferStage : Element
{
    const float Wide = 828, High = 400, Words = 330;

    readonly Ground _ground = new Ground().Fill();
    readonly UIAgentInfo _who = new UIAgentInfo().Box(60, 30, 380, 340);
    readonly FigureView _car = new FigureView().Box(20, 56, 440, 310);
    readonly Tag _grade = new("", Pal.Honey);
    readonly Strong _name = new();
    readonly Paragraph _words = new();

    public OfferStage()
    {
        this.Sized(Wide, High);
        foreach (var part in new Element[] { _ground, _who, _car }) Add(part);
        Add(new Card(Pal.Cream, padding: 26) { new Column(14) { new Row(12) { _name, _grade }, _words } }.Box(Wide - Words - 28, 84, Words, 0));
    }

    /// <summary>What the button says that takes him.</summary>
    public string Word { get; private set; } = "";

    /// <summary>Why somebody or a car can't be had any more: they have come by another way since they were offered.</summary>
    public static string? WhyNot(CfgShopGoods goods)
    {
        var (game, reward) = (GameManager.selfGame, goods.Rewards);
        return game.Apartment._clerks.Values.Any(c => c.template == reward.clerk) ? "已经在这里上班了"
            : game.Apartment.LodgerExist(reward.lodger) ? "已经认识了"
            : reward.items is [{ itemType: var car }] && game._exploreData.IsCarUnlocked(car) ? "已经停在营地里了" : null;
    }

    /// <returns>False for goods that are neither somebody nor a car.</returns>
    public bool Show(CfgShopGoods goods)
    {
        var reward = goods.Rewards;
        if (reward.clerk != "")
        {
            ShowClerk(reward.clerk, goods.Words);
            Word = "录用";
        }
        else if (reward.lodger != "")
        {
            ShowLodger(reward.lodger, goods.Words);
            Word = "请来住";
        }
        else if (reward.items is [{ itemType: var car }] && ConfigManager.Instance.GetCfgCarrier(car) != null)
        {
            ShowCar(car, goods.Words);
            Word = "开回家";
        }
        else return false;
        return true;
    }

    void ShowClerk(string clerk, string words)
    {
        var row = ConfigManager.Instance.GetCfgClerk(clerk)!;
        Show(Cell.ToneOf(row.Quality), row.Name, $"{row.Quality}", words);
        _who.Show(AgentType.Clerk, clerk);
        _who.PlaySkel("zhengchang/zhanzi");
    }

    void ShowLodger(string lodger, string words)
    {
        var row = ConfigManager.Instance.GetCfgLodger(lodger)!;
        Show(LodgerPicture.ToneOf(row), row.Name, "", words);
        _who.Show(Portrait.Of(row, "jichu/zhaohu"));
    }

    void ShowCar(string car, string words)
    {
        var row = ConfigManager.Instance.GetCfgCarrier(car)!;
        Show(Pal.Sky, row.Name, "", words);
        _who.Show(null);
        _car.Active = true;
        _car.Show(row.skelRes);
        _car.Player?.Play(0, "xingshi");
    }

    void Show(Tone tone, string name, string grade, string words)
    {
        (_ground.Tone, _name.Text, _grade.Text, _words.Text) = (tone, name, grade, words);
        (_grade.Active, _grade.Tone, _car.Active) = (grade != "", tone, false);
    }

    /// <summary>A floor, and rays behind whoever stands there.</summary>
    sealed class Ground : Part
    {
        public Tone Tone { get; set => Show(ref field, value); } = Pal.Honey;

        protected override void Paint(SKCanvas c)
        {
            using var shape = new SKRoundRect(Rect, 28);
            c.ClipRoundRect(shape, SKClipOperation.Intersect, true);
            Ink.Fill(c, Rect, 0, Pal.Mix(Tone.Light, Tone.Base, 0.25f));
            for (int i = 0; i < 12; i++)
            {
                float a = (i + 0.5f) * MathF.PI / 6, b = a + MathF.PI / 12;
                Ink.Shape(c, $"M250 200L{250 + 900 * MathF.Cos(a)} {200 + 900 * MathF.Sin(a)}L{250 + 900 * MathF.Cos(b)} {200 + 900 * MathF.Sin(b)}Z", Pal.Cream.Light.WithAlpha(70));
            }
            Ink.Disc(c, 250, 200, 156, Pal.Cream.Light.WithAlpha(190));
            Ink.Fill(c, new(0, Height * 0.82f, Width, Height), 0, Tone.Base.WithAlpha(150));
            LodgerPicture.Shade(c, 250, Height * 0.9f, 110);
        }
    }
}
