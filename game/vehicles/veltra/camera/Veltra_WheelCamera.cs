namespace Quarnby;

/// <summary>On a vehicle: the view along its wheels looks from here, the way this node looks.</summary>
public sealed class Veltra_WheelCamera : Component
{
    /// <summary>For one with a body of its own: lets that forget where it was drawn last.</summary>
    public void FixShake()
    {
        if (Get<Body>() is { } body)
            Run(InterpolateAnew(body));
    }

    private static IEnumerator<Wait> InterpolateAnew(Body body)
    {
        yield return Wait.PhysicsStep;
        body.IsInterpolated = false;
        yield return Wait.PhysicsStep;
        body.IsInterpolated = true;
    }
}
