using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UIManager
{
    bool _hasArea;

    /// <summary>Rings spread from touches. Who takes a picture of the screen does without.</summary>
    public static bool ClickEffectOn { get => !App.Current.Single<UIManager>().quiet; set => App.Current.Single<UIManager>().quiet = !value; }
    bool quiet;

    /// <summary>What hung over the old place has nothing to do with the new one.</summary>
    void OnAreaChange()
    {
        Tooltip.HideAll();
        if (_hasArea) Curtain.Open();
        _hasArea = true;
    }
}
