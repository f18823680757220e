using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The posts of the house: how well each is fitted out, and who holds it.</summary>
public sealed class Posts : Topic
{
    Dictionary<string, int> Levels => State<Dictionary<string, int>>("works");
    Dictionary<string, string> Holders => State<Dictionary<string, string>>("posts");

    [Login(LoginStage.Posts)]
    void SendAll()
    {
        Send("WORK_ALL", new WORK_ALL_Data { works = Levels });
        Send("CLERK_ALL_WORKS", new ClerkWorkData { works = Holders });
    }
}
