using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The posts of the house: how well each is fitted out, and who holds it.</summary>
public sealed class Posts : Topic
{
    OrderedDictionary<string, int> Levels => State<OrderedDictionary<string, int>>("works");
    OrderedDictionary<string, string> Holders => State<OrderedDictionary<string, string>>("posts");

    [Login(LoginStage.Posts)]
    void SendAll()
    {
        Send("WORK_ALL", new WORK_ALL_Data { works = Levels });
        Send("CLERK_ALL_WORKS", new ClerkWorkData { works = Holders });
    }
}
