using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameData
{
    /// <summary>The photos of the studio; null until somebody has asked for them.</summary>
    public List<PhotoAddData>? _photo;
}

public sealed class PHOTO_ADD_Handler : NetworkHandler<PhotoAddData>
{
    protected override void Handle(PhotoAddData d)
    {
        (GameManager.selfGame._photo ??= []).Add(d);
        EventController.Invoke(EnumEvent.OnServiceCallPhotoResult, d);
    }
}

public sealed class PHOTO_ALL_Handler : NetworkHandler<PHOTO_ALL_Data>
{
    protected override void Handle(PHOTO_ALL_Data d)
    {
        GameManager.selfGame._photo = d.all;
        EventController.Invoke(EnumEvent.OnPhotoAll);
    }
}

partial class NetworkManager
{
    public void PhotoGet() => Request("PHOTO_GET", lasts: true);
    public void PhotoAdd(List<PhotoPartDto> parts) => Request("PHOTO_ADD", new PHOTO_ADD_Data { parts = parts });
    public void PhotoBuy(string pcid, Action done) => Request("PHOTO_BUY", new PHOTO_BUY_Data { pcid = pcid }, done);
    public void PhotoDel(int pno, Action done) => Request("PHOTO_DEL", new PHOTO_DEL_Data { pno = pno }, done);
}

public static class PhotoThings
{
    extension(CfgPhotography row)
    {
        /// <summary>The player can put it into a picture.</summary>
        public bool IsOwned => row.IsFree || GameManager.selfGame._switchData.IsTargetSwitchUnlocked(Opens.Backdrop, row.id);
    }

    /// <summary>As it stands below a photo: "春之月05日".</summary>
    public static string DateOf(int month, int day) => $"{StaticData.GetMonthName(month)}之月{day + 1:00}日";
}
