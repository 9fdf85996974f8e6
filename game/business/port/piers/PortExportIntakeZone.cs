using static Quarnby.PortTradeManager;

namespace Quarnby;

/// <summary>Unloads a vehicle into the export batch unit by unit: its packs first, then its tank.</summary>
public sealed class PortExportIntakeZone : PierBay
{
    public PortExportBerth? berth;
    public Button unloadButton = null!;
    public Label unloadButtonText = null!;

    private Subscriptions _whileTankIsHere = null!;
    private VehicleOilTank? _tank;
    private InteractionOffer _offer = null!;
    private ResourceType _unloadType;
    private int _unloadedThisRun;
    private bool _hasAction;

    public PortExportIntakeZone() => unitDelay = 0.08f;

    protected override void Created()
    {
        base.Created();
        berth ??= Node.GetInParents<PortExportBerth>();
        _whileTankIsHere = NewSubscriptions();
        Listen(unloadButton.Clicked, OnUnloadClicked);
    }

    protected override void Activated()
    {
        base.Activated();
        _offer = OfferWork(InteractionIcon.UnloadWarehouse, OnUnloadClicked);
    }

    /// <summary>Begins a run, or stops the one that is going.</summary>
    public void OnUnloadClicked()
    {
        if (IsTransferring)
            StopUnloading();
        else if (Serving is not { } port)
            return;
        else if (port.TryPickVehicleExport(Cargo, _tank, out _unloadType, out var reason))
            StartTransfer(UnloadNext, unitDelay);
        else
            Hint(Refusal(reason, _unloadType));
    }

    public void StopUnloading() => StopTransfer();

    protected override void VehicleChanged()
    {
        base.VehicleChanged();
        _tank = Vehicle?.GetInChildren<VehicleOilTank>();
        _whileTankIsHere.LeaveAll();
        _whileTankIsHere.Listen(_tank?.OnChanged, OnTankChanged);
    }

    protected override void Refresh(PortTradeManager port)
    {
        _hasAction = port.TryPickVehicleExport(Cargo, _tank, out var type, out var reason) || IsTransferring;
        port.EvaluateExportIntake(type, out var space);
        var units = Math.Min(CountVehicleUnits(type, Cargo, _tank), space);
        unloadButton.Node.IsActive = _hasAction;
        unloadButtonText.Text = _offer.Text = IsTransferring
            ? PortBerthTexts.Stop
            : Loc.GetOr("port_berth_zone_btn", "Выгрузить: {0} ×{1}", PortBerthTexts.Name(type), units);
        statusText.Text = _hasAction ? BatchStatus(port) : Refusal(reason, type);
    }

    // A tanker has no cargo, and is served all the same.
    protected override void ShowOffers(bool isPlayerHere) => _offer.Visible = Serving is not null && _hasAction && IsPlayerAtVehicle;

    protected override void TransferEnded()
    {
        if (_unloadedThisRun < 1)
            return;
        Log.Info($"[PortExportIntakeZone] Выгружено на причал: {_unloadedThisRun} × {_unloadType} (партия {Port?.ExportLoaded})");
        _unloadedThisRun = 0;
        SaveManager.Instance?.QuickSave();
    }

    private static string BatchStatus(PortTradeManager port) =>
        port.ActiveExport is { } good
            ? Loc.GetOr(
                "port_berth_zone_status",
                "Партия: {0} {1}/{2}",
                PortBerthTexts.Name(good.resourceType),
                port.ExportLoaded,
                good.batchUnits
            )
            : Loc.GetOr("port_berth_zone_status_empty", "Партия пуста — годится любой открытый товар");

    private static string Refusal(ExportIntakeState reason, ResourceType type) =>
        reason == ExportIntakeState.NotExportable
            ? Loc.GetOr("port_berth_zone_nothing", "В машине нет товара на экспорт")
            : PortBerthTexts.Reason(reason, type);

    private bool UnloadNext()
    {
        if (Port is not { } port)
            return false;
        var verdict = port.EvaluateExportIntake(_unloadType, out var space);
        if (verdict == ExportIntakeState.Ready && TakeOneUnit(port, space, out var from))
        {
            _unloadedThisRun++;
            berth.Live?.NotifyUnitArrived(from);
            return true;
        }
        if (verdict == ExportIntakeState.BatchFull && CountVehicleUnits(_unloadType, Cargo, _tank) is > 0 and var left)
            Hint(Loc.GetOr("port_berth_zone_full_toast", "Партия собрана — в машине осталось {0}. Отправьте судно у трапа", left));
        return false;
    }

    /// <summary>Only what the batch has room for leaves the vehicle, so the port takes all of it.</summary>
    private bool TakeOneUnit(PortTradeManager port, int space, out Vector3 from)
    {
        if (Cargo.Live is { } cargo && cargo.PeekPackUnits(_unloadType) <= space && cargo.TryGetFirstPackPosition(_unloadType, out from))
            return port.AddExportUnits(_unloadType, cargo.RemoveOnePack(_unloadType)) > 0;
        from = _tank.Live?.InletPosition ?? default;
        return _tank.Live is { } tank && tank.Product == _unloadType && port.AddExportUnits(_unloadType, tank.RemoveUnits(1)) > 0;
    }

    private void OnTankChanged(int units, int capacity) => MarkDirty();
}
