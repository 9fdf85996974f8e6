using System.Diagnostics.CodeAnalysis;

namespace Quarnby;

/// <summary>Sections of the big warehouse are rented in order, once and for good. Each adds the same to the one capacity.</summary>
public static class WarehouseRentService
{
    public const string AnalyticsSource = "warehouse_rent";

    public static bool IsReady => ResourceWarehouse.Instance is not null && PlayerWallet.Instance is not null;
    public static IReadOnlyList<int> MoneyCosts => GameBalanceConfig.Instance.warehouseRentMoneyCosts;
    public static IReadOnlyList<int> GemsCosts => GameBalanceConfig.Instance.warehouseRentGemsCosts;
    public static int MaxSections => MoneyCosts.Count;
    public static int RentedSections => ResourceWarehouse.Instance?.RentedSections ?? 0;
    public static bool IsMaxed => RentedSections >= MaxSections;

    internal static string Unavailable => Loc.GetOr("wh_rent_err_unavailable", "Аренда сейчас недоступна");
    internal static string AllRented => Loc.GetOr("wh_rent_all_done", "Все секции арендованы");

    /// <param name="index">From 0; the player counts from 1.</param>
    public static bool GetSectionCost(int index, out int money, out int gems)
    {
        var exists = index >= 0 && index < MaxSections;
        money = exists ? Math.Max(0, MoneyCosts[index]) : 0;
        gems = exists ? Math.Max(0, GemsCosts.ElementAtOrDefault(index)) : 0;
        return exists;
    }

    public static bool GetNextCost(out int money, out int gems) => GetSectionCost(RentedSections, out money, out gems);

    public static bool CanRent([NotNullWhen(false)] out string? reason)
    {
        reason =
            !IsReady ? Unavailable
            : IsMaxed ? AllRented
            : null;
        return reason is null;
    }

    /// <summary>As <see cref="Rent"/>, and gives the paid gems back when that fails.</summary>
    public static bool TryRentNext(int expectedRented, int gemsPaid, [NotNullWhen(false)] out string? error)
    {
        if (Rent(expectedRented, gemsPaid, out error))
            return true;
        if (gemsPaid > 0)
            PlayerWallet.Instance?.AddGems(gemsPaid);
        return false;
    }

    /// <param name="expectedRented">The count that the player saw when deciding.</param>
    /// <param name="gemsPaid">What the caller has taken already; with 0 the gems are taken here.</param>
    public static bool Rent(int expectedRented, int gemsPaid, [NotNullWhen(false)] out string? error)
    {
        if (!CanRent(out error))
            return false;
        GetNextCost(out var money, out var gems);
        error =
            expectedRented != RentedSections || (gemsPaid > 0 && gemsPaid != gems)
                ? Loc.GetOr("wh_rent_err_changed", "Секция уже арендована")
                : Pay(PlayerWallet.Instance!, money, gemsPaid > 0 ? 0 : gems);
        if (error is not null)
            return false;
        ResourceWarehouse.Instance!.AddRentedSection();
        GameSfx.Play2D("building_upgrade");
        SaveManager.Instance?.QuickSave();
        LeaderboardManager.Instance?.RecalculatePlayerNetWorth();
        Report(money, gems);
        return true;
    }

    /// <summary>Sections beyond a list that was shortened count as its last one.</summary>
    public static long GetNetWorthValue()
    {
        var factor = GameBalanceConfig.Instance.warehouseRentNetWorthFactor;
        if (factor <= 0 || MaxSections == 0)
            return 0;
        var paid = Enumerable.Range(0, RentedSections).Sum(static i => (long)Math.Max(0, MoneyCosts[Math.Min(i, MaxSections - 1)]));
        return (long)(paid * (double)factor);
    }

    /// <summary>Takes both or neither, and then says why not.</summary>
    private static string? Pay(PlayerWallet wallet, int money, int gems)
    {
        if (wallet.Money < money)
            return Loc.GetOr("mgmt_err_no_money", "Недостаточно денег");
        if (gems > 0 && !wallet.TrySpendGems(gems))
            return Loc.GetOr("trader_err_no_gems", "Не хватает слитков");
        wallet.TrySpendMoney(money);
        return null;
    }

    private static void Report(int money, int gems)
    {
        EconomyAnalytics.SpendPending(AnalyticsSource, $"section_{RentedSections}");
        AnalyticsManager.Track(
            AnalyticsSource,
            AnalyticsParam.Of("section", RentedSections),
            AnalyticsParam.Of("money", money),
            AnalyticsParam.Of("gems", gems),
            AnalyticsParam.Of("capacity", ResourceWarehouse.Instance!.Capacity)
        );
    }
}
