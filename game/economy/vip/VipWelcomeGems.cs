namespace Quarnby;

[Pending]
public static class VipWelcomeGems
{
    public static bool LedgerDone => false;
}
