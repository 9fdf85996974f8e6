namespace Quarnby;

/// <summary>
/// A trailer of the player's. It hangs only on vehicles of its hitch class, and then lends them its cargo places. The
/// coupling does the hitching; this follows it a frame later at most.
/// </summary>
public sealed partial class GameTrailer : Component
{
    private const float SaveDelay = 3;

    public string trailerDataId = "trailer_plane";

    /// <summary>The first to be filled first.</summary>
    public Node[] cargoSlots = [];

    private Veltra_TrailerController? _trailer;
    private Veltra_CarController? _attachedVehicle;
    private VehicleCargo? _attachedCargo;

    /// <summary>The trailer, the vehicle, and whether it hangs on it now or did until now.</summary>
    public static Signal<GameTrailer, Veltra_CarController, bool> OnHitchChanged { get; } = new();

    public string TrailerDataId => trailerDataId;
    public string? InstanceId { get; set; }
    public Node[] CargoSlots => cargoSlots;
    public bool IsAttached => _attachedVehicle.Live is not null;
    public string AttachedVehicleInstanceId => VehicleIdentity.IdOf(_attachedVehicle.Live?.Node) ?? "";

    /// <summary>Through which its packs are reached while it is towed.</summary>
    public VehicleCargo? AttachedCargo => _attachedCargo.Live;

    protected override void Created()
    {
        _trailer = Get<Veltra_TrailerController>();
        if (_trailer is not null)
            TrailerHitchLayerGuard.EnsureTrailer(_trailer);
    }

    protected override void Frame()
    {
        var vehicle = _trailer is { attached: true } ? _trailer.carController.Live : null;
        if (vehicle == _attachedVehicle)
            return;
        if (_attachedVehicle is { } previous)
            Unhitch(previous);
        if (vehicle is not null)
            Hitch(vehicle);
    }

    protected override void Destroyed() => AttachedCargo?.DetachTrailerSlots();

    public void SetTrailerDataId(string id) => trailerDataId = id;

    public void SetInstanceId(string id) => InstanceId = id;

    public void Detach() => _trailer?.DetachTrailer();

    /// <summary>Without any reversing. The coupling may still refuse.</summary>
    public bool AttachTo(Veltra_CarController? vehicle)
    {
        if (!SnapBehind(vehicle))
            return false;
        _trailer!.AttachTrailer(vehicle!);
        return _trailer.carController == vehicle;
    }

    /// <summary>Puts it at rest straight behind the vehicle, with its pin at the hitch.</summary>
    public bool SnapBehind(Veltra_CarController? vehicle)
    {
        if (vehicle.Live is not { } tractor || _trailer is null)
            return false;
        if (FindHitch(tractor) is not { } hitch)
        {
            Log.Warning(
                $"[GameTrailer] У '{tractor.Node.Name}' нет Veltra_TrailerAttacher — позиционирование за тягачом невозможно.",
                this
            );
            return false;
        }
        var pin = Node.ToLocal(_trailer.TrailerConnectionPoint.Position);
        var heading = Maths.Yaw(Maths.HeadingOf(tractor.Node.Forward));
        PutAtRest(hitch.Node.Position - Vector3.Transform(pin, heading), heading);
        return true;
    }

    public void PutAtRest(Vector3 position, Quaternion rotation)
    {
        if (_trailer is null)
            return;
        _trailer.Rigid.Teleport(position, rotation);
        foreach (var wheel in _trailer.trailerWheels)
            wheel.wheelCollider?.StopTurning();
    }

    public static Veltra_TrailerAttacher? FindHitch(Veltra_CarController vehicle) =>
        vehicle.OtherAddonsManager?.TrailAttacher ?? vehicle.Node.GetInChildren<Veltra_TrailerAttacher>(evenInactive: true);

    private void Hitch(Veltra_CarController vehicle)
    {
        if (WhyNotFor(vehicle) is { } refusal)
        {
            Detach();
            HudHintToastUI.Instance?.Show(refusal);
            return;
        }
        _attachedVehicle = vehicle;
        _attachedCargo = vehicle.Node.GetInChildren<VehicleCargo>(evenInactive: true);
        if (_attachedCargo is null)
            Log.Warning($"[GameTrailer] У тягача '{vehicle.Node.Name}' нет VehicleCargo — прицеп едет декорацией.", this);
        else
            _attachedCargo.AttachTrailerSlots(cargoSlots, [.. cargoSlots.Select(PackIn)]);
        // As loud as it gets: behind the cab a truck backs up.
        GameSfx.Play2D("barrel_load", 1);
        if (vehicle == CarEnterExit.CurrentDrivenCar?.carController)
            HudHintToastUI.Instance?.Show(Loc.GetOr("trailer_hitched", "Прицеп прицеплен"));
        Announce(vehicle, attachedNow: true);
    }

    private void Unhitch(Veltra_CarController previous)
    {
        var cargo = AttachedCargo;
        (_attachedVehicle, _attachedCargo) = (null, null);
        cargo?.DetachTrailerSlots();
        Announce(previous, attachedNow: false);
    }

    private void Announce(Veltra_CarController vehicle, bool attachedNow)
    {
        OnHitchChanged.Raise(this, vehicle, attachedNow);
        SaveManager.Instance?.RequestDeferredSave(SaveDelay);
    }

    /// <summary>What no catalog knows fits anything.</summary>
    private string? WhyNotFor(Veltra_CarController vehicle)
    {
        var own = TrailerManager.Instance?.GetTrailerData(trailerDataId);
        var other = GarageManager.Instance?.GetVehicleData(VehicleIdentity.IdOf(vehicle.Node));
        if (own is null || other is null || own.hitchClass == other.hitchClass)
            return null;
        return own.hitchClass == HitchClass.Drawbar
            ? Loc.GetOr("hitch_wrong_drawbar", "Этому прицепу нужен трактор")
            : Loc.GetOr("hitch_wrong_fifthwheel", "Этому прицепу нужен седельный тягач");
    }
}
