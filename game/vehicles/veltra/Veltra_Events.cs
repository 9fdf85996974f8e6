namespace Quarnby;

/// <summary>What happens to any vehicle, for whoever wants to know.</summary>
public static class Veltra_Events
{
    public static event Action<Veltra_CarController>? OnVeltraSpawned;
    public static event Action<Veltra_CarController>? OnVeltraDestroyed;

    /// <summary>Also raised in each physics step while the contact lasts.</summary>
    public static event Action<Veltra_CarController, Collision>? OnVeltraCollision;
    public static event Action<Veltra_Camera>? OnVeltraCameraSpawned;
    public static event Action<Veltra_UIManager>? OnVeltraUISpawned,
        OnVeltraUIDestroyed;
    public static event Action<string>? OnVeltraUIInformer;
    public static event Action? OnBehaviorChanged;
    public static event Action? OnVehicleChanged;
    public static event Action<Veltra_CarController>? OnVehicleChangedToVehicle;

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        (OnVeltraSpawned, OnVeltraDestroyed, OnVehicleChangedToVehicle, OnVeltraCollision) = (null, null, null, null);
        (OnVeltraCameraSpawned, OnVeltraUISpawned, OnVeltraUIDestroyed, OnVeltraUIInformer) = (null, null, null, null);
        (OnBehaviorChanged, OnVehicleChanged) = (null, null);
    }

    public static void Event_OnVeltraSpawned(Veltra_CarController vehicle) => OnVeltraSpawned.Raise(vehicle);

    public static void Event_OnVeltraDestroyed(Veltra_CarController vehicle) => OnVeltraDestroyed.Raise(vehicle);

    public static void Event_OnVeltraCollision(Veltra_CarController vehicle, Collision collision) =>
        OnVeltraCollision.Raise(vehicle, collision);

    public static void Event_OnVeltraCameraSpawned(Veltra_Camera camera) => OnVeltraCameraSpawned.Raise(camera);

    public static void Event_OnVeltraUISpawned(Veltra_UIManager screen) => OnVeltraUISpawned.Raise(screen);

    public static void Event_OnVeltraUIDestroyed(Veltra_UIManager screen) => OnVeltraUIDestroyed.Raise(screen);

    public static void Event_OnVeltraUIInformer(string text) => OnVeltraUIInformer.Raise(text);

    public static void Event_OnBehaviorChanged() => OnBehaviorChanged.Raise();

    public static void Event_OnVehicleChanged() => OnVehicleChanged.Raise();

    public static void Event_OnVehicleChangedToVehicle(Veltra_CarController vehicle) => OnVehicleChangedToVehicle.Raise(vehicle);
}
