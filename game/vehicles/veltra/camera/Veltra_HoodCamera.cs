namespace Quarnby;

/// <summary>On a vehicle: the driver's view looks from here. With a body and a joint of its own it sways.</summary>
public sealed class Veltra_HoodCamera : Component
{
    protected override void Started()
    {
        if (Get<Joint>() is not { ConnectedBody: null } joint)
            return;
        if (Node.GetInParents<Veltra_CarController>() is { } vehicle)
        {
            joint.ConnectedBody = vehicle.Rigid;
            return;
        }
        Log.Error($"The joint of the hood camera of {Node.Root.Name} has no connected body; the joint and its body are removed.", this);
        joint.Destroy();
        Get<Body>()?.Destroy();
    }

    /// <summary>The vehicle around it is drawn between its steps already; doing so twice would shake the view.</summary>
    public void FixShake()
    {
        if (Get<Body>() is { } body)
            Run(StopInterpolating(body));
    }

    private static IEnumerator<Wait> StopInterpolating(Body body)
    {
        yield return Wait.PhysicsStep;
        body.IsInterpolated = false;
    }
}
