namespace Quarnby;

/// <summary>An earlier warning of low fuel; <see cref="CarFuelUI"/> has taken its place.</summary>
public sealed class LowFuelIndicatorUI : Component
{
    protected override void Created() => Node.IsActive = false;
}
