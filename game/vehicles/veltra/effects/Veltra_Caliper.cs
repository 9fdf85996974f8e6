namespace Quarnby;

/// <summary>A brake caliper: it springs and steers with its wheel, and doesn't spin.</summary>
public sealed class Veltra_Caliper : Veltra_GenericComponent
{
    public Veltra_WheelCollider? wheelCollider;

    private Node? _newPivot;

    protected override void Created()
    {
        if (wheelCollider.Live is not { } wheel)
        {
            Log.Error($"No wheel is selected for the caliper named {Node.Name}.", this);
            IsEnabled = false;
            return;
        }
        _newPivot = new("Pivot_" + Node.Name, wheel.Node);
        Node.SetParent(_newPivot);
    }

    protected override void LateFrame()
    {
        if (_newPivot is null || wheelCollider.Live is not { wheelModel: { IsDestroyed: false } model, Collider: { } collider } wheel)
            return;
        var side = wheel.Node.LocalPosition.X < 0 ? -1 : 1;
        _newPivot.SetLocalPlace(
            wheel.Node.ToLocal(model.Position) + new Vector3(0, collider.SuspensionDistance / 2, 0),
            Maths.FromAngles(side * wheel.caster, collider.SteerAngle, side * wheel.camber)
        );
    }
}
