namespace Quarnby;

[Pending]
public sealed class DrillingSiteController : Component
{
    /// <summary>With the new rig.</summary>
    public static event Action<DrillingSiteController, OilRigController>? OnRigBuilt { add { } remove { } }

    public static IReadOnlyList<DrillingSiteController> All => [];

    public DrillingSiteState State => DrillingSiteState.Empty;
}
