/*
 * Picks a level in each frame from the distance to the main camera and, when it changes, switches
 * the car's parts to match. Reload returns to level 0 and thereby switches the parts on again.
 */
namespace Quarnby;

/// <summary>Switches off what nobody would notice of a distant vehicle. Level 0 has all, level 1 only its sound.</summary>
public sealed class Veltra_Lod : Veltra_Component
{
    /// <summary>
    /// The first level without sound; level 3 switches the parts exactly as this one does.
    /// </summary>
    private const int Silent = 2;

    /// <summary>From 0.1 to 1: how far away the levels begin.</summary>
    public float lodFactor = 0.8f;
    public bool forceToFirstLevel;
    public bool forceToLatestLevel;

    public int currentLODLevel { get; private set; }
    /// <summary>
    /// Runs from 0.5 to 1.5 over the allowed range. The default 0.8 gives about 1.28, so level 0
    /// ends at about 64 instead of 50.
    /// </summary>
    public float LODFactor => Maths.InverseLerp(0.1f, 1, lodFactor) + 0.5f;

    protected override void Frame()
    {
        // The first level wins if both are forced.
        var level =
            forceToFirstLevel ? 0
            : forceToLatestLevel ? Silent
            : GetLODLevel();
        // A forced level is applied again in each frame, which overrides whatever else switched a
        // part in between.
        if (level == currentLODLevel && !forceToFirstLevel && !forceToLatestLevel)
            return;
        currentLODLevel = level;
        LODLevelChanged();
    }

    public override void Reload()
    {
        if (currentLODLevel == 0)
            return;
        currentLODLevel = 0;
        LODLevelChanged();
    }

    /// <summary>
    /// Divides the distance by the factor, so a larger factor keeps detail for longer. Without a
    /// camera everything stays on.
    /// </summary>
    private int GetLODLevel() =>
        Camera.Main is not { } camera
            ? 0
            : (Vector3.Distance(Node.Position, camera.Node.Position) / LODFactor) switch
            {
                < 50 => 0,
                < 60 => 1,
                < 75 => 2,
                _ => 3,
            };

    private void LODLevelChanged()
    {
        if (CarController is not { } car)
            return;
        var isNear = currentLODLevel == 0;
        foreach (var wheel in car.AllWheelColliders)
            wheel.alignWheels = wheel.drawSkid = isNear;
        car.Audio?.IsEnabled = currentLODLevel < Silent;
        car.Lights?.IsEnabled = isNear;
        car.Damage?.IsEnabled = isNear;
        car.Particles?.IsEnabled = isNear;
        car.OtherAddonsManager?.WheelBlur?.IsEnabled = isNear;
        // Those of a parked vehicle sleep until somebody gets in.
        if (!car.IsEnabled)
            return;
        car.AeroDynamics?.IsEnabled = isNear;
        car.Stability?.IsEnabled = isNear;
    }
}
