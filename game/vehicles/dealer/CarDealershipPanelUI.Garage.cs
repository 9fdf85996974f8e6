/*
 * Shows how full the garage is, sells the next spot, and handles two separate colour choices. The
 * purchase colour lives in SelectedPurchasePaintIndex, which the terminal reads when it makes the
 * new vehicle. The repaint colour lives in _repaintSelectedIndex and belongs to the vehicle in
 * _repaintTargetId, which SetupRepaintBlock picks when the window opens. The refresh methods read
 * garage, wallet and paint anew, so they can be called after any change.
 */
namespace Quarnby;

// The player's own side: room in the garage, and the colours of the new vehicle and of the one that is driven.
public sealed partial class CarDealershipPanelUI
{
    public Label garageInfoText = null!;
    public Button expandGarageButton = null!;
    public Label expandGarageButtonText = null!;

    /// <summary>The goods that the next spot takes beside its money.</summary>
    public Label expandGarageResourcesText = null!;

    public PaintSwatchRowUI purchasePaintRow = null!;
    public Label purchasePaintTitleText = null!;

    public Node repaintBlock = null!;
    public Label repaintTargetText = null!;
    public PaintSwatchRowUI repaintSwatchRow = null!;
    public Button repaintButton = null!;
    public Label repaintButtonText = null!;

    /// <summary>
    /// Null or empty when there is nothing to repaint; the block is hidden then, and the button's
    /// methods return early.
    /// </summary>
    private string? _repaintTargetId;
    private int _repaintSelectedIndex;

    /// <summary>The colour of the next vehicle that is bought.</summary>
    public int SelectedPurchasePaintIndex { get; private set; }

    private static int PaintCost => GameBalanceConfig.Instance.vehiclePaintCost;

    /// <summary>With its number from the second one of a model on.</summary>
    public static string ResolveVehicleDisplayName(string instanceId)
    {
        var name = GarageManager.Instance?.GetVehicleData(instanceId)?.LocalizedName ?? VehicleIdentity.ModelIdOf(instanceId);
        // For "truck", then the separator, then "3", the separator is found at 5 and the text from
        // 6 on is read as 3, so the name gets that number. Without a separator, or with something
        // other than a number behind it, the result is 0 and the name stays plain, as it does for
        // 1.
        var number =
            instanceId.IndexOf(VehicleIdentity.Separator) is >= 0 and var at && int.TryParse(instanceId.AsSpan(at + 1), out var n) ? n : 0;
        return number > 1 ? Loc.Line($"{name} {Loc.Get("common_number", number)}") : name;
    }

    private void RefreshGarageInfo()
    {
        var garage = GarageManager.Instance;
        garageInfoText.ShowOrHide(
            garage is null ? null : Loc.GetOr("dealer_garage_info", "Гараж: {0}/{1}", garage.VehicleCount, garage.UnlockedSlots)
        );
        var (cost, offersSlot) = (0, false);
        // The next spot is offered only when no spot is free. A missing garage fails the pattern
        // too, so offersSlot being true means that garage isn't null, which the lines below rely
        // on.
        if (garage is { HasFreeSpot: false })
            offersSlot = garage.GetNextSlotInfo(out cost, out _, out _, out _, out _);
        expandGarageButton.Node.IsActive = offersSlot;
        // CanPurchaseNextSlot decides only whether the button is ready, not whether it is shown:
        // the player still sees the price and the goods to collect.
        expandGarageButton.IsReady = offersSlot && garage!.CanPurchaseNextSlot(out _);
        expandGarageResourcesText.ShowOrHide(offersSlot ? garage!.BuildNextSlotResourcesLine() : null);
        if (offersSlot)
            expandGarageButtonText.Text = Loc.GetOr("dealer_expand_garage", "Расширить гараж — ${0}", $"{cost:N0}");
    }

    private void OnExpandGarageClicked()
    {
        if (GarageManager.Instance is not { } garage)
            return;
        // Nothing is redrawn here. OnGarageSlotPurchased refreshes the count, the button and the
        // cards when the garage reports its new spot.
        if (garage.TryPurchaseNextSlot(out var error))
        {
            ShowMessage(Loc.GetOr("garage_slot_bought_toast", "Куплено новое место!"), 2);
            return;
        }
        ShowMessage(error ?? "", 2.5f);
        GaragePanelUI.TrackSlotMoneyShortfall("dealer_garage_slot");
    }

    private void ShowPurchasePaint()
    {
        // A newly shown model starts in its factory colour, so a colour picked for one model isn't
        // carried to the next. The index is reset before the picture is drawn, since the picture
        // reads it.
        SelectedPurchasePaintIndex = VehiclePaint.FactoryIndex;
        purchasePaintRow.Build(OnPurchasePaintSelected, VehiclePaint.FactoryIndex);
        purchasePaintRow.ShowFactoryColorOf(SelectedVehicle);
        purchasePaintTitleText.Text = Loc.GetOr("dealer_paint_new_color", "Цвет новой машины");
        ShowVehiclePicture();
    }

    private void OnPurchasePaintSelected(int index)
    {
        SelectedPurchasePaintIndex = index;
        ShowVehiclePicture();
    }

    private void ShowVehiclePicture() => vehicleImage.ShowOrHide(SelectedVehicle?.PictureIn(SelectedPurchasePaintIndex));

    private void SetupRepaintBlock()
    {
        // Without a paint manager the target is null, and the method returns before it uses the
        // manager. That check is what the null-forgiving access further down leans on.
        _repaintTargetId = VehiclePaintManager.Instance is null ? null : VehicleIdentity.IdOf(GarageManager.Instance?.ActiveVehicle);
        repaintBlock.IsActive = !string.IsNullOrEmpty(_repaintTargetId);
        if (string.IsNullOrEmpty(_repaintTargetId))
            return;
        repaintTargetText.Text = Loc.GetOr("dealer_paint_target", "Покраска: {0}", ResolveVehicleDisplayName(_repaintTargetId));
        // Starting from the colour the vehicle has now makes the button say first that this is the
        // current colour, until another swatch is chosen.
        _repaintSelectedIndex = VehiclePaintManager.Instance!.GetPaintIndex(_repaintTargetId);
        repaintSwatchRow.Build(OnRepaintSwatchSelected, _repaintSelectedIndex);
        repaintSwatchRow.ShowFactoryColorOf(GarageManager.Instance?.GetVehicleData(_repaintTargetId));
        RefreshRepaintButton();
    }

    private void OnRepaintSwatchSelected(int index)
    {
        _repaintSelectedIndex = index;
        RefreshRepaintButton();
    }

    /// <summary>
    /// At a cost of 300 and 200 in the wallet, another colour disables the button, says that money
    /// is lacking and records the shortfall. The current colour disables it as well but records
    /// nothing, as there is nothing to buy.
    /// </summary>
    private void RefreshRepaintButton()
    {
        if (string.IsNullOrEmpty(_repaintTargetId) || VehiclePaintManager.Instance is not { } paints)
            return;
        var isCurrent = paints.GetPaintIndex(_repaintTargetId) == _repaintSelectedIndex;
        var (wallet, cost) = (PlayerWallet.Instance, PaintCost);
        // A missing wallet counts as one that can't pay.
        var canAfford = wallet is not null && wallet.Money >= cost;
        repaintButton.IsInteractable = canAfford && !isCurrent;
        if (!canAfford && !isCurrent)
            MonetizationAnalytics.TrackShortfallOnce("money", "dealer_paint", cost, wallet?.Money ?? 0, this);
        repaintButtonText.Text =
            isCurrent ? Loc.GetOr("dealer_paint_is_current", "Это текущий цвет")
            : canAfford ? Loc.GetOr("dealer_paint_button", "Покрасить — ${0}", $"{cost:N0}")
            : Loc.Get("dealer_not_enough_money");
    }

    private void OnRepaintClicked()
    {
        // Asked again before any money is taken, since the button may have been drawn earlier.
        // Without the last condition the player could pay for the colour that the vehicle already
        // has.
        if (
            VehiclePaintManager.Instance is not { } paints
            || string.IsNullOrEmpty(_repaintTargetId)
            || paints.GetPaintIndex(_repaintTargetId) == _repaintSelectedIndex
        )
            return;
        // Comparing with true makes a missing wallet fail like an empty one. The paint is set only
        // after the money is gone.
        if (PlayerWallet.Instance?.TrySpendMoney(PaintCost) != true)
        {
            ShowMessage(Loc.Get("dealer_not_enough_money"), 2);
            return;
        }
        // Saved at once, unlike the paint of a new vehicle, which waits for the save that ends the
        // purchase.
        paints.SetPaint(_repaintTargetId, _repaintSelectedIndex, save: true);
        GameSfx.Play2D("garage_slot_buy", 0.6f);
        ShowMessage(Loc.GetOr("dealer_paint_done", "Машина покрашена!"), 2);
        // The chosen index is now the current one, so this turns the button off and a second press
        // can't charge again.
        RefreshRepaintButton();
    }
}
