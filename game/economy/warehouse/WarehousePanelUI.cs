namespace Quarnby;

/// <summary>The window of the <see cref="BarrelWarehouse"/>: a slot for each place, and the sale of one barrel or of all.</summary>
public sealed class WarehousePanelUI : WindowPanel
{
    public WarehouseSlotUI[] slots = [];
    public Label countText = null!;
    public Button sellOneButton = null!,
        sellAllButton = null!;
    public SellPopupUI sellPopup = null!;

    private int _selectedIndex = -1;

    /// <summary>The barrels, and the money that was paid for them.</summary>
    public Signal<int, int> OnSold { get; } = new();

    private static int Count => BarrelWarehouse.Instance?.BarrelCount ?? 0;

    protected override void Prepare()
    {
        Listen(sellOneButton.Clicked, () => sellPopup.OpenSingle(PriceOf(1), SellOne));
        Listen(sellAllButton.Clicked, () => sellPopup.OpenAll(PriceOf(Count), SellAll));
    }

    protected override void ListenWhileOpen(Subscriptions events) => events.Listen(BarrelWarehouse.Instance?.OnChanged, Changed);

    public void Open()
    {
        ShowWindow();
        Refresh();
    }

    public override void Close()
    {
        sellPopup.Close();
        base.Close();
    }

    public void Refresh()
    {
        if (BarrelWarehouse.Instance is not { } warehouse)
            return;
        _selectedIndex = Math.Min(_selectedIndex, Count - 1);
        countText.Text = $"{Count}/{warehouse.Capacity}";
        for (var i = 0; i < slots.Length; i++)
            slots[i].Setup(hasBarrel: i < Count, isSelected: i == _selectedIndex, Select, i);
        // Nothing is given away where nobody would pay.
        var isPaid = PlayerWallet.Instance is not null && PriceOf(1) > 0;
        sellOneButton.IsInteractable = isPaid && _selectedIndex >= 0;
        sellAllButton.IsInteractable = isPaid && Count > 0;
    }

    private static int PriceOf(int barrels) => OilPriceManager.Instance?.CalculateSalePrice(barrels) ?? 0;

    private void Changed(int count, int capacity) => Refresh();

    private void Select(int index)
    {
        _selectedIndex = index < Count ? index : -1;
        Refresh();
    }

    private void SellOne()
    {
        if (BarrelWarehouse.Instance is { } warehouse && warehouse.TrySellOne(out var money))
            OnSold.Raise(1, money);
    }

    private void SellAll()
    {
        if (BarrelWarehouse.Instance is { BarrelCount: > 0 and var barrels } warehouse)
            OnSold.Raise(barrels, warehouse.SellAll());
    }
}
