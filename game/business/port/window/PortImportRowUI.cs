using static Quarnby.PortTradeManager;

namespace Quarnby;

/// <summary>A good that can be ordered by ship. A button that looks blocked can still be pressed, to learn why.</summary>
public sealed class PortImportRowUI : PortGoodRowUI
{
    public Node cityNeedFrame = null!;
    public Label termsText = null!;
    public Label pierText = null!;
    public Label needText = null!;
    public Button orderButton = null!;
    public ButtonKey orderKey = null!;
    public Label orderCostText = null!;
    public Label noteText = null!;
    public Color orderReadyColor = Theme.Go;
    public Color orderBlockedColor = Theme.Idle;

    private Action<TradeGoodData>? _onOrder;

    public TradeGoodData? Good { get; private set; }

    protected override void Prepare() => Listen(orderButton.Clicked, OnOrderClicked);

    public void Bind(TradeGoodData good, Action<TradeGoodData> onOrder)
    {
        (Good, _onOrder) = (good, onOrder);
        ShowGood(good, good.goodId, good.LocalizedName, PortUI.GoodIcon(good));
        var batch = Loc.GetOr("trade_row_batch", "×{0}", good.batchUnits);
        var minutes = Loc.GetOr("trade_row_minutes", "{0:0} мин", good.deliveryMinutes);
        termsText.Text = Loc.Line($"{batch} · {minutes}");
    }

    public void Refresh(PortTradeManager port)
    {
        if (Good is not { } good)
            return;
        var isOpen = ShowLock(good, port.ExportTrips);
        var (need, stock) = (CityDevelopmentManager.Instance?.GetRemainingNeed(good.goodId) ?? 0, port.GetImportStock(good.goodId));
        cityNeedFrame.IsActive = isOpen && need > 0;
        if (!isOpen)
            return;
        pierText.ShowOrHide(stock > 0 ? Loc.GetOr("trade_row_on_pier", "Причал: {0}", stock) : null);
        needText.ShowOrHide(need > 0 ? Loc.GetOr("trade_row_city_need", "Городу: {0}", need) : null);
        orderCostText.Text = port.GetImportOrderCost(good).ToString();
        ShowOrderState(port.EvaluateImportOrder(good, out _, out _), need);
    }

    private void ShowOrderState(ImportOrderState state, int need)
    {
        orderButton.Node.IsActive = state is ImportOrderState.Ready or ImportOrderState.NoSlot or ImportOrderState.NoOrders;
        orderButton.BaseColor = state == ImportOrderState.Ready ? orderReadyColor : orderBlockedColor;
        noteText.ShowOrHide(
            state != ImportOrderState.NotNeeded ? null
            : need < 1 ? Loc.GetOr("port3_row_by_order", "По заказу мэрии")
            : Loc.GetOr("port3_row_covered", "Мэрии хватает")
        );
    }

    private void OnOrderClicked()
    {
        if (Good is { } good)
            _onOrder?.Invoke(good);
    }
}
