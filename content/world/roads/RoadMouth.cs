namespace Quarnby.Content;

/// <summary>Where a section of a road opens into a junction.</summary>
public sealed record RoadMouth(RoadSection Section, bool AtStart)
{
    public float Along => AtStart ? Section.From : Section.To;
    public Vector3 Position => Section.Path.PointAt(Along);

    /// <summary>Level unit vector away from the junction.</summary>
    public Vector3 Outward => AtStart ? Section.Path.AheadAt(Along) : -Section.Path.AheadAt(Along);

    /// <summary>A point across the road, in metres to the right seen outward.</summary>
    public Vector3 EdgeAt(float right)
    {
        var outward = Outward;
        return Position + (new Vector3(outward.Z, 0, -outward.X) * right);
    }

    public float HalfLanes => Section.Path.Road.Width / 2;

    /// <summary>Metres from the middle to the left kerb, seen outward. A lay-by may begin here.</summary>
    public float LeftWidth => WidthOn(!AtStart);

    public float RightWidth => WidthOn(AtStart);

    private float WidthOn(bool onRight) => HalfLanes + Section.BayAt(Along, onRight);
}
