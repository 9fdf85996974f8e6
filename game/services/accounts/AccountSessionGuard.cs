namespace Quarnby;

/// <summary>Lets an account play on one device at a time.</summary>
[Pending]
public sealed class AccountSessionGuard : Manager<AccountSessionGuard>, ISparedByHardReset
{
    /// <summary>Another device plays on; saving here would overwrite its progress.</summary>
    public static bool BlocksSaves => false;
}
