using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>What a lodger does at this moment, whether he can be called from it, and the way to him.</summary>
public static class Whereabouts
{
    extension(AgentLodgerData lodger)
    {
        public string ActionText => lodger.state switch
        {
            State.Activity => "正在活动中",
            State.Treat or State.TreatOther => (lodger.Arriving ? "正在{0}吃饭" : "在去{0}吃饭路上").Replace("{0}", lodger.game.Apartment._serveArea == EnumArea.ServeRoom ? "包厢" : StaticData.GetAreaNameStr(lodger.game.Apartment._serveArea)),
            State.LoveQuestions => StaticData.IsRoom(lodger._areaTo) ? "正在房间聊天" : "正在包厢聊天",
            State.GiftSend => (lodger.Arriving ? "正在{0}房间送礼物" : "在去{0}房间送礼物路上").Replace("{0}", ConfigManager.Instance.GetCfgLodger(lodger.visitParam)?.Name),
            State.GiftReceive => lodger.Arriving ? "正在房间收礼物" : "在回房间收礼物路上",
            State.WeddingJoin or State.WeddingMain => "正在天台参加婚礼",
            _ => "正在" + StaticData.GetAreaNameStr(lodger._areaCurrent),
        };

        /// <summary>What keeps him from following an invitation; null when nothing does.</summary>
        public string? BusyWith => lodger.state switch
        {
            _ when lodger.IsSickBed => "生病中",
            State.Activity => "活动中",
            State.WeddingMain => "婚礼中",
            State.Treat or State.TreatOther => "吃饭中",
            State.GiftSend or State.GiftReceive or State.GiftChat => "送礼中",
            _ when lodger.game._wishTasks.Exists(w => w.IsOnTheWay && (w.lid == lodger.template || w.tid == lodger.template)) => "送礼中",
            _ => null,
        };

        /// <summary>Who is about to go on a journey has his mind elsewhere.</summary>
        public bool CanBeAsked => lodger is { state: not State.CheckIn, TravelState: TravelStateEnum.NONE };
        public bool CanCome => lodger.CanBeAsked && lodger.BusyWith == null;

        /// <summary>He is not in the house.</summary>
        public bool IsOut => lodger._areaCurrent is EnumArea.Outside or EnumArea.Activity;

        /// <summary>Shows the place where he is, with him in the middle. False when he is where nobody can look.</summary>
        public bool Locate()
        {
            var scene = GameRenderManager.Instance;
            switch (lodger._areaCurrent)
            {
                case EnumArea.Hall or EnumArea.Workshop or EnumArea.Garden or EnumArea.Roof or EnumArea.ServeRoom or EnumArea.Wedding
                    or EnumArea.Library or EnumArea.Joy or EnumArea.Gym or EnumArea.DatingHouse or EnumArea.StationCar or EnumArea.CatTent
                    or EnumArea.Coffee or EnumArea.Station:
                    scene.ShowArea(lodger._areaCurrent);
                    break;
                case EnumArea.Floor:
                    scene.ShowStorey(lodger.Floor);
                    break;
                case EnumArea.Room1 or EnumArea.Room2 when GameManager.game.Apartment.GetRoomData(lodger.RoomCurrent) is { } room:
                    scene.ShowRoom(room);
                    break;
                default: return false;
            }
            if (GameManager.map.GetMap(lodger._areaCurrent, lodger) is { } map) scene.GoAlong(lodger, map.GetPositionByMapTile(lodger._positionCurrent).X);
            return true;
        }
    }
}
