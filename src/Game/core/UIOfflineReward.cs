using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Tells somebody who comes back what his house has earned without him. It lies where it fell, for him to pick up.</summary>
public sealed class UIOfflineReward : UIBaseFullRect
{
    readonly Number _num = new(size: Ink.Big);

    protected override Element View() => new Dialog("欢迎回来", new Button("去看看", OnLookClick, Kind.Main))
    {
        new Paragraph("你不在的时候，公寓攒下了") { Align = Place.Top },
        new Row(16) { new Picture(Ink.Icon("M1")).Sized(112, 112), _num }.Centred(),
        new Paragraph("房租在楼上的存钱罐里，别的还留在原处。") { Align = Place.Top },
    };

    public override void Open(params object[] args)
    {
        base.Open(args);
        AudioManager.PlayAudioEffect(AudioNameEnum.Voice_Offline);
        _num.Value = GameManager.selfGame._offlineBanana;
        GameManager.selfGame._offlineBanana = 0;
    }

    public override void Close()
    {
        base.Close();
        GameManager.selfGame.ProceedPopup();
    }

    void OnLookClick()
    {
        Close();
        GameRenderManager.Instance.ShowStorey(0);
    }
}
