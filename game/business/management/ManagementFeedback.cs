/*
 * Gives the management pages their shared answers to a press: a toast, a deferred save, a
 * shortfall report or a marker on the minimap. Each call looks up the manager it needs at that
 * moment and holds no state. If the manager is missing the call does nothing, and money counts as
 * 0.
 */
namespace Quarnby;

/// <summary>What the pages of the management window do after a press.</summary>
internal static class ManagementFeedback
{
    private const float SaveDelay = 3;

    public static int Money => PlayerWallet.Instance?.Money ?? 0;

    public static void Toast(string? text) => HudHintToastUI.Instance?.Show(text);

    public static void ToastNeedMoney(int need) => Toast(Loc.GetOr("mgmt_need_money", "Не хватает денег: нужно ${0}", $"{need:N0}"));

    public static void ToastDriverOnRun() =>
        Toast(Loc.GetOr("garage_driver_on_delivery_err", "Водитель в рейсе — снять можно после возвращения"));

    public static void RequestSave() => SaveManager.Instance?.RequestDeferredSave(SaveDelay);

    /// <summary>
    /// Asking for none succeeds even without a ContractManager; asking for one or more then fails,
    /// as null == true is false.
    /// </summary>
    public static bool HasOrders(int orders) => orders < 1 || ContractManager.Instance?.HasOrders(orders) == true;

    public static void TrackMoneyShortfall(string source, int need)
    {
        // Without a wallet nothing is reported, rather than a balance of 0.
        if (PlayerWallet.Instance is { } wallet)
            MonetizationAnalytics.TrackShortfall("money", source, need, wallet.Money);
    }

    public static void TrackOrdersShortfall(string source, int need)
    {
        if (ContractManager.Instance is { } contracts)
            MonetizationAnalytics.TrackShortfall("orders", source, need, contracts.Orders);
    }

    /// <summary>The window makes way for the minimap, which leads there.</summary>
    public static void LeadTo(Node target)
    {
        MinimapUI.Instance?.SetDynamicMarker(target);
        ManagementPanelUI.Instance?.Close();
    }
}
