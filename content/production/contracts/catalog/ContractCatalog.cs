/*
 * Turns customers and their errands into the records that the contract manager gets. Make creates
 * one catalog, which loads the prices once and keeps the piles for the pictures, and sends the
 * customers through RecordOf. That calls a second RecordOf for each errand to settle id and level,
 * and a third works out the rewards. Portraits and pictures are handed over as functions, so none
 * is drawn while the records are made.
 */
namespace Quarnby.Content;

/// <summary>
/// Makes the records of <see cref="Customers"/>. What a contract pays follows from what its goods are worth: less money than
/// a sale, and with its orders a little more. It never gives back the orders that buying its goods would take.
/// </summary>
public sealed class ContractCatalog
{
    private const float StoryPay = 1.2f,
        ShareInOrders = 0.45f;
    private const int FewestOrders = 2,
        MostOrders = 40,
        WorthOfOneExp = 100,
        MostExp = 600;

    private readonly Dictionary<ResourceType, int> _prices = ResourceCatalog
        .Load()
        .ToDictionary(static r => r.resourceType, static r => r.basePrice);
    private readonly GoodsStacks _stacks = new();

    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;

    public static ContractNPCData[] Make() => Array.ConvertAll(Customers.All, new ContractCatalog().RecordOf);

    private ContractNPCData RecordOf(Customer customer) =>
        new()
        {
            npcId = customer.Id,
            portrait = () => Pictures.Of(FigureKinds.Human, customer.Look, Photo.Portrait),
            requiredUnlockId = customer.Unlock,
            minPlayerLevel = customer.Level,
            minOilSoldBarrels = customer.OilSold,
            contracts =
            [
                .. customer.Story.Select((errand, i) => RecordOf(customer, $"s{i + 1}", errand, isStory: true)),
                .. customer.Regular.Select((errand, i) => RecordOf(customer, $"{i + 1:00}", errand)),
                .. customer.Crafted.Select((errand, i) => RecordOf(customer, $"c{i + 1}", errand)),
            ],
        };

    /// <summary>
    /// The higher level counts: an errand without From has level 1 and takes the customer's.
    /// </summary>
    private ContractData RecordOf(Customer customer, string suffix, Errand errand, bool isStory = false) =>
        RecordOf(customer.Id, $"{customer.Id}_{suffix}", errand.From(Math.Max(customer.Level, errand.Level)), isStory);

    internal ContractData RecordOf(string npcId, string contractId, Errand errand, bool isStory = false)
    {
        var worth = errand.Goods.Sum(good => good.amount * PriceOf(good.resourceType));
        // With mixed goods the best rate among them applies to the whole worth. Max throws on an
        // empty list, so an errand needs at least one good.
        var pay = isStory ? StoryPay : errand.Goods.Max(static good => PayFor(good.resourceType));
        // Money is rounded to tens: a story worth 1,234 pays 1,234 * 1.2 / 10 = 148.08, so 1,480,
        // and gives 12 exp. Orders stay within 2 and 40 however small or large the worth.
        return new()
        {
            contractId = contractId,
            npcId = npcId,
            isStory = isStory,
            picture = () => _stacks.PictureOf(errand.Goods),
            requirements = errand.Goods,
            minPlayerLevel = errand.Level,
            rewardMoney = 10 * (int)MathF.Round(worth * pay / 10),
            rewardOrders = Math.Clamp((int)MathF.Round(ShareInOrders * worth / Balance.contractOrderRate), FewestOrders, MostOrders),
            rewardExp = Math.Min(MostExp, (int)MathF.Round((float)worth / WorthOfOneExp)),
            rewardGems = errand.Gems,
            rewardResources = errand.Gift is { } gift ? [gift] : [],
            cooldownRealMinutes = isStory ? 5 : RestAfter(worth),
        };
    }

    /// <summary>
    /// Oil has its own contract price; another type that is missing from the resource catalog
    /// throws here.
    /// </summary>
    private int PriceOf(ResourceType type) => type == ResourceType.Oil ? Balance.contractOilValuePerBarrel : _prices[type];

    /// <summary>
    /// A crafted good that no recipe produces is paid like an ordinary one.
    /// </summary>
    private static float PayFor(ResourceType type) =>
        ResourceTypeUtil.IsCraftedGood(type) && RecipeCatalog.FindProducer(type) is { } recipe
            ? Balance.ContractCraftRewardMult(recipe.tier)
            : Balance.contractMoneyRewardMult;

    /// <summary>
    /// The limits belong to the longer rest: 7,999 gives 15 minutes, 8,000 gives 30 and 20,000
    /// gives 60.
    /// </summary>
    private static int RestAfter(int worth) =>
        worth switch
        {
            < 8_000 => 15,
            < 20_000 => 30,
            _ => 60,
        };
}
