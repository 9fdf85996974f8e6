namespace Quarnby;

/// <summary>Where ghosts are never solid: everybody owns the same yards, and one ghost could block a place for all.</summary>
public static class GhostSafeZone
{
    private const float Padding = 15,
        MinRadius = 25;

    private static readonly List<GhostSafeZoneVolume> Volumes = [];

    /// <summary>Around the garage's parking spots; it counts in a scene without volumes.</summary>
    private static (Vector3 Centre, float Radius)? s_computed;

    [AtStart(StartStage.Earliest)]
    public static void ResetStatics()
    {
        Volumes.Clear();
        s_computed = null;
    }

    public static void Register(GhostSafeZoneVolume? volume)
    {
        if (volume is not null && !Volumes.Contains(volume))
            Volumes.Add(volume);
    }

    public static void Unregister(GhostSafeZoneVolume volume) => Volumes.Remove(volume);

    public static bool Contains(Vector3 worldPos)
    {
        if (Volumes.Count == 0)
            return (s_computed ??= TryCompute()) is var (centre, radius) && Maths.FlatDistance(centre, worldPos) <= radius;
        foreach (var volume in Volumes)
            if (volume.ContainsPoint(worldPos))
                return true;
        return false;
    }

    private static (Vector3, float)? TryCompute()
    {
        if (GarageManager.Instance is not { } garage)
            return null;
        var spots = Enumerable.Range(0, garage.ParkingSpotCount).Select(garage.GetSpotTransform).OfType<Node>().ToList();
        if (spots.Count == 0)
            return null;
        var centre = spots.Aggregate(Vector3.Zero, static (sum, spot) => sum + spot.Position) / spots.Count;
        return (centre, MathF.Max(spots.Max(spot => Maths.FlatDistance(spot.Position, centre)) + Padding, MinRadius));
    }
}
