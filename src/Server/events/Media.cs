using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>Pages elsewhere that whoever runs the server wants its players to know.</summary>
public sealed class Media : Topic
{
    [Request("VL_SOCIAL_MEDIA_GET_LIST"), Login(LoginStage.Rest)]
    void Tell() => Send("VL_SOCIAL_MEDIA_LIST", new VL_SOCIAL_MEDIA_LIST_Data { all = Server.Media });
}
