namespace Quarnby;

/// <summary>
/// The garage's window: the parked vehicles and the spots. Whatever the player does with a vehicle of theirs goes through one
/// of its requests. The layout decides how it looks: cards with details, or one row for each spot.
/// </summary>
public sealed partial class GaragePanelUI : Component
{
    private const float CardScreenMargin = 24,
        WaitingNoticeSeconds = 6;

    public Node? panelRoot;
    public AlphaGroup? canvasGroup;
    public Label? titleText,
        slotsCountText,
        playerMoneyText;
    public Button? closeButton,
        backdropButton;

    // One row for each spot.
    public Node? slotsContainer,
        slotRowPrefab;

    /// <summary>Asks before anything is sold or bought.</summary>
    public Node? confirmRoot;
    public Label? confirmText;
    public Button? confirmYesButton,
        confirmNoButton;

    /// <summary>Sells the next spot.</summary>
    public BuildingUpgradeBlockUI? upgradeBlock;
    public Button? upgradeGemsButton;
    public Label? upgradeGemsButtonText;

    // Cards with details.
    public Rectangle? cardRoot;
    public Label? vehiclesCountText;
    public Node? vehicleListContent,
        vehicleCardTemplate,
        spotCardTemplate;
    public ScrollView? vehicleListScroll;
    public GarageVehicleDetailsUI? details;
    public DriverPickerPopupUI? driverPicker;

    public float fadeInDuration = 0.25f,
        fadeOutDuration = 0.15f;

    private GarageManager? _garage;
    private PlayerWallet? _wallet;
    private ResourceWarehouse? _warehouse;
    private StaffManager? _staff;
    private bool _subscribed;
    private float _cardBaseScale = 1;

    public bool IsOpen => panelRoot.Live is { IsActive: true };
    public bool HasUpgradeBlock => upgradeBlock is not null;
    private bool ShowsCards => vehicleCardTemplate is not null && vehicleListContent is not null && details is not null;

    protected override void Created()
    {
        panelRoot?.IsActive = false;
        confirmRoot?.IsActive = false;
        closeButton.Live?.Clicked = Close;
        backdropButton.Live?.Clicked = Close;
        confirmYesButton.Live?.Clicked = OnConfirmYes;
        confirmNoButton.Live?.Clicked = HideConfirm;
        upgradeGemsButton.Live?.Clicked = RequestBuySlotWithGems;
        vehicleCardTemplate?.IsActive = false;
        spotCardTemplate?.IsActive = false;
        RemovePreviewCopies();
        details?.Init(this);
    }

    protected override void Destroyed() => Unsubscribe();

    public void Open()
    {
        if (panelRoot.Live is not { } root)
            return;
        titleText.Live?.Text = Loc.GetOr("garage_panel_title", "Гараж");
        HideConfirm();
        driverPicker.Live?.Close();
        Subscribe();
        root.IsActive = true;
        RebuildAll();
        if (GarageManager.Instance?.WaitingVehiclesNotice is { } notice)
            ShowToast(notice, WaitingNoticeSeconds);
        upgradeBlock.Live?.Refresh();
        FitCardToCanvas(root);
        cardRoot.Live?.ScaleTo(_cardBaseScale, 0.2f, from: 0.94f * _cardBaseScale).With(Ease.OutBack);
        if (canvasGroup.Live is not { } group)
            return;
        (group.CatchesTaps, group.IsInteractable) = (true, true);
        // It replaces a fade-out that still runs, which would hide the window again.
        group.FadeTo(1, fadeInDuration, from: 0);
    }

    public void Close()
    {
        if (!IsOpen)
            return;
        HideConfirm();
        driverPicker.Live?.Close();
        Unsubscribe();
        if (canvasGroup.Live is not { } group)
        {
            panelRoot!.IsActive = false;
            return;
        }
        (group.CatchesTaps, group.IsInteractable) = (false, false);
        group.FadeTo(0, fadeOutDuration, from: 1).Then(() => panelRoot.Live?.IsActive = false);
    }

    private void FitCardToCanvas(Node root)
    {
        if (cardRoot.Live is not { } card)
            return;
        var (room, size) = (root.Rect.Size - new Vector2(2 * CardScreenMargin), card.Size);
        if (room.X <= 0 || room.Y <= 0 || size.X <= 0 || size.Y <= 0)
            return;
        _cardBaseScale = Math.Clamp(Math.Min(room.X / size.X, room.Y / size.Y), 0.5f, 1);
    }

    private void Subscribe()
    {
        if (_subscribed)
            return;
        _subscribed = true;
        (_garage, _wallet, _warehouse, _staff) = (
            GarageManager.Instance,
            PlayerWallet.Instance,
            ResourceWarehouse.Instance,
            StaffManager.Instance
        );
        _garage?.OnVehicleAdded += VehiclesChanged;
        _garage?.OnVehicleRemoved += VehiclesChanged;
        _garage?.OnSlotPurchased += SlotPurchased;
        _wallet?.OnMoneyChanged += MoneyChanged;
        _warehouse?.OnResourceChanged += ResourceChanged;
        _staff?.OnDriverAssigned += DriverAssigned;
        _staff?.OnDriverUnassigned += DriverUnassigned;
        _staff?.OnStaffListChanged += RefreshRowsLight;
        _staff?.OnDeliveryStarted += DeliveryStarted;
        _staff?.OnDeliveryCompleted += DeliveryCompleted;
    }

    private void Unsubscribe()
    {
        if (!_subscribed)
            return;
        _subscribed = false;
        _garage?.OnVehicleAdded -= VehiclesChanged;
        _garage?.OnVehicleRemoved -= VehiclesChanged;
        _garage?.OnSlotPurchased -= SlotPurchased;
        _wallet?.OnMoneyChanged -= MoneyChanged;
        _warehouse?.OnResourceChanged -= ResourceChanged;
        _staff?.OnDriverAssigned -= DriverAssigned;
        _staff?.OnDriverUnassigned -= DriverUnassigned;
        _staff?.OnStaffListChanged -= RefreshRowsLight;
        _staff?.OnDeliveryStarted -= DeliveryStarted;
        _staff?.OnDeliveryCompleted -= DeliveryCompleted;
    }

    private void VehiclesChanged(Node vehicle, int spot) => RebuildAll();

    private void SlotPurchased(int unlockedSlots) => RebuildAll();

    private void MoneyChanged(int money)
    {
        RefreshHeader();
        RefreshRowsLight();
    }

    private void ResourceChanged(ResourceType type, int amount)
    {
        if (type == ResourceType.RepairKit)
            RefreshRowsLight();
    }

    private void DriverAssigned(StaffData driver, string vehicleId) => RefreshRowsLight();

    private void DriverUnassigned(StaffData driver) => RefreshRowsLight();

    private void DeliveryStarted(StaffData driver, OilRigController rig, int barrels) => RefreshRowsLight();

    private void DeliveryCompleted(StaffData driver, string rigId, int barrels) => RefreshRowsLight();

    private static void ShowToast(string? message, float holdSeconds = -1) => HudHintToastUI.Instance?.Show(message, holdSeconds);
}
