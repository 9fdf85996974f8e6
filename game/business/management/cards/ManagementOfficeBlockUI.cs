/*
 * Shows the office's used and free seats as a row of cells, with a button that buys a seat and a
 * block that upgrades the office. Seats and offer each remember what was drawn last, so the
 * frequent money events redraw only what differs. Refresh with force forgets both memories and
 * refreshes the upgrade block as well; the seat event takes the lighter way.
 */
namespace Quarnby;

/// <summary>The office's seats, and the two ways to more of them.</summary>
public sealed class ManagementOfficeBlockUI : Widget
{
    public Label seatsText = null!,
        buySeatText = null!,
        buySeatHintText = null!;
    public Row seatCellsRoot = null!;
    public RowList<Image> cells = null!;
    public Button buySeatButton = null!;
    public BuildingUpgradeBlockUI upgradeBlock = null!;
    public float seatCellMaxWidth = 26;
    public Color usedSeatColor = new(0.42f, 0.6f, 0.31f),
        freeSeatColor = Color.Black.WithAlpha(0.12f),
        affordableColor = new(0.42f, 0.6f, 0.31f),
        unaffordableColor = new(0.84f, 0.83f, 0.8f),
        affordableLabelColor = Color.White,
        unaffordableLabelColor = new(0.36f, 0.37f, 0.39f);

    private Shown<(int, int)> _shownSeats;
    private Shown<(bool, bool, int)> _shownOffer;

    protected override void Prepare() => Listen(buySeatButton.Clicked, static () => SeatSale.TryBuy());

    // The office tells of a bought seat by this event too.
    protected override void Activated()
    {
        WhileActive.Listen(OfficeManager.Instance?.OnSlotsChanged, SeatsChanged);
        WhileActive.Listen(PlayerWallet.Instance?.OnMoneyChanged, MoneyChanged);
    }

    public void Refresh(bool force)
    {
        // Forgetting what was drawn is what lets a forced call redraw unchanged numbers.
        if (force)
            (_shownSeats, _shownOffer) = (default, default);
        RefreshSeats();
        RefreshBuyButton();
        if (force)
            upgradeBlock.Refresh();
    }

    private void SeatsChanged(int used, int total) => Refresh(force: false);

    /// <summary>
    /// Money has no bearing on the seats, so just the offer is looked at again.
    /// </summary>
    private void MoneyChanged(int money) => RefreshBuyButton();

    private void RefreshSeats()
    {
        // Without an office both numbers are 0.
        var (used, total) = OfficeManager.Instance is { } office ? (office.UsedSlots, office.TotalSlots) : default;
        if (!_shownSeats.Changes((used, total)))
            return;
        seatsText.Text = $"{used} / {total}";
        RefreshSeatCells(used, total);
    }

    private void RefreshSeatCells(int used, int total)
    {
        // The width left for cells once the gaps between them are taken off; one gap fewer than
        // there are seats. It is null if the row has no LayoutItem.
        var room = seatCellsRoot.Node.Get<LayoutItem>()?.Width - (seatCellsRoot.Spacing * (total - 1));
        // Cells shrink to fit but don't grow past the maximum. A row 200 wide with a spacing of 5
        // gives 10 seats 155 / 10 = 15.5 each, while 4 seats would get 46.25 and are held to the
        // default 26. Null or no room, or no seats, falls back on the maximum, which also avoids
        // dividing by zero.
        var width = room > 0 && total > 0 ? Math.Min(seatCellMaxWidth, room.Value / total) : seatCellMaxWidth;
        // Seats are numbered from 0, so with 3 used of 5 the cells 0 to 2 take the used colour.
        cells.Show(
            Enumerable.Range(0, total),
            (cell, seat) => cell.Named($"Seat_{seat}").Width(width).Color = seat < used ? usedSeatColor : freeSeatColor
        );
    }

    private void RefreshBuyButton()
    {
        var (canBuy, affordable, cost) = OfficeManager.Instance is { } office
            ? (office.CanPurchaseWorkplace, office.CanAffordWorkplace(), office.WorkplaceCost)
            : default;
        // Many changes of money leave the answer the same; the button is touched only when the
        // offer itself differs.
        if (!_shownOffer.Changes((canBuy, affordable, cost)))
            return;
        // Being short of money changes the colours but doesn't hide the button, so a press still
        // reaches SeatSale.TryBuy.
        buySeatButton.Show(canBuy);
        buySeatButton.BaseColor = affordable ? affordableColor : unaffordableColor;
        buySeatText.Show(SeatSale.Offer(cost), affordable ? affordableLabelColor : unaffordableLabelColor);
        buySeatHintText.Text = canBuy ? Loc.GetOr("mgmt_buy_seat_or", "или улучшите офис — тоже +1 место") : SeatSale.AllBought;
    }
}
