namespace Quarnby.Content;

/// <summary>A cut from the middle of a road out over one of its sides.</summary>
internal readonly struct HalfCut
{
    /// <summary>How far the verge reaches under a plot's kerb, so that no gap shows.</summary>
    public const float Tucked = 0.08f;

    private readonly Vector3 _middle,
        _outward;
    private readonly float _lane,
        _edge;
    private readonly Frontage? _frontage;

    public HalfCut(RoadSection section, float along, bool onRight)
    {
        var ahead = section.Path.AheadAt(along);
        OnRight = onRight;
        _middle = section.Path.PointAt(along);
        _outward = new Vector3(ahead.Z, 0, -ahead.X) * (onRight ? 1 : -1);
        _lane = section.Path.Road.Width / 2;
        _edge = _lane + section.BayAt(along, onRight);
        _frontage = Frontage.Find(section.Path.Road, _middle, _outward);
    }

    public bool OnRight { get; }

    /// <summary>The plot to which all is paved here.</summary>
    public Place? DriveTo => _frontage is { } front && front.IsOpen(_edge) ? front.Place : null;

    /// <summary>Metres between the road's edge and a paved plot.</summary>
    public float Verge => _frontage is { } front ? MathF.Max(0, front.Distance - _edge) : float.MaxValue;

    public Vector3 At(float distance) => _middle + (_outward * distance);

    public float DistanceOf(RoadLine line) =>
        line.Anchor switch
        {
            RoadAnchor.Middle => line.Offset,
            RoadAnchor.Lane => _lane + line.Offset,
            _ => _edge + MathF.Min(line.Offset, Verge + Tucked),
        };
}
