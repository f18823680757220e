using Lamplight.Rules;

namespace Lamplight.Game;

// Nothing in the game asks for these now. Code patches may, so they go on working.
partial class NetworkManager
{
    public void AAsAuth(string id, string name) => Request("AAS_AUTH", new AAS_AUTH_Data { idNum = id, name = name });
    public void VlAccBind(Action? done = null) => Request("VL_ACC_BIND", done: done);
    public void VlAccUnbind(Action? done = null) => Request("VL_ACC_UNBIND", done: done);
    public void TuToTaskGeTReward(Action? done = null) => Request("TUTO_TASK_GET_REWARD", done: done);
    public void PlantGetLand(Action? done = null) => Request("PLANT_GET_LAND", done: done);
    /// <summary>Takes a frame as if the server had sent it.</summary>
    public void CustomMessageHandle(string msg) => MessageHandle(msg);
}
