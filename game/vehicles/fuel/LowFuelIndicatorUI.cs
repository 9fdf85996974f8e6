namespace Quarnby;

/// <summary>An earlier warning of low fuel; <see cref="CarFuelUI"/> has taken its place.</summary>
[Unplaced("CarFuelUI warns of low fuel.")]
public sealed class LowFuelIndicatorUI : Component
{
    protected override void Created() => Node.IsActive = false;
}
