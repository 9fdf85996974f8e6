/*
 * Static signals through which vehicles, cameras and screens announce themselves to code that
 * holds no reference to them. Each Event_ method raises the signal of the same name.
 * Veltra_CarController raises those for spawning, collisions and destruction, and listens to
 * OnBehaviorChanged while it is active. The signals belong to no vehicle, so a listener that cares
 * about one has to compare the vehicle it is handed.
 */
namespace Quarnby;

/// <summary>What happens to any vehicle, for whoever wants to know.</summary>
public static class Veltra_Events
{
    public static Signal<Veltra_CarController> OnVeltraSpawned { get; } = new();
    /// <summary>
    /// Raised from the controller's Deactivated, so a vehicle that is merely switched off is
    /// reported too, and switching it on again raises OnVeltraSpawned.
    /// </summary>
    public static Signal<Veltra_CarController> OnVeltraDestroyed { get; } = new();

    /// <summary>Also raised in each physics step while the contact lasts.</summary>
    public static Signal<Veltra_CarController, Collision> OnVeltraCollision { get; } = new();
    public static Signal<Veltra_Camera> OnVeltraCameraSpawned { get; } = new();
    public static Signal<Veltra_UIManager> OnVeltraUISpawned { get; } = new();

    public static Signal<Veltra_UIManager> OnVeltraUIDestroyed { get; } = new();
    public static Signal<string> OnVeltraUIInformer { get; } = new();
    public static Signal OnBehaviorChanged { get; } = new();
    public static Signal OnVehicleChanged { get; } = new();
    /// <summary>
    /// Independent of OnVehicleChanged: raising one doesn't raise the other, so whoever changes the
    /// vehicle has to call both methods to reach both groups of listeners.
    /// </summary>
    public static Signal<Veltra_CarController> OnVehicleChangedToVehicle { get; } = new();

    public static void Event_OnVeltraSpawned(Veltra_CarController vehicle) => OnVeltraSpawned.Raise(vehicle);

    public static void Event_OnVeltraDestroyed(Veltra_CarController vehicle) => OnVeltraDestroyed.Raise(vehicle);

    /// <summary>
    /// CollisionBegan calls this before it passes the hit to the damage, particles and audio parts.
    /// </summary>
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
