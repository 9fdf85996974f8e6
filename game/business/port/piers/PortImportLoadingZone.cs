namespace Quarnby;

/// <summary>Loads the pier's stock into a vehicle, no more than the city needs, and takes imports back from it.</summary>
public sealed partial class PortImportLoadingZone : PierBay
{
    public PortImportBerth? berth;

    /// <summary>Of a pack's flight into the vehicle.</summary>
    public float flightSeconds = 0.45f,
        jumpPower = 1.8f;

    /// <summary>What the run loads; none while it returns goods.</summary>
    private TradeGoodData? _cascadeGood;
    private int _cascadeUnits;

    public PortImportLoadingZone() => unitDelay = 0.12f;

    private static CityDevelopmentManager.Position? CityLine => CityDevelopmentManager.Instance?.ActiveOrder?.FirstLine;
    private static TradeGoodData? CityNeed => CityLine is { Remaining: > 0 } line ? line.Good : null;
    private PortImportPad? Pad => berth.Live?.Pad;
    private bool IsLoading => IsTransferring && _cascadeGood is not null;
    private bool IsReturning => IsTransferring && _cascadeGood is null;

    protected override void Created()
    {
        base.Created();
        berth ??= Node.GetInParents<PortImportBerth>();
        buttonTemplate.Node.IsActive = false;
        Listen(returnButton.Clicked, OnReturnClicked);
    }

    protected override void Activated()
    {
        base.Activated();
        _loadOffer = OfferWork(InteractionIcon.TakePack, OnLoadOfferClicked);
        _returnOffer = OfferWork(InteractionIcon.UnloadWarehouse, OnReturnClicked, priority: -1);
        _chooseOffer = OfferWork(InteractionIcon.OpenWarehouse, OpenChoices, priority: -2);
    }

    protected override void Started()
    {
        base.Started();
        Listen(CityDevelopmentManager.Instance?.OnStateChanged, MarkDirty);
    }

    public void OnLoadOfferClicked() => OnLoadClicked(IsLoading ? _cascadeGood : _offerGood);

    /// <summary>Begins a run, or stops the one that loads this good.</summary>
    public void OnLoadClicked(TradeGoodData? good)
    {
        if (IsLoading && good == _cascadeGood)
            StopCascade();
        else if (IsTransferring || good is null || Serving is not { } port)
            return;
        else if (Cargo is not { } cargo)
            Hint(NoCargoText);
        else if (!cargo.HasFreeSlot)
            Hint(CargoFullText);
        else if (port.GetImportLoadLimit(good, cargo) < 1)
            Hint(EnoughText);
        else
            BeginCascade(good, () => LoadNext(good, cargo));
    }

    public void OnReturnClicked()
    {
        if (IsReturning)
            StopCascade();
        else if (!IsTransferring && Cargo is { } cargo && Serving?.CountImportUnitsInCargo(cargo) > 0)
            BeginCascade(null, () => ReturnNext(cargo));
    }

    public void StopCascade() => StopTransfer();

    protected override void TransferEnded()
    {
        if (_cascadeUnits < 1)
            return;
        Hint(
            _cascadeGood is null ? Loc.GetOr("trade_dock_return_done", "На причал: +{0}", _cascadeUnits)
            : _cascadeGood == CityLine?.Good ? Loc.GetOr("trade_dock_load_done", "В кузов: +{0} — везите в мэрию", _cascadeUnits)
            : Loc.GetOr("port_import_loaded_plain", "В кузов: +{0}", _cascadeUnits)
        );
        var (what, goodId) = _cascadeGood is null ? ("Возврат на причал", "") : ("Погрузка в кузов", " " + _cascadeGood.goodId);
        Log.Info($"[PortImportLoadingZone] {what}: {_cascadeUnits} юн.{goodId}");
        SaveManager.Instance?.QuickSave();
    }

    private void BeginCascade(TradeGoodData? good, Func<bool> movePack)
    {
        (_cascadeGood, _cascadeUnits) = (good, 0);
        StartTransfer(movePack, unitDelay);
    }

    private bool LoadNext(TradeGoodData good, VehicleCargo cargo)
    {
        if (Port is not { } port || !port.LoadOneImportToVehicle(good.goodId, cargo, out var pack))
            return false;
        // The pad follows its stock only in its own step, so the pack still lies there.
        var from = cargo.Node.Position + new Vector3(0, 3, 0);
        Pad?.TryTakeVisual(good.goodId, out from);
        PortPackVisuals.FlyGhostInto(from, pack, jumpPower, flightSeconds);
        _cascadeUnits++;
        return true;
    }

    private bool ReturnNext(VehicleCargo cargo)
    {
        if (Port is not { } port || port.FindFirstImportInCargo(cargo) is not { } good)
            return false;
        if (!cargo.TryGetFirstPackPosition(good.resourceType, out var from) || port.ReturnOneImportFromVehicle(cargo, good) < 1)
            return false;
        Pad?.QueueIncoming(from);
        _cascadeUnits++;
        return true;
    }
}
