namespace Quarnby.Tests;

public sealed class WalletTests : IDisposable
{
    private readonly Run _run = new();
    private readonly PlayerWallet _wallet;
    private readonly List<string> _heard = [];

    public WalletTests()
    {
        _wallet = _run.Scene.Add("wallet").Add<PlayerWallet>();
        _wallet.SetMoney(100);
        _wallet.OnMoneyChanged.Join(m => _heard.Add($"money {m}"));
        _wallet.OnCurrencyFlow.Join((currency, amount) => _heard.Add($"{currency} {amount}"));
    }

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Money_is_spent_whole_or_not_at_all()
    {
        Assert.False(_wallet.TrySpendMoney(101));
        Assert.True(_wallet.TrySpendMoney(0));
        Assert.True(_wallet.TrySpendMoney(-5));
        Assert.Empty(_heard);
        Assert.True(_wallet.TrySpendMoney(100));
        Assert.Equal(["money 0", "Soft -100"], _heard);
    }

    [Fact]
    public void Only_what_is_earned_counts_as_earned()
    {
        _wallet.OnMoneyChanged.Join(_ => _heard.Add($"earned {_wallet.LifetimeEarned}"));
        _wallet.AddMoney(5);
        _wallet.AddMoneyUntracked(7);
        _wallet.SetMoney(-1);
        Assert.Equal(["money 105", "earned 5", "Soft 5", "money 112", "earned 5", "Soft 7", "money 0", "earned 5"], _heard);
    }

    [Fact]
    public void Balances_stop_at_the_top_instead_of_turning_negative()
    {
        _wallet.AddMoney(int.MaxValue);
        _wallet.AddGems(int.MaxValue);
        _wallet.AddChips(int.MaxValue - 7);
        _wallet.AddChips(10);
        Assert.Equal((int.MaxValue, int.MaxValue, int.MaxValue), (_wallet.Money, _wallet.Gems, _wallet.Chips));
        Assert.Equal("Chips 10", _heard[^1]);
    }

    [Fact]
    public void One_failing_listener_breaks_no_payment()
    {
        using var log = new CaughtLog();
        _wallet.OnMoneyChanged.Join(_ => throw new InvalidOperationException("panel gone"));
        Assert.True(_wallet.TrySpendMoney(40));
        Assert.Equal("Soft -40", _heard[^1]);
        Assert.Single(log.Errors);
    }

    [Fact]
    public void Real_money_is_no_balance()
    {
        using var log = new CaughtLog();
        Assert.True(_wallet.CanAfford(CurrencyType.Real, 1_000_000));
        Assert.Equal(0, _wallet.GetBalance(CurrencyType.Real));
        Assert.False(_wallet.TrySpend(CurrencyType.Real, 1));
        Assert.Contains("TrySpend(Real)", Assert.Single(log.Errors));
    }
}
