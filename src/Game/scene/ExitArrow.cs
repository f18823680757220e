using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The way out of the place on the screen: from the hall into the town, from elsewhere back. The key for going back takes it too, but not out of the hall.</summary>
public sealed class ExitArrow : Element
{
    readonly Round arrow;

    public ExitArrow() => Add(arrow = new Round(Sign.Back, OnExitArrowClick) { Floats = true, Hasty = false });

    static EnumArea Here => GameRenderManager.Instance.CurrentAreaType;

    protected override void OnActivated()
    {
        this.Listen(EnumEvent.OnAreaChange, OnArrowChange);
        this.Listen(EnumEvent.OnExitArrowClick, OnExitArrowClick);
        App.Current.Back += GoBack;
        OnArrowChange();
    }

    protected override void OnDeactivated() => App.Current.Back -= GoBack;

    bool GoBack()
    {
        if (!arrow.Active || Here == EnumArea.Hall) return false;
        OnExitArrowClick();
        return true;
    }

    void OnArrowChange()
    {
        arrow.Active = Here is not (EnumArea.CatBoat or EnumArea.NONE);
        arrow.Word = Here switch { EnumArea.Hall => "出门", EnumArea.Roof => "下楼", EnumArea.WorldMap => "回家", _ when BackTo == EnumArea.Hall => "大厅", _ => "返回" };
    }

    static EnumArea BackTo => Enum.Parse<EnumArea>(GameRenderManager.Instance.CurrentArea?.File.back ?? nameof(EnumArea.Hall));

    public void OnExitArrowClick()
    {
        AudioManager.PlayCustomAudioEffect("meishu/yinxiao/tongyong/ChangJingQieHuan");
        var scene = GameRenderManager.Instance;
        if (scene.CurrentRoom != null) scene.BackToLivingList();
        else if (Here == EnumArea.Roof) scene.ShowStorey(0);
        else scene.ShowArea(BackTo);
    }
}
