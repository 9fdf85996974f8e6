namespace Quarnby;

// Where things can be put down: in no wall, in no vehicle, and on ground from which they can be taken up again.
public sealed partial class PlayerCarry
{
    private const float Clearance = 0.04f;

    /// <summary>Under a truck nobody gets hold of it again.</summary>
    private const float HeadRoom = 0.8f;
    private const float ChestHeight = 1;
    private const float DeepestFall = 2,
        FarBelow = 100;

    private static readonly float[] Distances = [1, 0.75f, 0.55f];
    private static readonly float[] Turns = [45, -45, 90, -90, 135, -135, 180];
    private static readonly float[] Lifts = [0, 0.5f];

    /// <summary>Straight ahead if at all; else as far off as can be, and not in a niche of the vehicle that the player gets into.</summary>
    private static readonly (float Turn, float Distance)[] Places =
    [
        .. Distances.Select(static distance => (0f, distance)),
        .. Distances.SelectMany(static distance => Turns.Select(turn => (turn, distance))),
    ];

    private readonly List<Collider> _inTheWay = [];

    private Vector3 FindRoomFor(Node thing)
    {
        var size = SizeOf(thing);
        foreach (var (turn, distance) in Places)
        {
            var ahead = Vector3.Transform(Node.Forward, Maths.Yaw(turn));
            foreach (var lift in Lifts)
            {
                var place = Node.Position + (ahead * dropForwardDistance * distance) + new Vector3(0, dropHeightOffset + lift, 0);
                if (IsFree(place, size) && IsWithinReach(place + size.Centre) && (lift == 0 ? !IsOverDepth(place) : IsOverGround(place)))
                    return place;
            }
        }
        return Node.Position + new Vector3(0, dropHeightOffset, 0);
    }

    private bool IsFree(Vector3 place, Bounds size)
    {
        var rotation = Maths.LookRotation(Node.Forward);
        var above = new Vector3(0, HeadRoom, 0);
        var centre = place + Vector3.Transform(size.Centre, rotation) + (above / 2);
        Physics.OverlapBox(centre, size.Size + new Vector3(Clearance) + above, rotation, _inTheWay);
        return !_inTheWay.Exists(IsOther);
    }

    /// <summary>Nothing can be put through a wall.</summary>
    private bool IsWithinReach(Vector3 centre)
    {
        var chest = Node.Position + new Vector3(0, ChestHeight, 0);
        return !Physics.Raycast(chest, centre - chest, out _, Vector3.Distance(chest, centre), Physics.AllLayers & ~(1 << Node.Layer));
    }

    /// <summary>Past the quay's edge things would sink out of reach.</summary>
    private static bool IsOverDepth(Vector3 place) =>
        Physics.Raycast(place, -Vector3.UnitY, out var hit, FarBelow) && hit.Distance > DeepestFall;

    /// <summary>Uphill things are put down higher, but not on top of others.</summary>
    private static bool IsOverGround(Vector3 place) =>
        Physics.Raycast(place, -Vector3.UnitY, out var hit, DeepestFall) && hit.Collider is TerrainCollider;

    private bool IsOther(Collider collider) => !collider.Node.IsBelow(Node);

    private static Bounds SizeOf(Node thing)
    {
        var size = Bounds.None;
        Matrix4x4.Invert(thing.Matrix, out var toThing);
        foreach (var collider in thing.GetAllInChildren<Collider>(evenInactive: true))
            if (!collider.IsTrigger)
                size = size.With(collider.LocalBounds.Through(collider.Node.Matrix * toThing));
        return size.IsEmpty ? Bounds.Around(new(0, 0.3f, 0), new(0.6f)) : size;
    }
}
