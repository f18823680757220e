using Lamplight.Game;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

/// <summary>A house that hears events which the server might send.</summary>
public abstract class MessageTest : IDisposable
{
    protected Player Player { get; } = new();

    protected static ApartmentData House => GameManager.game.Apartment;
    protected static AgentLodgerData Of(string id) => House.LodgerGet(id)!;
    protected static void Hear(string name, string data) => GameManager.network.CustomMessageHandle($$$"""{"event":"{{{name}}}","data":{{{data}}}}""");

    public void Dispose()
    {
        Player.NoErrors();
        Player.Dispose();
        GC.SuppressFinalize(this);
    }
}
