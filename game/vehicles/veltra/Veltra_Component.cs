namespace Quarnby;

/// <summary>
/// A part of a vehicle: engine, axle, fuel tank … It finds its vehicle upward in the tree and makes itself known there.
/// Switched off and on again, it starts from rest.
/// </summary>
public abstract class Veltra_Component : Component, IVeltra_Component
{
    private Veltra_CarController? _carController;

    protected static Veltra_Settings? VeltraSettings => Veltra_RuntimeSettings.VeltraSettingsInstance;
    protected static Veltra_GroundMaterials? VeltraGroundMaterials => Veltra_RuntimeSettings.VeltraGroundMaterialsInstance;
    protected static Veltra_SceneManager VeltraSceneManager => Veltra_SceneManager.Instance;

    public Veltra_CarController? CarController
    {
        get
        {
            if (_carController.Live is null && Node.GetInParents<Veltra_CarController>() is { } found)
                Register(found, this);
            return _carController.Live;
        }
    }

    /// <summary>Whether it makes sense without a vehicle around it.</summary>
    protected virtual bool StandsAlone => false;

    protected override void Created()
    {
        if (CarController is not null || StandsAlone)
            return;
        Log.Error($"Couldn't find Veltra_CarController in parent, this component named {Node.Name} is disabled!", this);
        IsEnabled = false;
    }

    protected override void Activated() => Reload();

    protected override void Deactivated() => Reload();

    public virtual void Initialize(Veltra_CarController controller) => Register(controller, this);

    /// <summary>Forgets what belongs to a moment, such as torques.</summary>
    public virtual void Reload() { }

    public static void Register(Veltra_CarController? controller, Veltra_Component component)
    {
        if (controller.Live is not { } vehicle)
        {
            Log.Error(
                $"This component named {component.Node.Name} is missing Veltra_CarController on parent. Be sure this component is a child object of the Veltra_CarController!",
                component
            );
            component.IsEnabled = false;
            return;
        }
        component._carController = vehicle;
        vehicle.Take(component);
    }
}
