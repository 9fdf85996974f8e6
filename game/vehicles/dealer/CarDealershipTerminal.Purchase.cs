/*
 * Carries a purchase from the choice to the parked vehicle. OnVehicleSelected checks again and
 * sends the model down one of three ways: the store, the gem dialog, or a direct payment from the
 * wallet. Wallet and gem purchases meet in SpawnAndRegisterVehicle, which makes and parks the
 * vehicle, tells the listeners, saves and hands it over. _isProcessing bars a second purchase
 * meanwhile, and _paid remembers gems that were taken for a vehicle not yet made. Any way out
 * after payment has to deliver or refund, and has to clear the flag.
 */
namespace Quarnby;

// A purchase: the price is taken, the vehicle made and parked, and everyone told. Whatever can't be delivered is paid back.
public sealed partial class CarDealershipTerminal
{
    /// <summary>
    /// The ray starts 3 above the spawn point and is 60 long, so ground down to 57 below the point
    /// is found.
    /// </summary>
    private const float GroundSearchFrom = 3,
        GroundSearchLength = 60,
        RestsAbove = 0.1f;
    /// <summary>
    /// One buffer shared by all calls. It holds hits only from the ray until SettleVehicleAtSpawn
    /// clears it, so nothing may be kept in it.
    /// </summary>
    private static readonly List<RayHit> Below = [];

    /// <summary>
    /// True from the moment a payment is under way until the vehicle is there or the attempt is
    /// given up. A path that left it set would block further purchases.
    /// </summary>
    private bool _isProcessing;

    /// <summary>The gems are taken, its vehicle isn't there yet.</summary>
    private VehicleData? _paid;

    /// <summary>
    /// Read when the vehicle is made, not when the purchase starts. Without a panel it is the
    /// factory colour.
    /// </summary>
    private int ChosenPaint => panelUI.Live?.SelectedPurchasePaintIndex ?? VehiclePaint.FactoryIndex;

    /// <summary>Starts to buy; one purchase at a time.</summary>
    public void OnVehicleSelected(VehicleData? vehicle)
    {
        if (vehicle is null || _isProcessing)
            return;
        // The card may have been drawn before something changed, so the conditions are tested
        // again at the moment of purchase.
        if (!CanPurchase(vehicle))
            panelUI.Live?.ShowMessage(GetUnavailabilityReason(vehicle), 2);
        else if (vehicle.IsRealMoney)
            RequestIAPPurchase(vehicle);
        else if (vehicle.IsPremium)
            RequestPremiumPurchase(vehicle);
        else
            Purchase(vehicle);
    }

    private void Purchase(VehicleData vehicle)
    {
        // Set before the money is taken, so that whatever reacts to the new balance can't start
        // another purchase in between.
        _isProcessing = true;
        // A missing wallet counts as a failed payment. On success the flag is left to
        // SpawnAndRegisterVehicle, which clears it whether or not a spot is found.
        if (PlayerWallet.Instance?.TrySpend(vehicle.currencyType, vehicle.EffectivePrice) == true)
        {
            SpawnAndRegisterVehicle(vehicle);
            return;
        }
        var currency =
            vehicle.IsChips ? "фишки"
            : vehicle.IsPremium ? "слитки"
            : "деньги";
        Log.Error($"[CarDealershipTerminal] Не удалось списать {currency}!", this);
        _isProcessing = false;
    }

    private void RequestPremiumPurchase(VehicleData vehicle)
    {
        if (HardCurrencyConfirmUI.Instance is { } dialog)
        {
            // The flag isn't set while the question is open, so another purchase can begin
            // meanwhile; PaidInGems therefore looks at it again.
            dialog.Show(
                Loc.Get("dealer_confirm_buy_title", vehicle.LocalizedName),
                Loc.Get("dealer_confirm_buy_desc", vehicle.cargoCapacity, vehicle.maxSpeed),
                vehicle.EffectivePrice,
                () => PaidInGems(vehicle),
                null,
                "dealer"
            );
            return;
        }
        Log.Error("[CarDealershipTerminal] HardCurrencyConfirmUI не найден! Покупаем напрямую.", this);
        // Without the dialog the gems are still to be taken, so this goes through Purchase, which
        // spends them, and not through PaidInGems.
        Purchase(vehicle);
    }

    private void PaidInGems(VehicleData vehicle)
    {
        // The gems are already gone here, so just returning would lose them. The flag is left
        // alone, as it belongs to the purchase that is still running.
        if (IsDestroyed || _isProcessing)
        {
            RefundVehiclePrice(vehicle);
            return;
        }
        _isProcessing = true;
        // The wait needs an active component to run on; otherwise the vehicle is delivered at
        // once.
        if (IsActiveAndEnabled)
            Run(DeferredSpawnAndRegister(vehicle));
        else
            SpawnAndRegisterVehicle(vehicle);
    }

    /// <summary>The question is gone from the screen before the view moves.</summary>
    private IEnumerator<Wait> DeferredSpawnAndRegister(VehicleData vehicle)
    {
        // Noted before the wait, so that during those two frames the payment can still be
        // delivered early or given back.
        _paid = vehicle;
        yield return Wait.Frames(2);
        // Does nothing if the vehicle was delivered early, for _paid is null by then.
        DeliverOpenPurchase();
    }

    /// <summary>Also as somebody else saves: the disk must not have the payment without the vehicle.</summary>
    private void DeliverOpenPurchase()
    {
        if (_paid is not { } vehicle)
            return;
        // Cleared before the vehicle is made, because the delivery ends in a save. If that save
        // leads back here, it finds nothing open and can't deliver twice.
        _paid = null;
        SpawnAndRegisterVehicle(vehicle);
    }

    /// <summary>
    /// The counterpart to DeliverOpenPurchase, for a paid vehicle that won't be made. The price is
    /// refunded and the flag cleared, so a new purchase can start.
    /// </summary>
    private void GiveBackOpenPayment()
    {
        if (_paid is null)
            return;
        RefundVehiclePrice(_paid);
        (_paid, _isProcessing) = (null, false);
    }

    private void SpawnAndRegisterVehicle(VehicleData vehicle)
    {
        Node? bought = null;
        // A model without a prefab isn't a failure: it goes on with no node and is still
        // announced. Only a null from SpawnNewVehicle stops here, and that method has already
        // settled the refund.
        if (vehicle.vehiclePrefab is not null && (bought = SpawnNewVehicle(vehicle, ChosenPaint)) is null)
        {
            _isProcessing = false;
            panelUI.Live?.ShowMessage(Loc.Get("dealer_garage_full"), 3);
            return;
        }
        Announce(vehicle, bought);
        HandOver(vehicle, bought);
    }

    private void Announce(VehicleData vehicle, Node? bought)
    {
        GameSfx.Play2D("vehicle_purchase", 0.5f);
        // The listeners run while _isProcessing is still set, so none of them can start a purchase
        // before this one is saved.
        OnVehiclePurchased.Raise(vehicle, bought);
        // Only now, so that the vehicle and the mission it fulfils are saved together.
        if (bought is not null)
            SaveManager.Instance?.QuickSave();
        _isProcessing = false;
    }

    /// <summary>None when there is no spot for it; the price is back then.</summary>
    private Node? SpawnNewVehicle(VehicleData vehicle, int paintIndex)
    {
        var spawn = GetSpawnPoint();
        var bought = Spawn(vehicle, spawn);
        SettleVehicleAtSpawn(bought, spawn);
        var staysHere = FtueGates.DealerPurchaseStaysAtSpawn;
        // Only an explicit false is a refusal; without a garage the result is null and the vehicle
        // stays where it was made. The slot limit is ignored because CanPurchase has judged it
        // already, with its exception for the guide's truck, so just a missing physical spot can
        // matter.
        if (GarageManager.Instance?.AddVehicle(bought, setAsActive: false, moveToSpot: !staysHere, ignoreSlotLimit: true) == false)
        {
            bought.Destroy();
            // The wallet paid nothing for a real-money model, so there is nothing to put back into
            // it.
            if (!vehicle.IsRealMoney)
                RefundVehiclePrice(vehicle);
            Log.Warning(
                $"[CarDealershipTerminal] Нет свободного парковочного спота для '{vehicle.vehicleId}' — машина не поставлена"
                    + (vehicle.IsRealMoney ? " (её доставит гараж — ждёт места)" : "")
            );
            return null;
        }
        if (staysHere && FtueGates.DealerPurchaseFullTank && bought.GetInChildren<Veltra_FuelTank>(evenInactive: true) is { } tank)
            tank.SetFuelLiters(tank.MaxFuelLiters);
        // The factory colour needs no entry. Another one is set without saving, since Announce
        // saves the vehicle and its paint together.
        if (paintIndex != VehiclePaint.FactoryIndex)
            VehiclePaintManager.Instance?.SetPaint(bought.Get<VehicleIdentity>()!.EffectiveId, paintIndex, save: false);
        // Only a warning: the vehicle is delivered all the same.
        if (bought.GetInChildren<CarEnterExit>() is null)
            Log.Warning($"[CarDealershipTerminal] У машины {bought.Name} нет CarEnterExit");
        return bought;
    }

    /// <summary>It knows who it is before it wakes, and nothing drives it until the player gets in.</summary>
    private Node Spawn(VehicleData vehicle, Node spawn)
    {
        // Copied asleep, so that its components first wake at the IsActive line, after the
        // identity is set and the controller is off.
        var bought = vehicle.vehiclePrefab!.Copy(position: spawn.Position, rotation: spawn.Rotation, isAsleep: true);
        bought.Name = vehicle.vehicleName;
        bought.Get<Veltra_CarController>()?.IsEnabled = false;
        var identity = bought.GetOrAdd<VehicleIdentity>();
        // A model with an empty id is still made and delivered, and the error is logged for
        // whoever keeps the data.
        if (vehicle.vehicleId.Length > 0)
            identity.SetVehicleDataId(vehicle.vehicleId);
        else
        {
            Log.Error(
                $"[CarDealershipTerminal] VehicleData '{vehicle.vehicleName}' имеет пустой vehicleId! "
                    + "Машина не попадёт в сейв. Заполни поле vehicleId в ассете.",
                this
            );
        }
        bought.IsActive = true;
        return bought;
    }

    /// <summary>Puts a vehicle down on the ground below the spawn point; other vehicles and people there are no ground.</summary>
    private static void SettleVehicleAtSpawn(Node vehicle, Node spawn)
    {
        // The mask takes in all layers but IgnoreRaycast. Starting above the point finds ground
        // that lies a little higher than the point itself.
        Physics.RaycastAll(
            spawn.Position + new Vector3(0, GroundSearchFrom, 0),
            -Vector3.UnitY,
            Below,
            GroundSearchLength,
            ~(1 << Layers.IgnoreRaycast)
        );
        // Starts at minus infinity, so a ray that meets no ground can be told from ground at
        // height 0.
        var ground = float.NegativeInfinity;
        // Hits with a body are vehicles or people, and the vehicle's own parts are skipped too, or
        // it would be set on top of itself. The highest of the remaining hits wins.
        foreach (var hit in Below)
            if (hit.Body is null && !hit.Node.IsBelow(vehicle))
                ground = MathF.Max(ground, hit.Point.Y);
        Below.Clear();
        // The lowest edge of what is visible counts, not the vehicle's origin, which may lie
        // anywhere in the model. Renderers that are switched off would give a false edge.
        var lowest = float.PositiveInfinity;
        foreach (var renderer in vehicle.GetAllInChildren<ModelRenderer>())
            if (renderer.IsActiveAndEnabled)
                lowest = MathF.Min(lowest, renderer.WorldBounds.Min.Y);
        // With ground at 10 and the lowest edge at 9.5 the vehicle moves by 10 + 0.1 - 9.5 = 0.6
        // and its edge comes to rest at 10.1. Without ground or without a visible part it stays at
        // the spawn point.
        if (float.IsFinite(ground) && float.IsFinite(lowest))
            vehicle.Get<Body>()?.Teleport(vehicle.Position + new Vector3(0, ground + RestsAbove - lowest, 0), vehicle.Rotation);
        // Put to sleep whether or not it was moved.
        vehicle.Get<Body>()?.Sleep();
    }
}
