namespace Quarnby;

/// <summary>A small store of whole barrels, apart from the <see cref="ResourceWarehouse"/>. They sell at the day's price.</summary>
public sealed class BarrelWarehouse : Manager<BarrelWarehouse>
{
    private const int ExpPerBarrel = 3;

    public int capacity = 25;

    public int Capacity => capacity;
    public int BarrelCount { get; private set; }
    public int StoredOilAmount => BarrelCount;

    /// <summary>The count and the capacity.</summary>
    public Signal<int, int> OnChanged { get; } = new();

    public int GetFreeSpace() => Math.Max(0, capacity - BarrelCount);

    public bool HasAnyBarrels() => BarrelCount > 0;

    /// <summary>Stores what fits and returns how many that were.</summary>
    public int AddBarrels(int amount)
    {
        var stored = Math.Clamp(amount, 0, GetFreeSpace());
        if (stored > 0)
            SetCount(BarrelCount + stored);
        return stored;
    }

    public void AddOil(int amount) => AddBarrels(amount);

    public bool TrySellOne(out int moneyEarned)
    {
        var hasOne = HasAnyBarrels();
        moneyEarned = hasOne ? Sell(1) : 0;
        return hasOne;
    }

    /// <summary>Returns the money that was paid.</summary>
    public int SellAll() => HasAnyBarrels() ? Sell(BarrelCount) : 0;

    public void SetCapacity(int newCapacity)
    {
        capacity = Math.Max(1, newCapacity);
        SetCount(BarrelCount);
    }

    private int Sell(int barrels)
    {
        var money = PlayerWallet.Instance is null ? 0 : OilPriceManager.Instance?.CalculateSalePrice(barrels) ?? 0;
        SetCount(BarrelCount - barrels);
        if (money > 0)
            PlayerWallet.Instance?.AddMoney(money);
        PlayerLevelSystem.Instance?.AddExp(barrels * ExpPerBarrel, ProfessionType.Oil);
        return money;
    }

    private void SetCount(int count)
    {
        BarrelCount = Math.Clamp(count, 0, capacity);
        OnChanged.Raise(BarrelCount, capacity);
    }

    public void LoadBarrelCount(int count) => SetCount(count);
}
