namespace Quarnby;

/// <summary>
/// The player's money, gems and casino chips. Everything is paid and earned through it; it never saves by itself, so whoever
/// must not lose a payment asks for a save afterwards.
/// </summary>
public sealed class PlayerWallet : Manager<PlayerWallet>
{
    private const float SoundInterval = 0.2f;

    public int Money { get; private set; }
    public int Gems { get; private set; }
    public int Chips { get; private set; }

    /// <summary>All money earned since the game began; spending never lowers it.</summary>
    public long LifetimeEarned { get; private set; }

    public Signal<int> OnMoneyChanged { get; } = new();
    public Signal<int> OnGemsChanged { get; } = new();
    public Signal<int> OnChipsChanged { get; } = new();

    /// <summary>An earning (positive) or a spending (negative). Loading a save is neither.</summary>
    public Signal<CurrencyType, int> OnCurrencyFlow { get; } = new();

    /// <summary>While what comes in is an <see cref="AddTrickle"/>.</summary>
    public bool IsTrickling { get; private set; }

    protected override void Created()
    {
        Money = GameBalanceConfig.Instance.startMoney;
        Gems = GameBalanceConfig.Instance.startGems;
    }

    protected override void Started()
    {
        OnMoneyChanged.Raise(Money);
        OnGemsChanged.Raise(Gems);
        OnChipsChanged.Raise(Chips);
    }

    public bool HasGems(int amount) => Gems >= amount;

    public bool HasChips(int amount) => Chips >= amount;

    public bool CanAfford(CurrencyType currency, int amount) =>
        currency == CurrencyType.Real || (Enum.IsDefined(currency) && GetBalance(currency) >= amount);

    public int GetBalance(CurrencyType currency) =>
        currency switch
        {
            CurrencyType.Soft => Money,
            CurrencyType.Hard => Gems,
            CurrencyType.Chips => Chips,
            _ => 0,
        };

    /// <summary>Money that the player earns; what merely comes back goes through <see cref="AddMoneyUntracked"/>.</summary>
    public void AddMoney(int amount)
    {
        if (amount > 0)
            LifetimeEarned += amount;
        AddMoneyUntracked(amount);
    }

    /// <summary>Small sums that keep coming by themselves: counted like others, but nobody wants to be told of each.</summary>
    public void AddTrickle(int amount)
    {
        IsTrickling = true;
        AddMoney(amount);
        IsTrickling = false;
    }

    /// <summary>Refunds, and the price of things the player owned: they don't count as earned.</summary>
    public void AddMoneyUntracked(int amount)
    {
        if (amount <= 0)
            return;
        Money = Sum(Money, amount);
        OnMoneyChanged.Raise(Money);
        OnCurrencyFlow.Raise(CurrencyType.Soft, amount);
    }

    public void AddGems(int amount)
    {
        if (amount <= 0)
            return;
        Gems = Sum(Gems, amount);
        OnGemsChanged.Raise(Gems);
        OnCurrencyFlow.Raise(CurrencyType.Hard, amount);
        GameSfx.Play2D("gem_gain", 1, SoundInterval);
    }

    public void AddChips(int amount)
    {
        if (amount <= 0)
            return;
        Chips = Sum(Chips, amount);
        OnChipsChanged.Raise(Chips);
        OnCurrencyFlow.Raise(CurrencyType.Chips, amount);
    }

    /// <summary>False, and nothing changes, when the money is short. Nothing to pay is always paid.</summary>
    public bool TrySpendMoney(int amount)
    {
        if (amount <= 0)
            return true;
        if (Money < amount)
            return false;
        Money -= amount;
        DoublePress.Paid();
        OnMoneyChanged.Raise(Money);
        OnCurrencyFlow.Raise(CurrencyType.Soft, -amount);
        GameSfx.Play2D("money_spend", 0.9f, SoundInterval);
        return true;
    }

    /// <summary>Takes money and materials, or nothing.</summary>
    public bool TryPay(int money, IReadOnlyDictionary<ResourceType, int> materials, out bool lacksMaterials)
    {
        var warehouse = ResourceWarehouse.Instance;
        lacksMaterials = warehouse?.HasResources(materials) == false;
        if (lacksMaterials || !TrySpendMoney(money))
            return false;
        // Whoever heard of the money may have used them up.
        lacksMaterials = warehouse?.TrySpendResources(materials) == false;
        if (lacksMaterials)
            AddMoneyUntracked(money);
        return !lacksMaterials;
    }

    public bool TrySpendGems(int amount)
    {
        if (amount <= 0)
            return true;
        if (Gems < amount)
            return false;
        Gems -= amount;
        DoublePress.Paid();
        OnGemsChanged.Raise(Gems);
        OnCurrencyFlow.Raise(CurrencyType.Hard, -amount);
        GameSfx.Play2D("money_spend", 0.9f, SoundInterval);
        return true;
    }

    public bool TrySpendChips(int amount)
    {
        if (amount <= 0)
            return true;
        if (Chips < amount)
            return false;
        Chips -= amount;
        OnChipsChanged.Raise(Chips);
        OnCurrencyFlow.Raise(CurrencyType.Chips, -amount);
        return true;
    }

    public bool TrySpend(CurrencyType currency, int amount)
    {
        switch (currency)
        {
            case CurrencyType.Soft:
                return TrySpendMoney(amount);
            case CurrencyType.Hard:
                return TrySpendGems(amount);
            case CurrencyType.Chips:
                return TrySpendChips(amount);
            case CurrencyType.Real:
                Log.Error("[PlayerWallet] TrySpend(Real) не поддерживается! Используйте IAPManager.PurchaseProduct().");
                return false;
            default:
                return false;
        }
    }

    public void Add(CurrencyType currency, int amount)
    {
        switch (currency)
        {
            case CurrencyType.Soft:
                AddMoney(amount);
                break;
            case CurrencyType.Hard:
                AddGems(amount);
                break;
            case CurrencyType.Chips:
                AddChips(amount);
                break;
            case CurrencyType.Real:
                Log.Warning("[PlayerWallet] Add(Real) не применимо — реальные деньги не хранятся в кошельке.");
                break;
        }
    }

    // For saved progress and developer commands: they are no flow of money.

    public void SetMoney(int amount)
    {
        Money = Math.Max(0, amount);
        OnMoneyChanged.Raise(Money);
    }

    public void SetGems(int amount)
    {
        Gems = Math.Max(0, amount);
        OnGemsChanged.Raise(Gems);
    }

    public void SetChips(int amount)
    {
        Chips = Math.Max(0, amount);
        OnChipsChanged.Raise(Chips);
    }

    public void SetLifetimeEarned(long value) => LifetimeEarned = Math.Max(0, value);

    private static int Sum(int balance, int amount) => (int)Math.Min((long)balance + amount, int.MaxValue);
}
