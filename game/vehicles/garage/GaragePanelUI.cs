namespace Quarnby;

/// <summary>
/// The garage's window: the parked vehicles and the spots. Whatever the player does with a vehicle of theirs goes through one
/// of its requests. The layout decides how it looks: cards with details, or one row for each spot.
/// </summary>
public sealed partial class GaragePanelUI : WindowPanel
{
    private const float CardScreenMargin = 24,
        WaitingNoticeSeconds = 6;

    public Label slotsCountText = null!;
    public Label? playerMoneyText;

    /// <summary>One row for each spot, in a layout that has these instead of the cards.</summary>
    public RowList<GarageSlotRowUI>? slotRows;

    /// <summary>Asks before anything is sold or bought.</summary>
    public WindowFrame confirmRoot = null!;
    public Label confirmText = null!;
    public Button confirmYesButton = null!;

    /// <summary>Sells the next spot.</summary>
    public BuildingUpgradeBlockUI upgradeBlock = null!;
    public Button upgradeGemsButton = null!;
    public Label upgradeGemsButtonText = null!;

    // Cards with details.
    public Label? vehiclesCountText;
    public RowList<GarageVehicleCardUI> vehicleCards = null!;
    public RowList<GarageSpotCardUI> spotCards = null!;
    public ScrollView vehicleListScroll = null!;
    public GarageVehicleDetailsUI details = null!;

    public float fadeInDuration = 0.25f,
        fadeOutDuration = 0.15f;

    private float _cardBaseScale = 1;

    public bool HasUpgradeBlock => upgradeBlock.Live is not null;
    public Label titleText => window.title;
    public Rectangle cardRoot => window.card;
    public Node vehicleCardTemplate => vehicleCards.Template.Node;
    public Node spotCardTemplate => spotCards.Template.Node;
    public Node? vehicleListContent => vehicleCardTemplate.Parent;
    public Node? slotRowPrefab => slotRows?.Template.Node;
    public Node? slotsContainer => slotRowPrefab?.Parent;
    public Button confirmNoButton => confirmRoot.closeButton;

    protected override WindowFade Fade => new(fadeInDuration, fadeOutDuration, Ease.OutCubic);

    private bool ShowsCards => slotRows is null;

    protected override void Prepare()
    {
        Listen(confirmYesButton.Clicked, OnConfirmYes);
        Listen(confirmNoButton.Clicked, HideConfirm);
        Listen(upgradeGemsButton.Clicked, RequestBuySlotWithGems);
        details.Init(this);
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        var (garage, staff) = (GarageManager.Instance, StaffManager.Instance);
        events.Listen(garage?.OnVehicleAdded, VehiclesChanged);
        events.Listen(garage?.OnVehicleRemoved, VehiclesChanged);
        events.Listen(garage?.OnSlotPurchased, SlotPurchased);
        events.Listen(PlayerWallet.Instance?.OnMoneyChanged, MoneyChanged);
        events.Listen(ResourceWarehouse.Instance?.OnResourceChanged, ResourceChanged);
        events.Listen(staff?.OnDriverAssigned, DriverAssigned);
        events.Listen(staff?.OnDriverUnassigned, DriverUnassigned);
        events.Listen(staff?.OnStaffListChanged, RefreshRowsLight);
        events.Listen(staff?.OnDeliveryStarted, DeliveryStarted);
        events.Listen(staff?.OnDeliveryCompleted, DeliveryCompleted);
    }

    public void Open()
    {
        titleText.Text = Loc.GetOr("garage_panel_title", "Гараж");
        HideConfirm();
        DriverPickerPopupUI.Instance?.Close();
        ShowWindow();
        RebuildAll();
        StartKeysAt(details.repairButton is { IsReady: true, IsUsable: true } repair ? repair : null);
        if (GarageManager.Instance?.WaitingVehiclesNotice is { } notice)
            ShowToast(notice, WaitingNoticeSeconds);
        upgradeBlock.Refresh();
        FitCardToCanvas();
        cardRoot.ScaleTo(_cardBaseScale, 0.2f, from: 0.94f * _cardBaseScale).With(Ease.OutBack);
    }

    public override void Close()
    {
        if (!IsOpen)
            return;
        HideConfirm();
        DriverPickerPopupUI.Instance?.Close();
        base.Close();
    }

    private void FitCardToCanvas()
    {
        var room = panelRoot.Rect.Size - new Vector2(2 * CardScreenMargin);
        var size = cardRoot.Size;
        if (room.X <= 0 || room.Y <= 0 || size.X <= 0 || size.Y <= 0)
            return;
        _cardBaseScale = Math.Clamp(Math.Min(room.X / size.X, room.Y / size.Y), 0.5f, 1);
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
