/*
 * Turns crashes into sound, dents, wear and torn-off parts, and saves the dents.
 * HandleVeltraCollision filters hits by strength and cooldown, then calls AddDent,
 * ApplyCollisionWear and TryDetachParts in turn. Dents live in _dents by vehicle id, and
 * ApplyVisual reads them from there to fill the shader. A condition reset drops them and puts
 * parts back, while loading a save replaces them all.
 */
namespace Quarnby;

/// <summary>
/// What crashes do to the player's vehicles: a bang, a dent, some wear, perhaps a bumper on the road. Dents are kept by the
/// vehicle's id until it is repaired, and the body's shader presses them in.
/// </summary>
public sealed partial class VehicleDamageManager : Manager<VehicleDamageManager>, ISaved<List<VehicleDentsSaveData>>
{
    /// <summary>
    /// Sizes the arrays of DentState as well as the spans handed to the shader, and loading cuts
    /// longer lists down to it. A change has to suit the shader's arrays too.
    /// </summary>
    public const int MaxDents = 16;

    private const float HeavyFrom = 3.5f,
        LoudestAt = 6;
    private const float HeardFully = 4,
        HeardUpTo = 40;

    /// <summary>Of a new dent's depth, what deepens an old one.</summary>
    private const float MergedShare = 0.8f;

    // Impulses are those of Veltra_Damage.ScaledImpulse, lengths metres.
    public float minImpulseForDent = 0.8f;
    /// <summary>
    /// The impulse from which a new dent gets its full radius and depth.
    /// </summary>
    public float impulseSaturation = 4;
    public float dentCooldownSeconds = 0.3f;
    public float dentRadiusMin = 0.45f;
    public float dentRadiusMax = 1.1f;
    public float dentDepthMin = 0.06f;
    public float dentDepthMax = 0.16f;
    public float dentDepthCap = 0.25f;

    /// <summary>A dent nearer to an old one than this share of the larger radius deepens it.</summary>
    public float mergeRadiusFactor = 0.6f;
    public float scratchPerWear = 1.3f;
    public float dirtPerWear = 2.2f;
    public int maxDetachPerCollision = 1;

    private readonly Dictionary<string, DentState> _dents = [];
    private readonly Dictionary<string, double> _lastDentTime = [];
    /// <summary>
    /// Scratch list for TryDetachParts, which leaves it empty for the next call.
    /// </summary>
    private readonly List<VehicleDetachablePart> _candidates = new(8);

    protected override void Activated()
    {
        WhileActive.Listen(Veltra_Events.OnVeltraCollision, HandleVeltraCollision);
        WhileActive.Listen(VehicleConditionManager.OnConditionChanged, HandleConditionChanged);
        WhileActive.Listen(VehicleConditionManager.OnConditionReset, HandleConditionReset);
    }

    protected override void Started()
    {
        Listen(GarageManager.Instance?.OnVehicleAdded, HandleVehicleAdded);
        ApplyToAllOwnedVehicles();
    }

    public void AddDent(string id, Node? root, Vector3 worldPoint, Vector3 worldDirection, float impulse)
    {
        if (root.Live is not { } vehicle)
            return;
        if (!_dents.TryGetValue(id, out var dents))
            _dents[id] = dents = new();
        // Kept in the vehicle's space, so that the dent travels with the body and can be saved.
        var centre = vehicle.ToLocal(worldPoint);
        var direction = Inward(centre, vehicle.DirectionToLocal(worldDirection));
        // With the default values an impulse of 2.4 lies halfway between 0.8 and 4, so severity is
        // 0.5, the radius 0.775 and the depth 0.11. The added 0.1 keeps the range from being empty
        // when saturation is set at or below the minimum.
        var severity = Maths.InverseLerp(minImpulseForDent, MathF.Max(impulseSaturation, minImpulseForDent + 0.1f), impulse);
        var radius = Maths.Lerp(dentRadiusMin, dentRadiusMax, severity);
        var depth = Maths.Lerp(dentDepthMin, dentDepthMax, severity);
        if (DentToDeepen(dents, centre, radius) is { } old)
            Deepen(dents, old, radius, direction, depth);
        else
        {
            // While there is room the next free slot is taken and the count grows; with all 16 in
            // use the shallowest dent is overwritten, as its loss shows least.
            var slot = dents.count < MaxDents ? dents.count++ : Shallowest(dents);
            dents.posRadius[slot] = new(centre, radius);
            dents.dirDepth[slot] = new(direction, depth);
        }
        ApplyVisual(id, vehicle);
    }

    public static void ApplyCollisionWear(string id, float impulse)
    {
        // A hit of half HardestHit costs half of vehicleWearPerCollisionMax; from HardestHit on
        // the cost no longer rises.
        var wear = Maths.Clamp01(impulse / Veltra_Damage.HardestHit) * GameBalanceConfig.Instance.vehicleWearPerCollisionMax;
        if (wear > 0 && VehicleConditionManager.Instance is { } conditions)
            conditions.SetCondition(id, conditions.GetCondition(id) - wear);
    }

    /// <summary>Of the parts in reach, the nearest one has the first chance to come off.</summary>
    public void TryDetachParts(string id, Node root, Vector3 worldPoint, float impulse)
    {
        // The root is passed along so that the lookup doesn't depend on the garage.
        if (GetOrBuildVisual(id, root) is not { } visual)
            return;
        foreach (var part in visual.parts)
            if (
                part is { IsDestroyed: false, IsDetached: false }
                && part.DetachImpulseThreshold <= impulse
                && part.DistanceSqrTo(worldPoint) <= part.EffectRadius * part.EffectRadius
            )
                _candidates.Add(part);
        var torn = 0;
        // MinBy yields null for an empty list, which ends the loop when the candidates run out
        // before the limit is reached.
        while (torn < maxDetachPerCollision && _candidates.MinBy(p => p.DistanceSqrTo(worldPoint)) is { } nearest)
        {
            // Taken out before the roll, so a part that holds on isn't tried again in this crash
            // and the next nearest gets its turn. Only parts that come off count towards the
            // limit.
            _candidates.Remove(nearest);
            if (Chance.Value > nearest.DetachChance)
                continue;
            nearest.Detach(root, impulse);
            GameSfx.Play3D("bumper_detach", nearest.Node.Position, 1, HeardFully, HeardUpTo);
            torn++;
        }
        _candidates.Clear();
    }

    private void HandleVeltraCollision(Veltra_CarController vehicle, Collision collision)
    {
        var impulse = Veltra_Damage.ScaledImpulse(collision);
        // Tested before the cooldown, so that a weak touch doesn't delay the answer to a real
        // crash.
        if (impulse < minImpulseForDent || VehicleIdentity.IdOf(vehicle.Node) is not { Length: > 0 } id)
            return;
        // Scraping along a wall is told in every step.
        if (_lastDentTime.TryGetValue(id, out var last) && Time.Now - last < dentCooldownSeconds)
            return;
        // The cooldown runs for each vehicle by itself. After a hit at 10.0 s one at 10.2 s is
        // dropped, and it doesn't prolong the wait.
        _lastDentTime[id] = Time.Now;
        if (collision.Contacts is not [var contact, ..])
            return;
        // An impulse of 3.4 is halfway from 0.8 to 6 and plays at 0.775, still with the light
        // sound, as the heavy one starts at 3.5.
        var volume = Maths.Lerp(0.55f, 1, Maths.InverseLerp(minImpulseForDent, LoudestAt, impulse));
        GameSfx.Play3D(impulse >= HeavyFrom ? "crash_heavy" : "crash_light", contact.Point, volume, HeardFully, HeardUpTo);
        AddDent(id, vehicle.Node, contact.Point, contact.Normal, impulse);
        ApplyCollisionWear(id, impulse);
        TryDetachParts(id, vehicle.Node, contact.Point, impulse);
    }

    /// <summary>Repaired or sold.</summary>
    private void HandleConditionReset(string id)
    {
        if (string.IsNullOrEmpty(id))
            return;
        _dents.Remove(id);
        _lastDentTime.Remove(id);
        // The parts come from the cached entry, because one that has come off is no longer below
        // the vehicle's root. They go back before ApplyVisual, which sends dents only to renderers
        // below it.
        if (_visuals.TryGetValue(id, out var visual))
            foreach (var part in visual.parts)
                part.Live?.Reattach();
        // Before the body is shown anew, so that a bonnet that fell off is back to be smoothed too.
        GarageManager.Instance?.GetVehicleById(id)?.Get<Veltra_CarController>()?.Damage?.RepairAtOnce();
        // The dents are gone by now, so this sends a count of 0 and smooths the body.
        ApplyVisual(id, null);
        // Dropped last, since ApplyVisual stores an entry again; the next use searches the vehicle
        // afresh.
        _visuals.Remove(id);
    }

    /// <summary>A dent never bulges, whichever way the contact faced.</summary>
    private static Vector3 Inward(Vector3 centre, Vector3 direction)
    {
        // A direction with almost no length says nothing, so the push goes from the dent towards
        // the vehicle's origin instead.
        direction = Maths.DirectionOf(direction.LengthSquared() < 1e-6f ? -centre : direction);
        // Only the horizontal part decides. For a centre at (1, 0.5, 0) a push of (1, 0, 0) points
        // away from the middle and is turned to (-1, 0, 0). Within 0.1 m of the vertical axis
        // there is no clear inside, and the direction stays.
        var toMiddle = new Vector3(-centre.X, 0, -centre.Z);
        return toMiddle.LengthSquared() > 0.01f && Vector3.Dot(direction, toMiddle) < 0 ? -direction : direction;
    }

    private int? DentToDeepen(DentState dents, Vector3 centre, float radius)
    {
        // Stays null when no dent is in reach, which tells AddDent to use a slot of its own. With
        // radii of 0.5 and 1 the reach is 0.6.
        var (nearest, least) = ((int?)null, float.MaxValue);
        for (var i = 0; i < dents.count; i++)
        {
            var distance = Vector3.Distance(dents.posRadius[i].AsVector3(), centre);
            if (distance < least && distance < MathF.Max(radius, dents.posRadius[i].W) * mergeRadiusFactor)
                (nearest, least) = (i, distance);
        }
        return nearest;
    }

    private void Deepen(DentState dents, int index, float radius, Vector3 direction, float depth)
    {
        // Copied first, as both the new direction and the new depth need the old values.
        var old = dents.dirDepth[index];
        dents.posRadius[index].W = MathF.Max(dents.posRadius[index].W, radius);
        // Each direction weighs as much as its depth, so a shallow hit hardly turns a deep dent.
        // Depths of 0.1 and 0.1 make 0.18; a new 0.1 on an old 0.2 would make 0.28 and is held at
        // 0.25.
        dents.dirDepth[index] = new(
            Maths.DirectionOf((direction * depth) + (old.AsVector3() * old.W)),
            MathF.Min((depth * MergedShare) + old.W, dentDepthCap)
        );
    }

    /// <summary>
    /// Needs at least one dent, as MinBy throws on an empty sequence of numbers; AddDent asks only
    /// when all slots are full.
    /// </summary>
    private static int Shallowest(DentState dents) => Enumerable.Range(0, dents.count).MinBy(i => dents.dirDepth[i].W);

    public void LoadFromSave(List<VehicleDentsSaveData>? list)
    {
        // Visuals and cooldowns go too, so nothing from the state before the load is carried over.
        _dents.Clear();
        _visuals.Clear();
        _lastDentTime.Clear();
        foreach (var saved in list ?? [])
        {
            // Entries without an id or without either list are passed over, and the rest still
            // load.
            if (saved is not { vehicleId.Length: > 0, posRadius: not null, dirDepth: not null })
                continue;
            var dents = _dents[saved.vehicleId] = new();
            // The shorter list decides, so each dent has both halves: 5 places and 3 pushes give 3
            // dents, 20 and 18 give 16.
            dents.count = Math.Min(MaxDents, Math.Min(saved.posRadius.Count, saved.dirDepth.Count));
            saved.posRadius.CopyTo(0, dents.posRadius, 0, dents.count);
            saved.dirDepth.CopyTo(0, dents.dirDepth, 0, dents.count);
        }
        ApplyToAllOwnedVehicles();
    }

    /// <summary>
    /// Only slots in use are written, into new lists, and vehicles without dents are left out.
    /// </summary>
    public List<VehicleDentsSaveData> GetSaveData() =>
        [
            .. _dents
                .Where(static d => d.Value.count > 0)
                .Select(static d => new VehicleDentsSaveData
                {
                    vehicleId = d.Key,
                    posRadius = [.. d.Value.posRadius.Take(d.Value.count)],
                    dirDepth = [.. d.Value.dirDepth.Take(d.Value.count)],
                }),
        ];
}
