namespace Quarnby;

[Pending]
public sealed class GuestAccountLinker : Manager<GuestAccountLinker>, ISparedByHardReset
{
    public static bool IsResolvePending => false;
}
