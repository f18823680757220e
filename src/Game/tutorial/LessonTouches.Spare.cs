namespace Lamplight.Game;

// No lesson has these deeds now. A table may name them any day, so they go on working.
partial class LessonTouches
{
    public static void ApartmentLevelRewardHide() => UILevel.Shown?.First<UIPanelReward>()?.Active = false;

    /// <summary>Invites somebody more, however many sit there.</summary>
    public static void OnCookServerSelect(string lodger) => UICookServeSelect.Shown?.Invite(lodger);

    /// <summary>Ten of the first food, or as many as he takes.</summary>
    public static void OnTeamDepartureClerkDetailDrink() { for (int i = 0; i < 10; i++) Press("ClerkDetail.food"); }

    public static void OnClerkComposeConfirm()
    {
        Press("ClerkComposeConfirm.OnConfirmClick");
        UIClerkComposeConfirm.Dismiss();
    }

    public static void OnCatboatCollect() => UICatBoat.Shown?.AllFragCollect();

    public static void StoreConfirmNum(bool add) => Press(add ? "StoreConfirm.more" : "StoreConfirm.less");
    /// <summary>A can for practice: the clerk in it lives here already.</summary>
    public static void OnCanStoreOpenOne(int _) => UIStoreCan.Shown?.OnOneTutorial();
    public static void OnCanStoreClick() => UIStoreCan.Shown?.OnCanClick();

    /// <summary>Opens a part of the house, or says what is missing.</summary>
    /// <param name="opens">As the goods have it: "S1,A12".</param>
    public static void DoUnlock(string opens)
    {
        LessonPanels.OnAreaUnlockShow(opens);
        Press("OnAreaUnlockConfirm");
    }

    /// <summary>The piece in the hand goes where the lesson wants it.</summary>
    public static void OnFacilityReformResetPos() => UIReform.Shown?.ResetPosition(new(18.25f, -2.75f));

    public static void LodgerClothSend() => LodgerGiftSend();
}
