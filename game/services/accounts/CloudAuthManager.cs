namespace Quarnby;

[Pending]
public sealed class CloudAuthManager : Manager<CloudAuthManager>, ISparedByHardReset
{
    /// <summary>With the user's id.</summary>
    public event Action<string>? OnCloudSignedIn
    {
        add { }
        remove { }
    }

    /// <summary>With the reason.</summary>
    public event Action<string>? OnCloudSignInFailed
    {
        add { }
        remove { }
    }

    public static bool IsCloudCompiledIn => true;
    public bool AllowCloudSaves => false;
}
