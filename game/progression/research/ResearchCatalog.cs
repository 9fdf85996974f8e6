namespace Quarnby;

[Pending]
public static class ResearchCatalog
{
    public static bool IsKnownUnlockId(string? unlockId) => false;
}
