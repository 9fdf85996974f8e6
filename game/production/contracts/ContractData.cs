namespace Quarnby;

/// <summary>A contract of the catalog: what the customer wants, and what he gives for it.</summary>
public sealed class ContractData
{
    public string contractId = "";
    public string npcId = "";
    public string title = "";
    public string description = "";

    /// <summary>Made when it is first shown.</summary>
    public Func<Sprite?>? picture;

    /// <summary>A delivery fills them in this order.</summary>
    public ContractRequirement[] requirements = [];
    public int rewardMoney;
    public int rewardExp;
    public int rewardGems;
    public int rewardOrders;
    public ContractRequirement[] rewardResources = [];
    public int minPlayerLevel = 1;

    /// <summary>How long the customer rests afterwards.</summary>
    public float cooldownRealMinutes = 120;

    /// <summary>Offered before all others until it is done, and never again then.</summary>
    public bool isStory;

    public string LocalizedTitle => Loc.GetOr($"contract_{contractId}_title", title);
    public string LocalizedDescription => Loc.GetOr($"contract_{contractId}_desc", description);
    public bool IsCraftOrder => Array.Exists(requirements, static r => r.amount > 0 && ResourceTypeUtil.IsCraftedGood(r.resourceType));
    public int TotalRequiredUnits => requirements.Sum(static r => r.amount);

    public bool CanProduceRequirements =>
        Array.TrueForAll(requirements, static r => r.amount < 1 || RecipeBookManager.CanProduceStatic(r.resourceType));

    /// <summary>Decides which profession earns the experience.</summary>
    public ResourceType ExpResource =>
        Array.Find(requirements, static r => r.amount > 0 && ProfessionUtil.TryFromResource(r.resourceType, out _)).resourceType;
}
