namespace Quarnby;

/// <summary>
/// All balance numbers of the game. The values here hold unless the content's balance file says otherwise; they never
/// change while the game runs.
/// </summary>
public sealed partial class GameBalanceConfig
{
    public const string ResourcesName = "GameBalanceConfig";

    private static GameBalanceConfig? s_instance;
    private static bool s_triedLoad;

    /// <summary>Never none: without a balance file the values in the code hold.</summary>
    public static GameBalanceConfig Instance
    {
        get
        {
            if (s_instance is not null)
                return s_instance;
            if (!s_triedLoad)
            {
                s_triedLoad = true;
                s_instance = Resources.Load<GameBalanceConfig>(ResourcesName);
            }
            if (s_instance is not null)
                return s_instance;
            Log.Warning(
                "[GameBalanceConfig] Ассет не найден (Resources/GameBalanceConfig). Использую дефолтные значения из кода. "
                    + "Создайте content/economy/balance.json."
            );
            return s_instance = new GameBalanceConfig();
        }
    }

    [AtStart(StartStage.Earliest)]
    public static void ResetStatics() => (s_instance, s_triedLoad) = (null, false);

    public float ContractCraftRewardMult(RecipeTier tier) =>
        tier switch
        {
            RecipeTier.Simple => contractCraftRewardMultSimple,
            RecipeTier.Craft => contractCraftRewardMultCraft,
            RecipeTier.Master => contractCraftRewardMultMaster,
            _ => contractCraftRewardMultLegendary,
        };

    /// <summary>The least barrel price of a trader batch: twice what the batch is worth in port orders.</summary>
    public int MinTraderBarrels(float portOrdersPerUnit)
    {
        var worth = traderLotUnits * portOrdersPerUnit * contractOrderRate * 2;
        return (int)MathF.Ceiling(worth / Math.Max(1, contractOilValuePerBarrel));
    }
}
