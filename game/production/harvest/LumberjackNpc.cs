namespace Quarnby;

[Pending]
public sealed class LumberjackNpc : Component
{
    public ResourceType packType = ResourceType.Log;
    public string permitUnlockId = SystemUnlockManager.LoggingPermit;
    public string titleKey = "lumberjack_title";
    public string hintKey = "lumberjack_hint";
    public string permitBuyKey = "lumberjack_permit_buy";
    public string permitOwnedKey = "lumberjack_permit_owned";
}
