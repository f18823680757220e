using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What stands in the areas, and the levels whose reward has been taken.</summary>
public sealed class Building : Topic
{
    BUILD_ALL_AREAS_Data Layout => State<BUILD_ALL_AREAS_Data>("build");

    [Login(LoginStage.Building)]
    void SendAll()
    {
        Send("BUILD_ALL_AREAS", Layout);
        Send("APARTMENT_ALL", new APARTMENT_ALL_Data { reach = State<OrderedDictionary<string, int>>("levels") });
    }
}
