namespace Quarnby;

/// <summary>Knows the vehicles of the scene, the player's one and the driving camera, and puts vehicles elsewhere.</summary>
[CallOrder(-60)]
public sealed class Veltra_SceneManager : Veltra_Singleton<Veltra_SceneManager>
{
    /// <summary>A vehicle that is switched on becomes the player's.</summary>
    public bool registerLastVehicleAsPlayer = true;

    /// <summary>The driver's screen comes and goes with the player's vehicle.</summary>
    public bool disableUIWhenNoPlayerVehicle;

    private readonly List<Veltra_CarController> _vehicles = [];
    private Veltra_CarController? _player,
        _lastPlayer;
    private Veltra_Camera? _camera;
    private Veltra_UIManager? _canvas;
    private Node? _telemetry;

    /// <summary>Skid marks and bent meshes are built by workers.</summary>
    public static bool multithreadingSupported => VeltraSettings is { multithreading: true };

    public Veltra_CarController? activePlayerVehicle => _player.Live;
    public Veltra_Camera? activePlayerCamera => _camera.Live;
    public Veltra_UIManager? activePlayerCanvas => _canvas.Live;
    public Camera? activeMainCamera => Camera.Main;
    public IReadOnlyList<Veltra_CarController> allVehicles => _vehicles;

    protected override void Created()
    {
        Listen(Veltra_Events.OnVeltraSpawned, Join);
        Listen(Veltra_Events.OnVeltraDestroyed, Leave);
        Listen(Veltra_Events.OnVeltraCameraSpawned, TakeCamera);
        Listen(Veltra_Events.OnVeltraUISpawned, TakeCanvas);
        if (VeltraSettings is not { } settings)
            return;
        SetTelemetry(settings.useTelemetry);
        if (settings.overrideFixedTimeStep)
            Time.Step = settings.fixedTimeStep;
        if (settings.overrideFPS)
            GraphicsSettings.TargetRate = settings.maxFPS;
        if (settings.autoSaveLoadInputRebind)
            Veltra_RebindSaveLoad.Load();
    }

    protected override void Frame()
    {
        if (activePlayerVehicle is not { } player || player == _lastPlayer)
            return;
        _lastPlayer = player;
        Veltra_Events.Event_OnVehicleChanged();
        Veltra_Events.Event_OnVehicleChangedToVehicle(player);
    }

    protected override void Deactivated()
    {
        if (VeltraSettings is { autoSaveLoadInputRebind: true })
            Veltra_RebindSaveLoad.Save();
    }

    public void RegisterPlayer(Veltra_CarController vehicle)
    {
        _player = vehicle;
        activePlayerCamera?.SetTarget(vehicle);
    }

    public void RegisterPlayer(Veltra_CarController vehicle, bool isControllable)
    {
        vehicle.canControl = isControllable;
        RegisterPlayer(vehicle);
    }

    public void RegisterPlayer(Veltra_CarController vehicle, bool isControllable, bool engineState)
    {
        vehicle.SetEngine(engineState);
        RegisterPlayer(vehicle, isControllable);
    }

    public void DeRegisterPlayer()
    {
        if (activePlayerVehicle is { } player)
            player.canControl = false;
        _player = null;
        activePlayerCamera?.RemoveTarget();
    }

    public void SetBehavior(int index)
    {
        if (VeltraSettings is not { } settings)
            return;
        (settings.overrideBehavior, settings.behaviorSelectedIndex) = (true, index);
        Veltra_Events.Event_OnBehaviorChanged();
    }

    public void SetMobileController(MobileController type)
    {
        if (VeltraSettings is { } settings)
            settings.mobileController = type;
    }

    public void SetTelemetry(bool isShown)
    {
        if (VeltraSettings is not { } settings)
            return;
        settings.useTelemetry = isShown;
        _telemetry.Live?.Destroy();
        _telemetry = isShown ? settings.VeltraTelemetry?.Copy() : null;
    }

    public void ChangeCamera() => activePlayerCamera?.ChangeCamera();

    public void Transport(Vector3 position, Quaternion rotation)
    {
        if (activePlayerVehicle is { } player)
            Transport(player, position, rotation);
    }

    /// <summary>Puts a vehicle elsewhere, with the trailer that hangs on it.</summary>
    public void Transport(Veltra_CarController? vehicle, Vector3 position, Quaternion rotation, bool resetVelocity = true)
    {
        if (vehicle is not { Rigid: { } body })
            return;
        var trailer = vehicle.ConnectedTrailer?.Get<Body>();
        var (behind, turn) = trailer is null
            ? default
            : (vehicle.Node.ToLocal(trailer.Node.Position), Maths.Then(trailer.Node.Rotation, Quaternion.Inverse(vehicle.Node.Rotation)));
        Move(body, position, rotation, resetVelocity);
        if (trailer is not null)
            Move(trailer, vehicle.Node.ToWorld(behind), Maths.Then(turn, rotation), resetVelocity);
        if (activePlayerCamera is { } view && view.cameraTarget.playerVehicle == vehicle)
            view.LookAnew(vehicle);
        if (!resetVelocity)
            return;
        foreach (var wheel in vehicle.AllWheelColliders)
        {
            if (wheel.Collider is not { } collider)
                continue;
            collider.MotorTorque = 0;
            collider.StopTurning();
        }
    }

    private static void Move(Body body, Vector3 position, Quaternion rotation, bool stop)
    {
        if (stop)
            body.Teleport(position, rotation);
        else
            body.Node.SetPlace(position, rotation);
    }

    private void Join(Veltra_CarController vehicle)
    {
        if (!_vehicles.Contains(vehicle))
            _vehicles.Add(vehicle);
        // A vehicle that is delivered meanwhile doesn't take the driver's camera.
        if (registerLastVehicleAsPlayer && CarEnterExit.CurrentDrivenCar is null)
            RegisterPlayer(vehicle);
    }

    private void Leave(Veltra_CarController vehicle) => _vehicles.Remove(vehicle);

    private void TakeCamera(Veltra_Camera camera) => _camera = camera;

    private void TakeCanvas(Veltra_UIManager canvas) => _canvas = canvas;
}
