namespace Quarnby;

/// <summary>On a vehicle: the driver's view looks from here. With a body and a joint of its own it sways.</summary>
public sealed class Veltra_HoodCamera : Component
{
    private Vector3 _restPosition;
    private Quaternion _restRotation;
    private Routine? _beginning;

    protected override void Created() => (_restPosition, _restRotation) = (Node.LocalPosition, Node.LocalRotation);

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

    /// <summary>Its body takes part in the physics only while somebody looks from here.</summary>
    public void SetSwaying(bool sways)
    {
        if (Get<Body>() is not { } body || Get<Joint>() is not { } joint)
            return;
        _beginning?.Stop();
        body.IsEnabled = joint.IsEnabled = false;
        Node.SetLocalPlace(_restPosition, _restRotation);
        if (sways)
            _beginning = Run(BeginToSway(body, joint));
    }

    /// <summary>The vehicle around it is drawn between its steps already; doing so twice would shake the view.</summary>
    public void FixShake()
    {
        if (Get<Body>() is { } body)
            Run(StopInterpolating(body));
    }

    /// <summary>Not between two steps, where a fast vehicle is drawn half a metre behind its body.</summary>
    private IEnumerator<Wait> BeginToSway(Body body, Joint joint)
    {
        yield return Wait.PhysicsStep;
        body.IsEnabled = joint.IsEnabled = true;
        body.Velocity = joint.ConnectedBody?.VelocityAt(Node.Position) ?? default;
    }

    private static IEnumerator<Wait> StopInterpolating(Body body)
    {
        yield return Wait.PhysicsStep;
        body.IsInterpolated = false;
    }
}
