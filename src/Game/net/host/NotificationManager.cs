using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>Plans, when the window is minimised, what the player is told until he comes back.</summary>
public static class NotificationManager
{
    internal static void OnAppPause(bool seen)
    {
        App.Current.Reminders.Clear();
        if (!seen && GameSaveLoad.PushEnable && GameManager.Instance.IsPlaying) GenerateNoticifation();
    }

    static void GenerateNoticifation()
    {
        var game = GameManager.selfGame;
        SendNotification("小船靠岸了", game.catBoat._boatID == "" ? 0 : game.catBoat._intervalTime);
        SendNotification("出门的人回来了", game.Apartment.OutingLeft);
        foreach (var car in game._exploreData._carrierMap.Values) SendNotification("探险队到家了", car.mapInfo.Timer);
        SendNotification("花园里有东西熟了", game._plantData.NextRipe);
    }

    /// <param name="seconds">From now; nothing is told of what has been there before.</param>
    static void SendNotification(string text, double seconds)
    {
        if (seconds > 0) App.Current.Reminders.Add((App.Current.Clock.UtcNow.AddSeconds(seconds), text));
    }
}
