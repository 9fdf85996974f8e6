namespace Quarnby;

// Vehicles and trailers: what their parts knew is marked before they are stripped.
public static partial class GhostModelFactory
{
    public const float FrontAxleToleranceZ = 0.3f;
    private const float SmallestRadius = 0.01f,
        SmallestMeasuredRadius = 0.05f;

    private readonly record struct WheelSeed(Node Model, Vector3 PivotWorldPos, float Radius, bool IsFront);

    /// <summary>Hangs a wheel on a pivot in its middle that is turned like the body, so that it rolls about that pivot's x axis.</summary>
    public static GhostWheel? CreateWheelPivot(Node? wheelMesh, Node? body, Vector3 pivotWorldPos, float radius, bool isFront)
    {
        if (wheelMesh?.Parent is not { } parent || body is null)
            return null;
        var pivot = new Node("GhostWheelPivot_" + wheelMesh.Name, parent);
        pivot.SetPlace(pivotWorldPos, body.Rotation);
        wheelMesh.SetParent(pivot);
        return pivot.Add<GhostWheel>(wheel =>
        {
            (wheel.isFront, wheel.initialLocalRotation) = (isFront, pivot.LocalRotation);
            wheel.radius = radius > SmallestRadius ? radius : GhostWheel.DefaultWheelRadius;
        });
    }

    private static void BuildVehicleTemplate(string key, Node vehicle)
    {
        var wheels = CollectWheelSeeds(vehicle);
        vehicle.GetInChildren<CarEnterExit>()?.seatPoint?.Add<GhostSeat>();
        vehicle.GetInChildren<Veltra_TrailerAttacher>()?.Node.Add<GhostHitch>();
        foreach (var (slot, point) in (vehicle.GetInChildren<PassengerSeatPoints>()?.GetPoints() ?? []).Index())
            point?.Add<GhostPassengerSeat>().slot = slot;
        // Without a vehicle to follow it is turned by the view.
        vehicle.GetInChildren<SteeringWheelController>()?.IsEnabled = false;
        Finish(vehicle, wheels, vehicle.GetInChildren<VehicleCargo>()?.barrelSlots ?? []);
    }

    private static void BuildTrailerTemplate(string key, Node trailer)
    {
        var coupling = trailer.GetInChildren<Veltra_TrailerController>();
        var wheels = CollectWheelSeeds(coupling?.trailerWheels ?? []);
        var rig = trailer.Add<GhostTrailerRig>();
        rig.hitchLocalPos = coupling is null ? default : trailer.ToLocal(coupling.TrailerConnectionPoint.Position);
        if (wheels.Count > 0)
        {
            var axle = trailer.ToLocal(wheels.Aggregate(Vector3.Zero, static (sum, wheel) => sum + wheel.PivotWorldPos) / wheels.Count);
            (rig.rearAxleLocalY, rig.rearAxleLocalZ) = (axle.Y, axle.Z);
        }
        if (rig.hitchLocalPos.Z - rig.rearAxleLocalZ < GhostTrailerFollower.MinArm)
        {
            Log.Warning(
                $"[GhostModelFactory] Прицеп '{key}': ось (z={rig.rearAxleLocalZ:F2}) не позади сцепки (z={rig.hitchLocalPos.Z:F2}) — беру плечо 4 м."
            );
            rig.rearAxleLocalZ = rig.hitchLocalPos.Z - GhostTrailerFollower.FallbackArm;
        }
        coupling?.legs?.IsActive = false;
        Finish(trailer, wheels, trailer.GetInChildren<GameTrailer>()?.cargoSlots ?? []);
    }

    private static void Finish(Node body, List<WheelSeed> wheels, Node[] cargoSlots)
    {
        foreach (var slot in cargoSlots)
            slot.Add<GhostCargoSlot>();
        var lamps = CollectLamps(body);
        StripToVisual(body, part => BelongsOnGhost(part) || (part is LampSource beam && lamps.beams.Contains(beam)));
        foreach (var wheel in wheels)
            CreateWheelPivot(wheel.Model, body, wheel.PivotWorldPos, wheel.Radius, wheel.IsFront);
        DropBareNodes(body);
    }

    private static bool BelongsOnGhost(Component part) =>
        part
            is GhostSeat
                or GhostPassengerSeat
                or GhostHitch
                or GhostCargoSlot
                or GhostTrailerRig
                or GhostLamps
                or SteeringWheelController
                or SteeringGrip;

    private static List<WheelSeed> CollectWheelSeeds(Node vehicle)
    {
        List<WheelSeed> seeds = [];
        foreach (var wheel in vehicle.GetAllInChildren<Veltra_WheelCollider>())
            if (wheel.wheelModel is { } model && !seeds.Exists(seed => seed.Model == model))
                seeds.Add(new(model, CentreOf(model, out _), wheel.Collider?.Radius ?? 0, IsFront: false));
        var front = seeds.Select(Along).DefaultIfEmpty().Max() - FrontAxleToleranceZ;
        return seeds.ConvertAll(seed => seed with { IsFront = Along(seed) >= front });

        float Along(WheelSeed seed) => vehicle.ToLocal(seed.PivotWorldPos).Z;
    }

    private static List<WheelSeed> CollectWheelSeeds(TrailerWheel[] wheels)
    {
        List<WheelSeed> seeds = [];
        foreach (var wheel in wheels)
        {
            if (wheel.wheelModel is not { } model || seeds.Exists(seed => seed.Model == model))
                continue;
            var centre = CentreOf(model, out var radius);
            seeds.Add(new(model, centre, radius > SmallestMeasuredRadius ? radius : wheel.wheelCollider?.Radius ?? 0, IsFront: false));
        }
        return seeds;
    }

    /// <param name="radius">0 for a wheel without a mesh.</param>
    internal static Vector3 CentreOf(Node wheel, out float radius)
    {
        var isDrawn = TryGetMeshWorldBounds(wheel, out var bounds);
        radius = isDrawn ? bounds.Size.Y / 2 : 0;
        return isDrawn ? bounds.Centre : wheel.Position;
    }

    private static GhostLamps CollectLamps(Node body)
    {
        var lamps = body.Add<GhostLamps>();
        foreach (var lamp in body.GetAllInChildren<Veltra_Light>())
        {
            if (lamp is { lightType: LightType.Headlight_LowBeam or LightType.Brakelight, lightSource: { } beam })
            {
                beam.Light = beam.Light with { Halo = lamp.Get<VehicleLightFlare>()?.worldSize ?? 0 };
                lamps.beams.Add(beam);
            }
            if (lamp.emissiveRenderer is { IsEnabled: true } glass)
                lamps.glasses.Add(glass);
        }
        lamps.Switch(isDriven: false);
        return lamps;
    }

    /// <summary>Engine, axles and zones leave most nodes empty, and every ghost would copy and move them. True when the node is one of them.</summary>
    private static bool DropBareNodes(Node node)
    {
        var isBare = true;
        foreach (var child in node.Children)
        {
            if (DropBareNodes(child))
                child.Destroy();
            else
                isBare = false;
        }
        foreach (var component in node.Components)
            isBare &= component is { IsDestroyed: true } or ModelRenderer { IsEnabled: false };
        return isBare;
    }
}
