using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Lets a clerk go, and shows first what he leaves behind.</summary>
public sealed class UIClerkFire : Panel<UIClerkFire, string>
{
    const int Most = 5;

    readonly ClerkCard _clerk = new();
    readonly UIProp[] _items = [.. Enumerable.Range(0, Most).Select(_ => new UIProp())];
    readonly Row _left = new(20);

    protected override Element View()
    {
        foreach (var item in _items) _left.Add(item.Sized(140, 140));
        return new Dialog("确定要解雇吗?", new Button("再想想", Close), new Button("解雇", OnFireClick, Kind.Danger) { Costs = true })
        {
            _clerk.Centred(), new Heading("它会留下"), _left.Centred(), new Space(8),
        };
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnClerkLost, EnumEvent.OnClerkSpStatusChange);
    }

    public override void Refresh()
    {
        if (GameManager.game.Apartment.ClerkGet(What) is not { } clerk) { Gone(); return; }
        _clerk.Show(clerk);
        var left = ConfigManager.Instance.GetClerkReturn(clerk.template, clerk._level, clerk._starLv).ToList();
        for (int i = 0; i < _items.Length; i++)
            if (_items[i].Active = i < left.Count) _items[i].Show(new PropData(left[i].Key, left[i].Value));
    }

    void OnFireClick() => GameManager.network.ClerkFree(What, Close);
}
