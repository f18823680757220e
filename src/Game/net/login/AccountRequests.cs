using Lamplight.Rules;

namespace Lamplight.Game;

// An account can be tied to one elsewhere. The answers change nothing here.

public sealed class VL_ACC_BIND_INFO_Handler : NetworkHandler<Nothing> { protected override void Handle(Nothing d) { } }
public sealed class VL_ACC_BIND_LIST_Handler : NetworkHandler<Nothing> { protected override void Handle(Nothing d) { } }
