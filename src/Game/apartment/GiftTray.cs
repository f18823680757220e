using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Gifts along the lower edge of the main screen, eight to a page. One is carried over the house to whoever is to get it; the tray makes room meanwhile.
/// <code>new GiftTray { OnOver = Light, OnDrop = Give }</code>
/// </summary>
public sealed class GiftTray : Element
{
    const int PerPage = 8;
    const float Side = 108, Gap = 10, High = 268, Away = 400;

    readonly Paper _paper = new Paper().Fill();
    readonly UIProp[] _cells = new UIProp[PerPage];
    readonly Dots _dots;
    readonly Round _left, _right;
    readonly Note _hint = new("拿起来，放到谁身上就送给谁");
    readonly Empty _empty = new("没有能送的东西", "礼物店和探险都会带回来一些");
    List<PropData> _gifts = [];
    float _top;

    public GiftTray()
    {
        this.Pin(Place.Bottom, 0, -24).Sized(1032, High);
        Add(_paper);
        Add(new Strong("送点什么").At(36, 22));
        Add(_hint.At(196, 27));
        Add(Exit = new Round(Sign.Close, () => OnClose?.Invoke(), Pal.Coral) { Name = "close", Sound = "back" }.Pin(Place.TopRight, 8, -20).Sized(76, 76));
        for (int i = 0; i < PerPage; i++)
        {
            var cell = _cells[i] = new UIProp().Box(48 + i * (Side + Gap), 84, Side, Side);
            cell.Tapped = cell.ShowPropDetail;
            cell.Add(new Carry { OnLift = () => { OnLift?.Invoke(cell.Id); Slide(true); }, OnOver = at => OnOver?.Invoke(at), OnDrop = at => OnDrop?.Invoke(at) ?? false, OnEnd = () => { OnEnd?.Invoke(); Slide(false); } });
            Add(cell);
        }
        Add(new Row(28)
        {
            (_left = new Round(Sign.Back, () => Leaf(-1)) { Name = "previous", Sound = "page", Bare = true }).Sized(44, 44),
            (_dots = new Dots { OnSelect = page => Leaf(page - _dots!.On) }),
            (_right = new Round(Sign.Next, () => Leaf(1)) { Name = "next", Sound = "page", Bare = true }).Sized(44, 44),
        }.Pin(Place.Bottom, 0, -16));
        Add(_empty.Fill(24, 70, 24, 12));
    }

    public Action? OnClose;
    public Round Exit { get; }
    public Action<string>? OnLift;
    public Action? OnEnd;
    /// <summary>Told where the gift is now, so that whoever is below can show that he would take it.</summary>
    public Action<Vector2>? OnOver;
    /// <summary>False lets it fly back.</summary>
    public Func<Vector2, bool>? OnDrop;

    public void Show(List<PropData> gifts)
    {
        _gifts = gifts;
        Leaf(0);
    }

    void Leaf(int by)
    {
        int pages = Math.Max(1, (_gifts.Count + PerPage - 1) / PerPage);
        (_dots.Count, _dots.On) = (pages, Math.Clamp(_dots.On + by, 0, pages - 1));
        for (int i = 0; i < PerPage; i++)
        {
            int gift = _dots.On * PerPage + i;
            if (_cells[i].Active = gift < _gifts.Count) _cells[i].Show(_gifts[gift]);
        }
        _dots.Active = _left.Active = _right.Active = pages > 1;
        (_left.Enabled, _right.Enabled) = (_dots.On > 0, _dots.On < pages - 1);
        (_empty.Active, _hint.Active) = (_gifts.Count == 0, _gifts.Count > 0);
    }

    /// <summary>Down out of the way, and up again.</summary>
    void Slide(bool away)
    {
        if (_top == 0) _top = Position.Y;
        this.KillTweens();
        this.MoveToY(_top + (away ? Away : 0), Motion.Less ? 0 : away ? 0.3f : 0.25f, Ease.OutCubic);
    }
}
