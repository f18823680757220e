using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The photo studio: what the player can put into a picture, and the album.</summary>
public sealed class Photos : Topic
{
    sealed class Album
    {
        public List<PhotoAddData> all = [];
        public int last;
    }

    Album Mine => State<Album>("photos");

    bool IsOwned(CfgPhotography row) => row.IsFree || Get<Switches>().IsOpen(Opens.Backdrop, row.id);

    [Request("PHOTO_BUY")]
    void Buy(PHOTO_BUY_Data d)
    {
        var row = Server.Tables.GetCfgPhotography(d.pcid);
        Demand(row != null && !IsOwned(row), $"{d.pcid} is not for sale, or was bought before");
        Get<Purse>().Pay(row.costCurMap);
        Get<Switches>().Unlock((Opens.Backdrop, row.id));
    }

    [Request("PHOTO_GET", Again = true)]
    void SendAll() => Send("PHOTO_ALL", new PHOTO_ALL_Data { all = Mine.all });

    [Request("PHOTO_ADD")]
    void Take(PHOTO_ADD_Data d)
    {
        Demand(Get<Switches>().IsOpen(Opens.Feature, Opens.Studio), "the studio is not open");
        Demand(Mine.all.Count < PhotoAddData.Most, "the album is full");
        var things = d.parts.FindAll(p => p.pt == PhotoPartDto.Component);
        var lodgers = d.parts.FindAll(p => p.pt == PhotoPartDto.Lodger);
        var rows = things.ConvertAll(p => Server.Tables.GetCfgPhotography(p.id));
        Demand(things.Count + lodgers.Count == d.parts.Count && rows.TrueForAll(r => r != null && IsOwned(r)), "not the player's things");
        Demand(rows.Count(r => r!.IsBackground) == 1 && things.Count <= 1 + PhotoPartDto.MostThings, "one backdrop, and a few things");
        Demand(lodgers.Count is > 0 and <= PhotoPartDto.MostLodgers && lodgers.DistinctBy(p => p.id).Count() == lodgers.Count, "one or two people");
        var photo = new PhotoAddData { pno = ++Mine.last, gms = Get<GameClock>().GameMs, rms = Now };
        foreach (var part in d.parts)
        {
            var place = PhotoPlace.Read(part.pos);
            Demand(place != null, $"{part.id} stands nowhere");
            var (clothes, pose) = (new List<string>(), "");
            if (part.pt == PhotoPartDto.Lodger)
            {
                var who = Get<Lodgers>().Find(part.id);
                Demand(who != null && (part.act == "" || PhotoPartDto.Poses.Contains(part.act)), $"{part.id} does not stand there");
                (clothes, pose) = ([.. who.slo.Values], part.act);
            }
            // In our own words: theirs may be as long as a letter.
            photo.parts.Add(new() { pt = part.pt, id = part.id, pos = part.pos.Contains('_') ? $"{place}" : place.Value.OfBackdrop, clo = clothes, act = pose });
        }
        Mine.all.Add(photo);
        Send("PHOTO_ADD", photo);
    }

    [Request("PHOTO_DEL")]
    void Drop(PHOTO_DEL_Data d)
    {
        Demand(Mine.all.RemoveAll(p => p.pno == d.pno) > 0, $"there is no photo {d.pno}");
        SendAll();
    }
}
