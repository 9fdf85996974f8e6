namespace Quarnby;

/// <summary>The account that the player has with the platform.</summary>
[Pending]
public static class PlatformGameServices
{
    public static bool IsAuthenticated => false;
}
