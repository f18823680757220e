using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>Two spots without a look, side by side. Touched in turn ten times they bring out the developer's tools. Without the setting they are not there.</summary>
public sealed class CheatTaps : Element
{
    const int Needed = 10;

    int _count, _last;

    public CheatTaps()
    {
        Active = GameManager.Instance.developerBuild;
        Add(new Pressable { Name = "cheat-left", Tapped = () => OnCheatClick(-1), AnchorMax = new(0.5f, 1) });
        Add(new Pressable { Name = "cheat-right", Tapped = () => OnCheatClick(1), AnchorMin = new(0.5f, 0), AnchorMax = new(1, 1) });
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        (_count, _last) = (0, 0);
    }

    void OnCheatClick(int side)
    {
        (_count, _last) = side == _last ? (0, 0) : (_count + 1, side);
        if (_count < Needed) return;
        (_count, _last) = (0, 0);
        GameManager._cheatMode = true;
        UIManager.ShowHint("已开启作弊模式", 3);
        UIManager.ShowHint("金手指已开启，从毛线球进入", 3);
    }
}
