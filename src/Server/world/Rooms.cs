using Lamplight.Rules;

namespace Lamplight.Server;

public sealed class Rooms : Topic
{
    OrderedDictionary<string, RoomData> All => State<OrderedDictionary<string, RoomData>>("rooms");

    [Login(LoginStage.Rooms)]
    void SendAll() => Send("ROOM_ALL", new SEND_ROOM_LIST_Data<RoomData> { rooms = All });
}
