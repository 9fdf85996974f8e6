namespace Quarnby;

[Pending]
public static class ResearchCatalog
{
    public static bool IsKnownUnlockId(string? unlockId) => false;

    public static bool IsPermitId(string? unlockId) =>
        unlockId is SystemUnlockManager.LoggingPermit or SystemUnlockManager.QuarryPermit or SystemUnlockManager.MinePermit;

    public static ResearchUnlock? Get(string? unlockId) => null;

    public static string Title(ResearchUnlock? unlock) => "";

    public static ResearchUnlock? RequiredForWorkstationOutput(ResourceType output) => null;

    public static int GetRecipeCost(RecipeTier tier) =>
        tier switch
        {
            RecipeTier.Simple => GameBalanceConfig.Instance.researchRecipeCostSimple,
            RecipeTier.Craft => GameBalanceConfig.Instance.researchRecipeCostCraft,
            RecipeTier.Master => GameBalanceConfig.Instance.researchRecipeCostMaster,
            _ => GameBalanceConfig.Instance.researchRecipeCostLegendary,
        };
}
