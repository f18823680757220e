using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// Most places explain themselves when the player first stands in them.
partial class GameRenderManager
{
    /// <summary>Begins the lesson that is due where the player stands; none while a panel covers the place.</summary>
    public void ProceedTutorial()
    {
        if (!GameManager.SelfSave || !GameManager.Instance.IsPlaying || UIManager.InTutorial || UIManager.InOp) return;
        if (UIManager.GetActiveUINum(CanvasLayer.Top, CanvasLayer.Message, CanvasLayer.Network) > 0) return;
        if (Due() is { } lesson && GameData.IsTimeFor(lesson)) GameManager.selfGame.StartTutorial(lesson, 1);
    }

    EnumTutorial? Due()
    {
        var game = GameManager.selfGame;
        return CurrentAreaType switch
        {
            EnumArea.WorldMap when Opened(EnumArea.Station, EnumTutorial.Explore) => EnumTutorial.Explore,
            EnumArea.WorldMap when Opened(EnumArea.CatBoat, EnumTutorial.CatBoat) => EnumTutorial.CatBoat,
            EnumArea.WorldMap when Opened(EnumArea.Playground, EnumTutorial.Playground) => EnumTutorial.Playground,
            EnumArea.WorldMap when Opened(EnumArea.Visit, EnumTutorial.Visit) => EnumTutorial.Visit,
            EnumArea.Hall when After(EnumTutorial.Begin, EnumTutorial.Facility) => EnumTutorial.Facility,
            EnumArea.Hall when After(EnumTutorial.Facility, EnumTutorial.Lease) => EnumTutorial.Lease,
            EnumArea.Hall when After(EnumTutorial.Lease, EnumTutorial.Rest) => EnumTutorial.Rest,
            EnumArea.Hall when After(EnumTutorial.Explore, EnumTutorial.Can) => EnumTutorial.Can,
            EnumArea.Hall when Opened(EnumArea.ServeRoom, EnumTutorial.Food) => EnumTutorial.Food,
            EnumArea.Hall when game.IsTutorialDone(EnumTutorial.Food) && Opened(EnumArea.Garden, EnumTutorial.Plant) => EnumTutorial.Plant,
            EnumArea.Hall when After(EnumTutorial.Plant, EnumTutorial.Mission) => EnumTutorial.Mission,
            EnumArea.Hall when After(EnumTutorial.Mission, EnumTutorial.Purpose) && LessonCast.Wisher != null => EnumTutorial.Purpose,
            EnumArea.Hall when !game.IsBaseTutorialDone && game.IsTutorialQuestDone => EnumTutorial.BaseFinish,
            EnumArea.Hall when Opened(EnumArea.CatHouse, EnumTutorial.CatHouse) => EnumTutorial.CatHouse,
            EnumArea.Workshop when Has(Opens.FurnitureBench, EnumTutorial.Furniture) => EnumTutorial.Furniture,
            EnumArea.Garden when Has(Opens.Orchard, EnumTutorial.Tree) => EnumTutorial.Tree,
            EnumArea.Roof when Has(Opens.WishTree, EnumTutorial.WishTree) => EnumTutorial.WishTree,
            EnumArea.Station when Has(Opens.Fishing, EnumTutorial.Fish) => EnumTutorial.Fish,
            _ => null,
        };

        bool After(EnumTutorial before, EnumTutorial lesson) => game.IsTutorialDone(before) && !game.IsTutorialDone(lesson);
        bool Opened(EnumArea area, EnumTutorial lesson) => !game.IsTutorialDone(lesson) && game.Apartment.IsAreaUnlocked(area);
        bool Has(string id, EnumTutorial lesson) => !game.IsTutorialDone(lesson) && game._switchData.IsTargetSwitchUnlocked(id);
    }

    /// <summary>Whoever brings the player here may still open a panel.</summary>
    void LookForLesson()
    {
        App.Current.Clock.Cancel(this, ProceedTutorial);
        Call(ProceedTutorial, 0.6f);
    }
}
