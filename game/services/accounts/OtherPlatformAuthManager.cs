namespace Quarnby;

/// <summary>A phone's own sign-in, which a desktop doesn't have.</summary>
public sealed class OtherPlatformAuthManager : Manager<OtherPlatformAuthManager>, ISparedByHardReset
{
    public string Status => "Not iOS";
}
