using Lamplight.Rules;

namespace Lamplight.Server;

public sealed class Lodgers : Topic
{
    List<LodgerData> All => State<List<LodgerData>>("lodgers");

    public int Count => All.Count;

    [Login(LoginStage.Lodgers)]
    void SendAll() => Send("LODGER_ALL", new SEND_ALL_LODGERS_Data { lodgers = All });
}
