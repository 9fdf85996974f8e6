namespace Quarnby;

/// <summary>Where someone can stand who gets out of a vehicle: in no wall, behind none, and on the ground.</summary>
internal static class ExitFinder
{
    private const float Chest = 1.1f,
        HighestStep = 1.6f,
        DeepestStep = 3;

    /// <summary>Clear of the feet, so that sloping ground is no obstacle.</summary>
    private static readonly Bounds Trunk = new(new(-0.32f, 0.3f, -0.32f), new(0.32f, 1.8f, 0.32f));

    // Around the vehicle: the driver's side, the other one, and then what is left, farther and farther away.
    private static readonly float[] Turns = [0, 180, 30, -30, 150, -150, 90, -90];
    private static readonly float[] Reaches = [1, 1.3f, 2, 3.5f];

    private static readonly List<Collider> Near = [];
    private static readonly List<RayHit> Hits = [];

    /// <summary>The place and the heading to look along. Without an exit of its own a vehicle is left to the right.</summary>
    public static (Vector3 Place, float Heading) Find(Node vehicle, Node? exit)
    {
        var heading = Maths.HeadingOf(vehicle.Forward);
        var beside = exit is null ? new(2, 0, 0) : vehicle.ToLocal(exit.Position) with { Y = 0 };
        var facing = exit is null ? heading - 90 : Maths.HeadingOf(exit.Forward);
        foreach (var reach in Reaches)
        foreach (var turn in Turns)
            if (FindFooting(vehicle, Vector3.Transform(beside * reach, Maths.Yaw(heading + turn))) is { } place)
                return (place, facing);
        return (OnTop(vehicle), facing);
    }

    private static Vector3? FindFooting(Node vehicle, Vector3 away)
    {
        var start = vehicle.Position + away + new Vector3(0, HighestStep, 0);
        if (!Physics.Raycast(start, -Vector3.UnitY, out var ground, HighestStep + DeepestStep) || ground.Node.IsBelow(vehicle))
            return null;
        var place = ground.Point;
        Physics.OverlapBox(place + Trunk.Centre, Trunk.Size, Quaternion.Identity, Near);
        return Near.Count == 0 && IsOpen(vehicle, place + new Vector3(0, Chest, 0)) ? place : null;
    }

    /// <summary>Nobody gets out through a wall.</summary>
    private static bool IsOpen(Node vehicle, Vector3 chest)
    {
        var seat = vehicle.Position + new Vector3(0, Chest, 0);
        Physics.RaycastAll(seat, chest - seat, Hits, Vector3.Distance(seat, chest));
        foreach (var hit in Hits)
            if (!hit.Node.IsBelow(vehicle))
                return false;
        return true;
    }

    private static Vector3 OnTop(Node vehicle)
    {
        Physics.RaycastAll(vehicle.Position + new Vector3(0, 6, 0), -Vector3.UnitY, Hits, 8);
        foreach (var hit in Hits)
            if (hit.Node.IsBelow(vehicle))
                return hit.Point;
        return vehicle.Position;
    }
}
