namespace Quarnby;

/// <summary>A kind of building: what it costs, how long it takes and what it brings.</summary>
public sealed class BuildingData
{
    public BuildingType buildingType;

    /// <summary>Keys of texts.</summary>
    public string displayName = "Здание",
        description = "";

    /// <summary>Asked when <see cref="icon"/> is shown, for it is rendered from the model.</summary>
    public Func<Sprite>? picture;
    public Node? builtPrefab,
        constructionPrefab;
    public ResourceRequirement[] resourceRequirements = [];
    public int moneyCost;
    public int constructionTimeMinutes = 60;
    public int warehouseCapacityBonus;
    public int staffSlots;
    public bool unlocksMarket,
        unlocksHiring;

    public Sprite? icon => picture?.Invoke();

    public Dictionary<ResourceType, int> GetResourceRequirements()
    {
        var sums = new Dictionary<ResourceType, int>();
        foreach (var (type, amount) in resourceRequirements)
            if (amount > 0)
                sums[type] = sums.GetValueOrDefault(type) + amount;
        return sums;
    }

    public int GetAdjustedMoneyCost() => (int)MathF.Round(moneyCost * CharacterBonusManager.GetMult(CharacterBonusType.ConstructionCost));

    public bool HasResources() => ResourceWarehouse.Instance?.HasResources(GetResourceRequirements()) ?? true;

    public int GetMoneyDeficit() => PlayerWallet.Instance is { } wallet ? Math.Max(0, GetAdjustedMoneyCost() - wallet.Money) : 0;

    public bool CanAfford() => GetMoneyDeficit() == 0 && HasResources();

    /// <summary>Money and materials, or nothing.</summary>
    public bool TrySpendResources() =>
        PlayerWallet.Instance?.TryPay(GetAdjustedMoneyCost(), GetResourceRequirements(), out _)
        ?? ResourceWarehouse.Instance?.TrySpendResources(GetResourceRequirements())
        ?? true;
}
