using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>The house at dusk. A touch anywhere opens its door.</summary>
public sealed partial class UIStart : UIBaseFullRect
{
    protected override void OnActivated()
    {
        base.OnActivated();
        App.Current.Sounds.Music("bgm-title");
        _invitation.Alpha = 1;
        _invitation.FadeTo(0.6f, 1, Ease.InOutSine).Loop(-1, LoopKind.BackAndForth);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        _invitation.KillTweens();
    }

    static void OnTapClick() => GameManager.network.SocketConnect();
    static void OnSettingClick() => UIManager.Show(UIType.Setting, CanvasLayer.Top);
}
