namespace Quarnby.Content;

/// <summary>A road between two junctions, without the junctions themselves: from one mouth to the other.</summary>
public sealed record RoadSection(RoadPath Path, string FromJunction, string ToJunction, float From, float To)
{
    public float Length => To - From;

    /// <summary>Kerbs and flagstones in place of sandy shoulders.</summary>
    public bool HasFootways => Path.Road.Kind == RoadKind.Town || Town.Holds(Path.PointAt((From + To) / 2));

    /// <summary>How much wider the road is here on one side.</summary>
    public float BayAt(float along, bool onRight) => Path.BayAt(along, onRight);

    public bool HasBayAt(float along, bool onRight) => BayAt(along, onRight) >= 0.1f;
}
