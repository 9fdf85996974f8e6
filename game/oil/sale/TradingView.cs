namespace Quarnby;

/// <summary>Sets up the trading camera for a vehicle, however it stands: its load left of the sale's panel, the refinery behind.</summary>
public sealed class TradingView : Component
{
    /// <summary>Degrees from the middle of the picture.</summary>
    private const float LoadLeft = 7,
        BackdropRight = 8;

    /// <summary>Degrees from the vehicle's nose within which the cab would hide the load.</summary>
    private const float BehindCab = 68;

    /// <summary>Degrees by which the load is seen from above, and by which the camera looks down.</summary>
    private const float Above = 12,
        Pitch = 3;
    private const float Nearest = 9,
        WheelbasesAway = 2.8f,
        BarrelMiddle = 0.5f,
        TankMiddle = 1.8f,
        AboveAxle = 0.15f,
        Clearance = 0.3f,
        HalfLoadAndPlayer = 1.2f;

    /// <summary>Rather somewhat nearer than with the player before the load.</summary>
    private const float WorthBehindPlayer = 0.7f;

    /// <summary>Degrees aside at which a free view would be worth nothing.</summary>
    private const float WorthlessAside = 300;

    /// <summary>Degrees by which the camera may step aside for what hides the vehicle.</summary>
    private static readonly float[] Asides = [.. Enumerable.Range(-12, 25).Select(static step => step * 10f)];

    /// <summary>What is to be seen behind the vehicle.</summary>
    public Vector3 Backdrop;

    public void Show(Node vehicle)
    {
        var load = MiddleOfLoad(vehicle);
        var wheelbase = vehicle.GetInChildren<Veltra_WheelCollider>()?.wheelbase ?? 0;
        var wanted = MathF.Max(Nearest, WheelbasesAway * wheelbase);
        var (nose, best) = (Maths.HeadingOf(vehicle.Forward), SideFor(vehicle, load));
        var side = best + Asides.Where(aside => aside == 0 || MathF.Abs(Maths.DeltaAngle(nose, best + aside)) >= BehindCab).MaxBy(Worth);
        Node.SetPlace(load + OffsetAt(side), Maths.FromAngles(Pitch, side + 180 + LoadLeft, 0));

        Vector3 OffsetAt(float side)
        {
            var way = Vector3.Transform(Vector3.UnitZ, Maths.FromAngles(-Above, side, 0));
            return way * FreeDistance(vehicle, load, way, wanted);
        }

        float Worth(float aside)
        {
            var offset = OffsetAt(best + aside);
            return offset.Length()
                * (1 - (MathF.Abs(aside) / WorthlessAside))
                * SeenShare(vehicle, load, load + offset)
                * (IsPlayerBefore(load, offset) ? WorthBehindPlayer : 1);
        }
    }

    private static bool IsPlayerBefore(Vector3 load, Vector3 toCamera)
    {
        if (PlayerInteraction.Local is not { IsSearchActive: true } player)
            return false;
        var (toPlayer, way) = ((player.Node.Position - load) with { Y = 0 }, Vector3.Normalize(toCamera with { Y = 0 }));
        var along = Vector3.Dot(toPlayer, way);
        return along > 0 && along < toCamera.Length() && (toPlayer - (along * way)).Length() < HalfLoadAndPlayer;
    }

    /// <summary>How much of load and wheels nothing else stands before.</summary>
    private static float SeenShare(Node vehicle, Vector3 load, Vector3 camera)
    {
        var wheels = vehicle
            .GetAllInChildren<Veltra_WheelCollider>()
            .Select(static wheel => wheel.Node.Position + new Vector3(0, AboveAxle, 0));
        return wheels.Append(load).Average(part => IsSeen(part) ? 1f : 0);

        bool IsSeen(Vector3 part)
        {
            var (way, distance) = (Vector3.Normalize(camera - part), Vector3.Distance(camera, part));
            return FreeDistance(vehicle, part, way, distance) == distance;
        }
    }

    private static Vector3 MiddleOfLoad(Node vehicle) =>
        vehicle.GetInChildren<VehicleCargo>() is { BaseCapacity: > 0 } bed
            ? ((bed.barrelSlots[0].Position + bed.barrelSlots[bed.BaseCapacity - 1].Position) / 2) + new Vector3(0, BarrelMiddle, 0)
            : vehicle.Position + new Vector3(0, TankMiddle, 0);

    /// <summary>The compass heading from the load to the camera.</summary>
    private float SideFor(Node vehicle, Vector3 load)
    {
        var nose = Maths.HeadingOf(vehicle.Forward);
        var fromNose = Maths.DeltaAngle(nose, Maths.HeadingOf(load - Backdrop) - LoadLeft - BackdropRight);
        return nose + MathF.CopySign(MathF.Max(MathF.Abs(fromNose), BehindCab), fromNose);
    }

    /// <summary>In front of a post or a wall that would come between.</summary>
    private static float FreeDistance(Node vehicle, Vector3 load, Vector3 way, float wanted)
    {
        var others = Physics.AllLayers & ~(1 << Layers.Named("Player"));
        List<RayHit> hits = [];
        Physics.SphereCastAll(load, Clearance, way, hits, wanted, others);
        return hits.Where(hit => !hit.Collider.Node.IsBelow(vehicle)).Select(static hit => hit.Distance).Append(wanted).Min();
    }
}
