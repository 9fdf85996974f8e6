namespace Quarnby;

/// <summary>
/// Lets the first touch of a hard hit bend a vehicle's meshes, push its wheels aside, loosen parts and break lamps. A hit only
/// changes numbers; meshes and wheels follow in the next frame.
/// </summary>
public sealed partial class Veltra_Damage : Veltra_Component
{
    public const float HardestHit = 10;
    private const float NewtonSecondsPerHit = 7500;

    /// <summary>Finds meshes, parts, lamps and wheels by itself.</summary>
    public bool automaticInstallation = true;
    public bool processInactiveGameobjects;

    /// <summary>Layers that do damage, as bits.</summary>
    public int damageFilter = ~0;
    public float minimumCollisionImpulse = 0.5f;

    /// <summary>Metres that a vertex can move, and beyond which a wheel comes off; 0 for neither.</summary>
    public float maximumDamage = 0.75f;

    public bool meshDeformation = true;
    public float deformationRadius = 0.75f;
    public float deformationMultiplier = 1;
    public bool recalculateNormals;

    public bool wheelDamage = true;
    public float wheelDamageRadius = 2;
    public float wheelDamageMultiplier = 1;
    public bool wheelDetachment = true;

    public bool lightDamage = true;
    public float lightDamageRadius = 0.75f;
    public float lightDamageMultiplier = 1;

    public bool partDamage = true;
    public float partDamageRadius = 1;
    public float partDamageMultiplier = 1;

    /// <summary>Begins the key of its stored damage.</summary>
    public string saveName = "";

    public ModelRenderer[] meshFilters = [];
    public Veltra_DetachablePart[] parts = [];
    public Veltra_Light[] lights = [];
    public Veltra_WheelCollider[] wheels = [];

    /// <summary>Asks for a repair in the next frame.</summary>
    public bool repairNow;

    public OriginalWheelPos[] originalWheelData { get; private set; } = [];
    public OriginalWheelPos[] damagedWheelData { get; private set; } = [];

    /// <summary>Of the last hit that counted.</summary>
    public ContactPoint contactPoint { get; private set; }
    public bool initialized { get; private set; }

    /// <summary>Damage waits to be shown.</summary>
    public bool deformingNow { get; private set; }
    public bool deformed { get; private set; }
    public bool repaired { get; private set; } = true;

    /// <summary>
    /// How hard a hit is, from 0 to <see cref="HardestHit"/>: 1 stops a small car from 20 km/h. What only leans on something can
    /// press with any force, but has no speed to lose.
    /// </summary>
    public static float ScaledImpulse(Collision collision)
    {
        var momentum = collision.RelativeVelocity.Length() * (collision.Own.Body?.Mass ?? 0);
        return MathF.Min(MathF.Min(collision.Impulse.Length(), momentum) / NewtonSecondsPerHit, HardestHit);
    }

    protected override void Started() => Initialize();

    protected override void Frame()
    {
        if (repairNow && !repaired)
            Repair(Veltra_SceneManager.multithreadingSupported);
        if (deformingNow && !deformed)
            ShowDamage(Veltra_SceneManager.multithreadingSupported);
    }

    /// <summary>Forgets that it is damaged, and leaves the damage.</summary>
    public override void Reload()
    {
        (repairNow, repaired) = (false, true);
        (deformingNow, deformed) = (false, false);
        contactPoint = default;
        _pass?.Stop();
    }

    public void Initialize()
    {
        if (initialized || CarController is not { } car)
            return;
        if (automaticInstallation)
            Collect(car);
        CheckWheelData(car);
        initialized = true;
    }

    public void OnCollision(Collision collision)
    {
        var impulse = ScaledImpulse(collision);
        var counts = IsEnabled && (damageFilter & (1 << collision.OtherNode.Layer)) != 0 && impulse >= minimumCollisionImpulse;
        if (counts && impulse > 0 && collision.Contacts is [var contact, ..])
            Hit(contact, impulse);
    }

    public void Hit(ContactPoint contact, float impulse)
    {
        if (!initialized || CarController is not { } car)
            return;
        MarkDamaged();
        contactPoint = contact;
        if (meshDeformation)
            DamageMesh(car, impulse);
        if (wheelDamage)
            DamageWheel(car, impulse);
        if (partDamage)
            DamagePart(impulse);
        if (lightDamage)
            DamageLight(impulse);
    }

    /// <summary>For a repair that was paid for: also while it is switched off, or has forgotten its damage.</summary>
    public void RepairAtOnce()
    {
        (deformingNow, deformed) = (false, true);
        Repair(inBackground: false);
    }

    private void Collect(Veltra_CarController car)
    {
        var all = processInactiveGameobjects;
        parts = [.. car.Node.GetAllInChildren<Veltra_DetachablePart>(all)];
        lights = [.. car.Node.GetAllInChildren<Veltra_Light>(all)];
        wheels = [.. car.Node.GetAllInChildren<Veltra_WheelCollider>(all)];
        meshFilters = [.. car.Node.GetAllInChildren<ModelRenderer>(all).Where(r => !IsWheel(r.Node))];

        bool IsWheel(Node node) => wheels.Any(w => w.wheelModel.Live is { } model && node.IsBelow(model));
    }

    private void CheckWheelData(Veltra_CarController car)
    {
        originalWheelData = Array.ConvertAll(
            car.AllWheelColliders,
            static w => new OriginalWheelPos(w.Node.LocalPosition, w.Node.LocalRotation)
        );
        damagedWheelData = [.. originalWheelData];
    }

    private void MarkDamaged()
    {
        (repairNow, repaired) = (false, false);
        (deformingNow, deformed) = (true, false);
    }

    private void DamageWheel(Veltra_CarController car, float impulse)
    {
        var push = -car.Node.DirectionToLocal(Maths.DirectionOf(contactPoint.Point - car.Node.Position));
        foreach (var wheel in wheels)
        {
            var i = Array.IndexOf(car.AllWheelColliders, wheel);
            if ((uint)i >= damagedWheelData.Length || wheel is not { Node.IsActiveInTree: true, Collider: { } collider })
                continue;
            var share = ShareAt(collider.Bounds.Nearest(contactPoint.Point), wheelDamageRadius);
            if (share == 0)
                continue;
            var position = damagedWheelData[i].wheelPosition + (push * (wheelDamageMultiplier * impulse / 30 * share));
            var original = originalWheelData[i].wheelPosition;
            if (maximumDamage > 0 && Vector3.Distance(position, original) > maximumDamage)
            {
                // One that can't come off would wander through the vehicle.
                if (!wheelDetachment)
                    position = Maths.MoveTowards(original, position, maximumDamage);
                else if (wheel.IsEnabled)
                    wheel.DetachWheel();
            }
            damagedWheelData[i] = damagedWheelData[i] with { wheelPosition = position };
        }
    }

    private void DamagePart(float impulse)
    {
        foreach (var part in parts)
        {
            if (part is not { IsDestroyed: false, Node.IsActiveInTree: true })
                continue;
            if (part.partColliders is not [var collider, ..])
            {
                if (Vector3.Distance(part.Node.Position, contactPoint.Point) < partDamageRadius)
                    part.OnCollision(impulse);
            }
            else if (ShareAt(collider.ClosestPointOnBounds(contactPoint.Point), partDamageRadius) is > 0 and var share)
                part.OnCollision(partDamageMultiplier * impulse * share);
        }
    }

    private void DamageLight(float impulse)
    {
        foreach (var light in lights)
            if (
                light is { IsDestroyed: false, Node.IsActiveInTree: true }
                && ShareAt(light.Node.Position, lightDamageRadius) is > 0 and var share
            )
                light.OnCollision(lightDamageMultiplier * impulse * share);
    }

    /// <summary>What arrives of a hit: all at the contact, half at the end of its reach, nothing beyond.</summary>
    private float ShareAt(Vector3 point, float reach)
    {
        var far = Vector3.DistanceSquared(point, contactPoint.Point) / (reach * reach);
        return far <= 1 ? 1 - (far / 2) : 0;
    }

    private void ShowDamage(bool inBackground)
    {
        (deformingNow, deformed) = (false, true);
        WriteMeshes(inBackground);
        PlaceWheels();
    }

    private void Repair(bool inBackground)
    {
        if (!initialized || CarController is not { } car)
            return;
        (repairNow, repaired) = (false, true);
        damagedMeshData = CopyOf(originalMeshData);
        damagedWheelData = [.. originalWheelData];
        WriteMeshes(inBackground);
        PlaceWheels();
        foreach (var wheel in car.AllWheelColliders)
        {
            wheel.Node.LocalRotation = Quaternion.Identity;
            wheel.OnRepair();
            wheel.Inflate();
        }
        foreach (var part in parts)
            part.Live?.OnRepair();
        foreach (var light in car.Lights?.lights ?? [])
            light.Live?.OnRepair();
    }

    private void PlaceWheels()
    {
        foreach (var (wheel, place) in (CarController?.AllWheelColliders ?? []).Zip(damagedWheelData))
            wheel.Node.LocalPosition = place.wheelPosition;
    }
}
