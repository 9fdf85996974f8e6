/*
 * Turns the number of contracts a customer has seen finished into a trust level, and that level
 * into a money bonus, a gem gift, a title and the right to order by phone. Levels start at 1, and
 * each threshold passed adds one, so the threshold list must stay in ascending order. The static
 * methods only read the balance config, while the instance methods look the customer up first.
 * Paying and judging phone offers read the level afresh, whereas the grant gives its gems and
 * posts its news when it is called.
 */
namespace Quarnby;

// A customer's trust grows with every finished contract: he pays better, gives gems, and takes calls.
public sealed partial class ContractManager
{
    /// <summary>
    /// Entry i is the count that opens level i + 2, so four entries make five levels.
    /// </summary>
    private static readonly int[] DefaultTrustThresholds = [2, 5, 10, 20];

    /// <summary>The customer's id and his new level.</summary>
    public Signal<string, int> OnTrustLevelUp { get; } = new();

    public static int MaxTrustLevel => TrustThresholds.Length + 1;
    public static int PhoneAcceptTrustLevel => Balance.contractPhoneAcceptTrustLevel;

    private static int[] TrustThresholds => Balance.contractTrustThresholds is { Length: > 0 } own ? own : DefaultTrustThresholds;

    public static int TrustLevelForCount(int completed)
    {
        // Finds the first threshold above the count; its index equals the number already reached.
        // With the default list, 5 finished contracts skip 2 and 5 and stop at 10, index 2, which
        // gives level 3. From 20 on nothing is found, so the top level is returned.
        var reached = TrustThresholds.AsSpan().IndexOfAnyInRange(completed + 1, int.MaxValue);
        return reached < 0 ? MaxTrustLevel : reached + 1;
    }

    /// <summary>The finished contracts that a level takes; −1 beyond the last.</summary>
    public static int TrustCountForLevel(int level) =>
        level < 2 ? 0
        : level <= MaxTrustLevel ? TrustThresholds[level - 2]
        : -1;

    /// <summary>
    /// Levels past the end of the table keep its last bonus, levels below 1 use the first, and a
    /// negative entry counts as 0.
    /// </summary>
    public static int TrustMoneyBonusPct(int level) =>
        Balance.contractTrustMoneyBonusPct is { Length: > 0 } bonuses ? Math.Max(0, bonuses[Math.Clamp(level, 1, bonuses.Length) - 1]) : 0;

    /// <summary>
    /// Unlike the money bonus, a level outside the table gives nothing instead of repeating the
    /// last entry.
    /// </summary>
    public static int TrustGiftGems(int level) => Math.Max(0, Balance.contractTrustGiftGems.ElementAtOrDefault(level - 1));

    public static string TrustTitle(int level) =>
        level switch
        {
            <= 1 => Loc.GetOr("contract3_trust_1", "Новичок"),
            2 => Loc.GetOr("contract3_trust_2", "Знакомый"),
            3 => Loc.GetOr("contract3_trust_3", "Надёжный"),
            4 => Loc.GetOr("contract3_trust_4", "Партнёр"),
            _ => Loc.GetOr("contract3_trust_5", "Свой человек"),
        };

    /// <summary>
    /// An unknown or null id counts as level 1, so the reward calculation still works without a
    /// customer record.
    /// </summary>
    public int GetTrustLevel(string? npcId) => GetNpc(npcId)?.TrustLevel ?? 1;

    public bool CanAcceptRemotely(string? npcId) => GetNpc(npcId) is { Unlocked: true } npc && npc.TrustLevel >= PhoneAcceptTrustLevel;

    public bool HasOfferByPhone => _npcs.Exists(customer => customer.HasOffer && CanAcceptRemotely(customer.Data.npcId));

    /// <summary>What it would pay now, with the customer's trust and the player's bonuses.</summary>
    public int GetRewardMoney(ContractData? data)
    {
        if (data is not { rewardMoney: > 0 })
            return 0;
        var trust = 1 + (TrustMoneyBonusPct(GetTrustLevel(data.npcId)) / 100f);
        var factor = trust * CharacterBonusManager.GetMult(CharacterBonusType.ContractMoney);
        // A factor of practically 1 returns the catalog sum untouched by float rounding. Otherwise
        // 1000 with a 10% trust bonus and a multiplier of 1 becomes 1100, and a small reward never
        // rounds down to 0.
        return factor is > 0.999f and < 1.001f ? data.rewardMoney : Math.Max(1, (int)MathF.Round(factor * data.rewardMoney));
    }

    private static void GrantTrustLevel(NpcRuntime npc, int level)
    {
        var gems = TrustGiftGems(level);
        PlayerWallet.Instance?.AddGems(gems);
        var body = Loc.GetOr(
            "contract3_news_trust_body",
            "Контракты этого заказчика теперь платят +{0}% денег.",
            TrustMoneyBonusPct(level)
        );
        // Only the level equal to the phone threshold adds this sentence, so a caller that grants
        // several levels at once has to pass through each of them.
        if (level == PhoneAcceptTrustLevel)
            body += " " + Loc.GetOr("contract3_news_trust_phone", "Задания можно брать по телефону — приезжать нужно только с грузом.");
        if (gems > 0)
            body += " " + Loc.GetOr("contract3_news_trust_gift", "Подарок — слитки: {0}.", gems);
        var title = Loc.GetOr("contract3_news_trust_title", "{0}: доверие «{1}»", npc.Data.DisplayName, TrustTitle(level));
        PostNews(NewsImportance.High, title, body);
    }
}
