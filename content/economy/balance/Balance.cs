namespace Quarnby.Content;

/// <summary>The numbers in which this edition of the game differs from the values in the code.</summary>
public static class Balance
{
    [Resource(GameBalanceConfig.ResourcesName)]
    public static GameBalanceConfig Load() => Resources.Content("economy/balance/balance.json").Read<GameBalanceConfig>();
}
