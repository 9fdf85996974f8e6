namespace Quarnby.Content;

/// <summary>
/// A paved plot as it lies beside a cut across its road. The road's verge ends where the plot begins, and gives way to the drive:
/// two skins over each other would cut one another into shards.
/// </summary>
/// <param name="Distance">Metres from the middle of the road to the plot's front.</param>
/// <param name="Right">Where the cut meets that front, in the plot's own axes.</param>
internal readonly record struct Frontage(Place Place, float Distance, float Right)
{
    /// <summary>A strip of verge narrower than this would be driven over.</summary>
    public const float LeastVerge = 2.6f;

    /// <summary>The plot that a cut from the middle of the road meets, or misses by less than a step.</summary>
    public static Frontage? Find(Road road, Vector3 middle, Vector3 outward)
    {
        const float step = 4,
            farthest = 40;
        Frontage? best = null;
        foreach (var place in WorldMap.Plan.Places)
        {
            if (place.Road != road.Id || !PlotMesh.IsPaved(place))
                continue;
            var (right, ahead) = place.ToLocal(middle.X, middle.Z);
            var way = Vector3.Transform(outward, Quaternion.Conjugate(place.Rotation));
            var distance = ((place.Depth / 2) - ahead) / way.Z;
            var met = new Frontage(place, distance, right + (way.X * distance));
            if (way.Z < -0.8f && distance is > 0 and < farthest && met.Beyond < (best?.Beyond ?? step))
                best = met;
        }
        return best;
    }

    /// <summary>Metres by which the cut misses the plot; negative where it doesn't.</summary>
    private float Beyond => MathF.Abs(Right) - (Place.Width / 2);

    /// <summary>Whether all is paved from a road's edge at this distance to the plot.</summary>
    public bool IsOpen(float edge) =>
        Beyond < 0 && (Distance - edge < LeastVerge || (Place.Drive is { } drive && Right > drive.Left && Right < drive.Right));
}
