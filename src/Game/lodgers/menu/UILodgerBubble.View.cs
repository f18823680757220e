using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

partial class UILodgerBubble
{
    Element _bubble = null!;
    Choice _btnGift = null!, _btnMat = null!, _btnTalk = null!, _btnInfo = null!;
    UILodgerStatusState _status = null!;

    /// <summary>From left to right, round the head.</summary>
    Choice[] Choices => [_btnGift, _btnMat, _btnTalk, _btnInfo];

    protected override Element View() => new Element
    {
        (_bubble = new Element
        {
            (_btnGift = new Choice("wardrobe", "衣服", OnGiftClick)),
            (_btnMat = new Choice("gift-box", "送礼", OnMaterialClick)),
            (_btnTalk = new Choice("hint-chat", "聊天", OnTalkClick)),
            (_btnInfo = new Choice("storybook", "档案", OnInfoClick)),
        }),
        (_status = new UILodgerStatusState { Body = Body.Floating, Tapped = OnStateClick }),
    }.Fill();

    /// <summary>Where the buttons stand round the point over his head, by their number.</summary>
    static Vector2[] PlacesFor(int number) => number switch
    {
        4 => [new(-214, 66), new(-82, -64), new(82, -64), new(214, 66)],
        3 => [new(-164, 10), new(0, -84), new(164, 10)],
        2 => [new(-86, -70), new(86, -70)],
        _ => [new(0, -84)],
    };

    /// <summary>A round button with its word inside.</summary>
    sealed class Choice : Control
    {
        readonly Picture picture = new();
        string word = "";

        public Choice(string sign, string word, Action tapped) : base(shrinks: true)
        {
            Tapped = tapped;
            Pivot = Place.Centre;
            Stage.Add(picture.Box(36, 18, 68, 68));
            Offer(sign, word);
        }

        public void Offer(string sign, string word)
        {
            picture.Source = "signs/" + sign;
            Show(ref this.word, word);
        }

        public override string Says => word;
        protected override Vector2 Natural => new(140, 144);
        protected override float Corner => 70;
        protected override float Reach => Ink.Reach(8);

        protected override void Paint(SKCanvas c)
        {
            Ink.Shadow(c, Rect, 70, 8);
            Ink.Plate(c, Rect, 70, Pal.Cream, Sunk);
            Ink.Text(c, word, 70, 104, Ink.Note, Pal.Ink, true, SKTextAlign.Center);
        }
    }
}
