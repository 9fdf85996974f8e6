namespace Quarnby;

/// <summary>
/// A bonnet or door on a <see cref="Joint"/>. Hits wear it down: first it swings as its joint allows, then it falls off. While
/// it is locked it takes no part in the physics, and nothing touches it before it falls: zones and traffic see one vehicle.
/// </summary>
public sealed class Veltra_DetachablePart : Veltra_Component
{
    private const float DamageByImpulse = 5;

    public DetachablePartType partType;
    public bool useDamageWeighting = true;
    public bool lockAtStart = true;
    public float strength = 100;
    public bool isDetachable = true;

    /// <summary>Strengths at which it comes loose, and off.</summary>
    public int loosePoint = 50,
        detachPoint;
    public float deactiveAfterSeconds = 5;

    /// <summary>Newton metres for each m/s ahead: the wind gets under it.</summary>
    public Vector3 addTorqueAfterLoose;

    /// <summary>Marks its centre of mass.</summary>
    public Node? COM;

    private readonly Veltra_Joint _jointProperties = new();
    private ParentConstraint? _constraint;
    private float _orgStrength;
    private Routine? _hiding;

    public Joint? Joint => Get<Joint>();
    public Body? Rigid => Get<Body>();
    public Collider[] partColliders { get; private set; } = [];
    public bool broken { get; private set; }
    public bool IsLoose { get; private set; }

    private float Weight =>
        partType switch
        {
            DetachablePartType.Trunk => 1.2f,
            DetachablePartType.Door => 0.8f,
            DetachablePartType.Bumper_F or DetachablePartType.Bumper_R => 1.5f,
            _ => 1,
        };

    protected override void Created()
    {
        base.Created();
        if (Joint is not { } joint)
        {
            Log.Warning($"Configurable Joint not found for {Node.Name}!");
            IsEnabled = false;
            return;
        }
        CreatePivot(joint);
        _orgStrength = strength;
        partColliders = [.. Node.GetAllInChildren<Collider>(evenInactive: true)];
        if (COM.Live is { } centre)
            Rigid?.CentreOfMass = Node.ToLocal(centre.Position);
        _jointProperties.GetProperties(joint);
        if (VeltraSettings is { } settings)
            KeepApart(settings);
        if (lockAtStart)
            Lock(joint);
        else
            Loosen(joint);
    }

    protected override void PhysicsStep()
    {
        // A vehicle that stands may fall asleep.
        if (IsLoose && !broken && Rigid is { } body && Vector3.Dot(body.Velocity, Node.Forward) is > 0.5f or < -0.5f)
            body.AddLocalTorque(addTorqueAfterLoose * Vector3.Dot(body.Velocity, Node.Forward));
    }

    public void OnCollision(float impulse)
    {
        if (!IsEnabled || broken)
            return;
        strength = MathF.Max(0, strength - (impulse * DamageByImpulse * (useDamageWeighting ? Weight : 1)));
        CheckJoint();
    }

    public void CheckJoint()
    {
        if (broken || Joint is not { } joint)
            return;
        if (isDetachable && strength <= detachPoint)
            BreakOff(joint);
        else if (strength <= loosePoint && !IsLoose)
            Loosen(joint);
    }

    public void OnRepair()
    {
        if (!IsEnabled)
            return;
        (broken, strength) = (false, _orgStrength);
        _hiding?.Stop();
        var joint = Joint ?? Add<Joint>();
        Lock(joint);
        _jointProperties.SetProperties(joint);
        Veltra_Joint.LockPart(joint);
        Node.IsActive = true;
    }

    /// <summary>Moves the part's origin to its hinge, and lets it lean with the body.</summary>
    private void CreatePivot(Joint joint)
    {
        var shift = joint.Anchor;
        Node.Position = Node.ToWorld(shift);
        foreach (var child in Node.Children)
            child.LocalPosition -= shift;
        joint.Anchor = Vector3.Zero;
        joint.ConnectedAnchor = joint.ConnectedBody?.Node.ToLocal(Node.Position) ?? Node.Position;
        if ((CarController?.OtherAddonsManager?.BodyTilt?._tiltRoot ?? Node.Parent) is { } leader)
            _constraint = Add<ParentConstraint>(c => c.Sources.Add(new() { Node = leader, Offset = leader.ToLocal(Node.Position) }));
    }

    private void KeepApart(Veltra_Settings settings)
    {
        foreach (var collider in partColliders)
            collider.ExcludedLayers |= Layers.Mask(settings.VeltraLayer, CityTraffic.Layer);
        Node.SetLayerOfAll(Layers.Named(settings.VeltraDetachablePartLayer));
    }

    private void Lock(Joint joint)
    {
        IsLoose = false;
        Veltra_Joint.LockPart(joint);
        SetSolid(false);
        Rigid?.IsEnabled = false;
        _constraint?.IsEnabled = true;
    }

    private void Loosen(Joint joint)
    {
        IsLoose = true;
        _jointProperties.RestoreMotions(joint);
        // The hinge holds it in every way; a second hand on it would keep the vehicle awake.
        _constraint?.IsEnabled = false;
        LetSwing();
    }

    private void BreakOff(Joint joint)
    {
        broken = true;
        Veltra_Joint.LoosePart(joint);
        _constraint?.IsEnabled = false;
        Node.SetParent(null);
        SetSolid(true);
        LetSwing();
        _hiding = Run(DisablePart(deactiveAfterSeconds));
    }

    private void LetSwing()
    {
        if (Rigid is not { IsEnabled: false } body)
            return;
        body.IsEnabled = true;
        body.Velocity = CarController?.Rigid?.VelocityAt(Node.Position) ?? default;
    }

    private void SetSolid(bool state)
    {
        foreach (var collider in partColliders)
            collider.IsEnabled = state;
    }

    private IEnumerator<Wait> DisablePart(float delay)
    {
        yield return Wait.Seconds(delay);
        Node.IsActive = false;
    }
}
