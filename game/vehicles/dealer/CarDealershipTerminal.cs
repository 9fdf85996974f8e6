namespace Quarnby;

/// <summary>
/// A showroom: it knows what it sells, who may buy it and why not, takes the price and hands over the vehicle. The player sees
/// it through its panel.
/// </summary>
public sealed partial class CarDealershipTerminal : Component
{
    private static readonly List<CarDealershipTerminal> Enabled = new(2);

    public CarDealershipPanelUI? panelUI;
    public VehicleData?[] vehicles = [];

    /// <summary>Where bought vehicles appear; none: at the terminal itself.</summary>
    public Node? spawnPoint;
    public string dealershipName = "Автосалон «Мотор»";

    private Action? _onClosed;
    private bool _isVisited;

    /// <summary>The model, and its vehicle unless that waits for a spot.</summary>
    public static Signal<VehicleData, Node?> OnVehiclePurchased { get; } = new();

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        Enabled.Clear();
    }

    protected override void Created() => showcaseCamera.Live?.Priority = 0;

    protected override void Activated()
    {
        Enabled.Add(this);
        WhileActive.Listen(SaveManager.Instance?.OnBeforeQuit, GiveBackOpenPayment);
        WhileActive.Listen(SaveManager.Instance?.OnBeforeSave, DeliverOpenPurchase);
    }

    protected override void Deactivated()
    {
        Enabled.Remove(this);
        _untilAnswer.LeaveAll();
        GiveBackOpenPayment();
        EndShowcaseAtOnce();
        if (_isVisited)
            Close();
    }

    public void Open(Action? onClosed)
    {
        (_onClosed, _isVisited) = (onClosed, true);
        if (_paid is null)
            _isProcessing = false;
        panelUI.Live?.Open(Loc.GetOr("dealer_panel_title", dealershipName), vehicles, OnVehicleSelected, OnCancelClicked);
    }

    public void Close()
    {
        panelUI.Live?.Close();
        EndVisit();
    }

    public void OnCancelClicked() => Close();

    public Node GetSpawnPoint() => spawnPoint.Live ?? Node;

    /// <summary>Some showroom sells a model that this unlock opens.</summary>
    public static bool HasReleasedVehicleFor(string? unlockId) =>
        !string.IsNullOrEmpty(unlockId)
        && Enabled.Exists(t => Array.Exists(t.vehicles, v => v is { IsReleased: true } && v.requiredUnlockId == unlockId));

    /// <summary>Gives back the price of a vehicle that found no place. Money that comes back wasn't earned.</summary>
    public static void RefundVehiclePrice(VehicleData? vehicle)
    {
        if (vehicle is not { EffectivePrice: > 0 } || PlayerWallet.Instance is not { } wallet)
            return;
        var price = vehicle.EffectivePrice;
        if (vehicle.IsChips)
            wallet.AddChips(price);
        else if (vehicle.IsPremium)
            wallet.AddGems(price);
        else
            wallet.AddMoneyUntracked(price);
        Log.Warning(
            $"[CarDealershipTerminal] Машину '{vehicle.vehicleId}' некуда поставить — покупка отменена, "
                + $"возвращено {price} ({vehicle.currencyType})"
        );
    }

    private void EndVisit()
    {
        var onClosed = _onClosed;
        (_onClosed, _isVisited) = (null, false);
        onClosed?.Invoke();
    }
}
