using Lamplight.Rules;

namespace Lamplight.Server;

public sealed class Clerks : Topic
{
    List<ClerkData> All => State<List<ClerkData>>("clerks");

    [Login(LoginStage.Clerks)]
    void SendAll() => Send("CLERK_ALL", new AllClerkData { clerks = All });
}
