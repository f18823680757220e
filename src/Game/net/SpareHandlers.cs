using System.Runtime.CompilerServices;

namespace Lamplight.Game;

/// <summary>
/// A handler without an event. A code patch can give its method a body and lead a new event to it by <see cref="NetworkManager.Aliases"/>.
/// </summary>
public abstract class SpareHandler : NetworkHandler<string>
{
    protected sealed override string Convert(string msgData) => msgData;
}

// A method that has been drawn into its caller could not be replaced.
public sealed class NetworkInterpret1_Handler : SpareHandler { [MethodImpl(MethodImplOptions.NoInlining)] protected override void Handle(string d) { } }
public sealed class NetworkInterpret2_Handler : SpareHandler { [MethodImpl(MethodImplOptions.NoInlining)] protected override void Handle(string d) { } }
public sealed class NetworkInterpret3_Handler : SpareHandler { [MethodImpl(MethodImplOptions.NoInlining)] protected override void Handle(string d) { } }
public sealed class NetworkInterpret4_Handler : SpareHandler { [MethodImpl(MethodImplOptions.NoInlining)] protected override void Handle(string d) { } }
public sealed class NetworkInterpret5_Handler : SpareHandler { [MethodImpl(MethodImplOptions.NoInlining)] protected override void Handle(string d) { } }
public sealed class NetworkInterpret6_Handler : SpareHandler { [MethodImpl(MethodImplOptions.NoInlining)] protected override void Handle(string d) { } }
public sealed class NetworkInterpret7_Handler : SpareHandler { [MethodImpl(MethodImplOptions.NoInlining)] protected override void Handle(string d) { } }
public sealed class NetworkInterpret8_Handler : SpareHandler { [MethodImpl(MethodImplOptions.NoInlining)] protected override void Handle(string d) { } }
public sealed class NetworkInterpret9_Handler : SpareHandler { [MethodImpl(MethodImplOptions.NoInlining)] protected override void Handle(string d) { } }
public sealed class NetworkInterpret10_Handler : SpareHandler { [MethodImpl(MethodImplOptions.NoInlining)] protected override void Handle(string d) { } }
