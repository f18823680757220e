using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class NetworkManager
{
    /// <summary>The server is full and the player stands in a queue.</summary>
    public event Action<LOGIN_QUEUE_Data>? LoginQueued;
    /// <summary>The server has let the player in; his whole state follows.</summary>
    public event Action<LOGIN_BEGIN_Data>? LoginBegun;
    /// <summary>The state is complete. What is requested here leaves before all that has waited.</summary>
    public event Action<LoginDoneData>? LoginFinished;
    public event Action<LOGIN_FAIL_Data>? LoginFailed;

    internal void Tell(LOGIN_QUEUE_Data d) => LoginQueued?.Invoke(d);
    internal void Tell(LOGIN_BEGIN_Data d) => LoginBegun?.Invoke(d);
    internal void Tell(LoginDoneData d) => FinishLogin(() => LoginFinished?.Invoke(d));
    internal void Tell(LOGIN_FAIL_Data d) => LoginFailed?.Invoke(d);
}

public sealed class LOGIN_QUEUE_Handler : NetworkHandler<LOGIN_QUEUE_Data> { protected override void Handle(LOGIN_QUEUE_Data d) => Network.Tell(d); }
public sealed class LOGIN_BEGIN_Handler : NetworkHandler<LOGIN_BEGIN_Data> { protected override void Handle(LOGIN_BEGIN_Data d) => Network.Tell(d); }
public sealed class LOGIN_DONE_Handler : NetworkHandler<LoginDoneData> { protected override void Handle(LoginDoneData d) => Network.Tell(d); }
public sealed class LOGIN_FAIL_Handler : NetworkHandler<LOGIN_FAIL_Data> { protected override void Handle(LOGIN_FAIL_Data d) => Network.Tell(d); }

/// <summary>A fault on the server's side, as plain text.</summary>
public sealed class ERROR_Handler : NetworkHandler<string>
{
    protected override string Convert(string msgData) => msgData;
    protected override void Handle(string d) => Log.Error(d);
}
