using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The way out of the place on the screen: from the hall into the town, from elsewhere back.</summary>
public sealed class ExitArrow : Element
{
    readonly Round arrow;

    public ExitArrow() => Add(arrow = new Round(Sign.Back, OnExitArrowClick) { Floats = true });

    static EnumArea Here => GameRenderManager.Instance.CurrentAreaType;

    protected override void OnActivated()
    {
        this.Listen(EnumEvent.OnAreaChange, OnArrowChange);
        this.Listen(EnumEvent.OnExitArrowClick, OnExitArrowClick);
        OnArrowChange();
    }

    void OnArrowChange()
    {
        arrow.Active = Here is not (EnumArea.WorldMap or EnumArea.CatBoat or EnumArea.NONE);
        arrow.Word = Here switch { EnumArea.Hall => "出门", EnumArea.Roof => "下楼", _ when BackTo == EnumArea.Hall => "大厅", _ => "返回" };
    }

    static EnumArea BackTo => Here is EnumArea.Workshop or EnumArea.Garden or EnumArea.CatHouse or EnumArea.ServeRoom or EnumArea.Museum or EnumArea.Floor ? EnumArea.Hall : EnumArea.WorldMap;

    public void OnExitArrowClick()
    {
        AudioManager.PlayCustomAudioEffect("meishu/yinxiao/tongyong/ChangJingQieHuan");
        var scene = GameRenderManager.Instance;
        if (scene.CurrentRoom != null) scene.BackToLivingList();
        else if (Here == EnumArea.Roof) scene.ShowStorey(0);
        else scene.ShowArea(BackTo);
    }
}
