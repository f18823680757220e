using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The house is full of players; in so many seconds the door opens.</summary>
public sealed class UINetworkQueue : Panel<UINetworkQueue, int>
{
    const int Least = 10;

    readonly Label _timeTxt = new("", Ink.Strong, bold: true);
    Window _window = null!;
    int _timer;

    protected override Element View() => _window = new Window("排队中", 760, gap: 40)
    {
        new Spinner().Centred(),
        _timeTxt.Centred(),
        new Button("不等了", GameManager.login.TryLogout).Centred(),
    };

    protected override void OnCreated()
    {
        base.OnCreated();
        _window.Closes = false;
    }

    protected override void Begin()
    {
        _timer = Math.Max(Least, What);
        UINetworkWaiting.Dismiss();
        EverySecond(RefreshTimer, first: 0);
    }

    void RefreshTimer() => _timeTxt.Text = _timer < 1 ? "毛球正在打开大门..." : $"预计等待时间:{_timer--}秒";
}
