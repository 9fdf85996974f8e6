namespace Quarnby.Content;

/// <summary>Sets props on a place of the plan, in its own axes: metres to the right of its middle and ahead.</summary>
internal readonly record struct Plot(PropField Field, Place Place)
{
    public void Add(Prop prop, float right, float ahead, float turn = 0, Color? paint = null, float above = 0) =>
        Field.Add(prop, PointAt(right, ahead, above), Place.Heading + turn, paint);

    /// <summary>Beside the lot, at a point of the map, on the ground as it lies there.</summary>
    public void AddOnLand(Prop prop, float x, float z, float heading, Color? paint = null, float above = 0) =>
        Field.Add(prop, Land.On(x, z) + new Vector3(0, above, 0), heading, paint);

    /// <summary>Several of a kind, each a little askew.</summary>
    public void Scatter(Prop prop, Color? paint, params ReadOnlySpan<(float Right, float Ahead)> spots)
    {
        foreach (var (right, ahead) in spots)
            Add(prop, right, ahead, ((right * 37) + (ahead * 53)) % 14, paint);
    }

    public void Write(Sign sign) => Field.Write(sign, Place.Position, Place.Heading);

    public Vector3 PointAt(float right, float ahead, float above = 0) =>
        Place.Position + Vector3.Transform(new(right, above, ahead), Place.Rotation);
}
