/*
 * Lets a part leave its vehicle as a body of its own and return on repair. Detach unparents the
 * node, adds the physics it needs, throws it and starts the timer that hides it. Reattach removes
 * just what Detach added and restores the place noted in Created. IsDetached guards both, so a
 * repeated call does nothing.
 */
namespace Quarnby;

/// <summary>A bumper that a hard hit tears off. It is only a picture until then; a repair puts it back.</summary>
public sealed class VehicleDetachablePart : Component
{
    /// <summary>Shares of the vehicle's speed that it keeps, and of its kick that goes upward.</summary>
    private const float KeptSpeed = 0.8f,
        Upward = 0.4f;
    private const float FastestSpin = 3;

    public float detachImpulseThreshold = 2;
    public float effectRadius = 1.4f;
    public float detachChance = 1;
    public float massKg = 25;
    public float despawnSeconds = 6;
    public float kickVelocity = 1.6f;

    /// <summary>
    /// Relative to the parent, as found in Created; this is where Reattach puts the part.
    /// </summary>
    private (Node? Parent, Vector3 Position, Quaternion Rotation, Vector3 Scale) _home;
    private ModelRenderer? _renderer;
    private Body? _addedBody;
    private BoxCollider? _addedCollider;
    private Routine? _hiding;

    public float DetachImpulseThreshold => detachImpulseThreshold;
    public float EffectRadius => effectRadius;
    public float DetachChance => detachChance;
    public bool IsDetached { get; private set; }

    protected override void Created()
    {
        _home = (Node.Parent, Node.LocalPosition, Node.LocalRotation, Node.LocalScale);
        _renderer = Node.GetInChildren<ModelRenderer>(evenInactive: true);
    }

    /// <summary>
    /// Measured to the nearest point of the renderer's bounds, so a wide bumper hit at its end
    /// counts as near. Without a live renderer the node's position serves.
    /// </summary>
    public float DistanceSqrTo(Vector3 worldPoint) =>
        Vector3.DistanceSquared(worldPoint, _renderer.Live?.WorldBounds.Nearest(worldPoint) ?? Node.Position);

    public void Detach(Node? vehicleRoot, float impulse)
    {
        if (IsDetached)
            return;
        IsDetached = true;
        Node.SetParent(null);
        // Added only where the node has no collider, and remembered, so that Reattach leaves an
        // authored one alone.
        if (Get<Collider>() is null)
            _addedCollider = Add<BoxCollider>(box => box.Fit(Get<ModelRenderer>()?.Model?.Bounds ?? box.LocalBounds));
        _addedBody = Add<Body>(b => b.Mass = MathF.Max(massKg, 1));
        // Comes after the collider is added, since PassThrough pairs only colliders that exist by
        // then. Otherwise the part would collide with the vehicle that it starts out touching.
        if (vehicleRoot is not null)
            PassThrough(vehicleRoot);
        Throw(_addedBody, vehicleRoot, impulse);
        _hiding?.Stop();
        _hiding = Run(HideAfterDelay());
    }

    public void Reattach()
    {
        if (!IsDetached)
            return;
        IsDetached = false;
        // Otherwise a timer still running would hide the part after it is back on the vehicle.
        _hiding?.Stop();
        Remove(_addedCollider);
        Remove(_addedBody);
        (_addedCollider, _addedBody) = (null, null);
        if (_home.Parent is { IsDestroyed: true })
        {
            // Its vehicle was sold meanwhile.
            Node.Destroy();
            return;
        }
        // A part that had no parent stays where it lies and is only shown again.
        if (_home.Parent is { } parent)
        {
            Node.SetParent(parent, keepPlace: false);
            Node.SetLocalPlace(_home.Position, _home.Rotation);
            Node.LocalScale = _home.Scale;
        }
        Node.IsActive = true;
    }

    private void PassThrough(Node vehicle)
    {
        foreach (var own in Node.GetAllInChildren<Collider>(evenInactive: true))
        foreach (var other in vehicle.GetAllInChildren<Collider>(evenInactive: true))
            Physics.IgnoreTouch(own, other);
    }

    private void Throw(Body body, Node? vehicle, float impulse)
    {
        var away = (vehicle is null ? Node.Forward : Node.Position - vehicle.Position) with { Y = 0 };
        // Closer than 0.1 m to the vehicle's vertical axis there is no clear way outward, and
        // normalizing could divide by zero, so a fixed direction is taken.
        away = away.LengthSquared() <= 0.01f ? Vector3.UnitZ : Vector3.Normalize(away);
        // From 1.6 up to 3.6 with the default kick. Half of HardestHit gives 2.6, of which 0.4, or
        // 1.04, goes upward.
        var kick = (Maths.Clamp01(impulse / Veltra_Damage.HardestHit) * 2) + kickVelocity;
        var carried = (vehicle?.Get<Body>()?.Velocity ?? default) * KeptSpeed;
        body.Velocity = carried + ((away + (Vector3.UnitY * Upward)) * kick);
        body.AngularVelocity = Chance.InBall() * FastestSpin;
    }

    private IEnumerator<Wait> HideAfterDelay()
    {
        // The node is only switched off, not destroyed, so that a repair can bring it back.
        yield return Wait.Seconds(despawnSeconds);
        Node.IsActive = false;
    }

    /// <summary>Out of the physics at once, not at the end of the frame.</summary>
    private static void Remove(Component? added)
    {
        added?.IsEnabled = false;
        added?.Destroy();
    }
}
