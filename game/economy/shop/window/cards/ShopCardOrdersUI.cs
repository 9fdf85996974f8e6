/*
 * Sells a small or a big pack of orders for gems, with amounts and prices taken from the balance
 * config by packSize. A tap asks the player through AskForGems, and its callback Deliver adds the
 * orders and saves, or gives the gems back if the contracts are gone by then.
 */
namespace Quarnby;

/// <summary>Orders for gems.</summary>
public sealed class ShopCardOrdersUI : ShopCardBase
{
    private const string Source = "shop_orders_pack";

    public enum OrderPackSize
    {
        Small = 0,
        Big = 1,
    }

    public OrderPackSize packSize;
    public Label nameText = null!,
        amountText = null!,
        discountText = null!;
    public Node discountRoot = null!;
    public Func<string, Sprite?> pictureOf = null!;

    public override string ProductKey => IsBig ? "orders_big" : "orders_small";

    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;
    private bool IsBig => packSize == OrderPackSize.Big;
    private int OrdersAmount => IsBig ? Balance.orderPackBigOrders : Balance.orderPackSmallOrders;
    private int GemsCost => IsBig ? Balance.orderPackBigGems : Balance.orderPackSmallGems;
    /// <summary>
    /// Both numbers must be positive, so a zero in the config takes the pack off sale in Refresh
    /// and in the tap handler alike.
    /// </summary>
    private bool IsOnSale => OrdersAmount > 0 && GemsCost > 0;

    public override void Refresh()
    {
        nameText.Text = Loc.GetOr("econ_orders_pack_name", "Ордера ×{0}", OrdersAmount);
        (amountText.Text, priceText.Text) = ($"{OrdersAmount:N0}", $"{GemsCost:N0}");
        // Only the big pack can show a discount; one below the shown minimum is passed as null.
        var discount = IsBig ? ShopValueMath.BigOrdersPackDiscountPercent() : 0;
        var less = discount >= ShopValueMath.MinShownBonusPercent ? Loc.GetOr("shop3_discount_pct", "-{0}%", discount) : null;
        ShowLine(discountRoot, discountText, less);
        ApplyAvailability(IsOnSale && ContractManager.Instance is not null);
    }

    protected override void OnBuyPressed()
    {
        if (!IsOnSale)
            return;
        if (ContractManager.Instance is null)
        {
            Notify(ShopTexts.OnlyInGame, NoticeSeconds);
            return;
        }
        // Read once, so that the question, the price and the delivery use the same numbers even if
        // the config changes while the question is open.
        var (orders, gems) = (OrdersAmount, GemsCost);
        var description = Loc.GetOr(
            "econ_orders_pack_desc",
            "Получить {0} орд.? Ордера оплачивают автоматизацию (рейсы водителей, дист. заправку) и импорт в порту.",
            orders
        );
        AskForGems(Loc.GetOr("econ_orders_pack_title", "Пак ордеров"), description, gems, () => Deliver(orders, gems), Source);
    }

    protected override Sprite? DrawArt() => pictureOf(ProductKey);

    private void Deliver(int orders, int gems)
    {
        // Checked again because the callback runs later than the tap. Without a contract manager
        // there is nowhere to put the orders, so the same number of gems goes back to the wallet.
        if (ContractManager.Instance is not { } contracts)
        {
            PlayerWallet.Instance?.AddGems(gems);
            return;
        }
        contracts.AddOrders(orders);
        SaveManager.Instance?.QuickSave();
        Celebrate(Loc.GetOr("econ_orders_pack_done", "+{0} орд.!", orders));
    }
}
