namespace Quarnby;

/// <summary>On the desktop, a name and a password on the server take the place of a platform's account.</summary>
public static class PlatformGameServices
{
    public static bool IsAuthenticated => Account.Name is not null;
}
