namespace Quarnby.Engine;

/// <summary>Two bones and what hangs at their end: finds the bend that brings the end to a goal.</summary>
internal readonly struct Limb
{
    private const float Stretch = 0.9995f;

    private readonly int _upper,
        _lower;
    private readonly float _upperLength,
        _lowerLength;
    private readonly Quaternion _upperRest,
        _lowerRest;

    public int End { get; }
    public float Length => _upperLength + _lowerLength;

    public Limb(Skeleton skeleton, string upper, string lower, string end)
    {
        _upper = skeleton[upper];
        _lower = skeleton[lower];
        End = skeleton[end];
        var first = skeleton.Offsets[_lower];
        var second = skeleton.Offsets[End];
        (_upperLength, _lowerLength) = (first.Length(), second.Length());
        // Rest directions hardly leave the plane of the joint, so its axis at rest is x.
        _upperRest = Quaternion.Conjugate(Along(first, Vector3.UnitX));
        _lowerRest = Quaternion.Conjugate(Along(second, Vector3.UnitX));
    }

    /// <summary>Places both bones, with the joint between them on the side that <paramref name="toward"/> points to.</summary>
    public void Reach(BonePlaces bones, Vector3 goal, Vector3 toward, bool bendsForward = true)
    {
        var start = bones.Positions[_upper];
        var way = goal - start;
        var distance = Math.Clamp(way.Length(), MathF.Abs(_upperLength - _lowerLength) + 0.001f, Length * Stretch);
        var straight = way.LengthSquared() > 1e-8f ? Vector3.Normalize(way) : -Vector3.UnitY;
        var side = toward - (straight * Vector3.Dot(toward, straight));
        side = side.LengthSquared() > 1e-8f ? Vector3.Normalize(side) : Vector3.UnitZ;
        var along = ((_upperLength * _upperLength) - (_lowerLength * _lowerLength) + (distance * distance)) / (2 * distance);
        var aside = MathF.Sqrt(MathF.Max(0, (_upperLength * _upperLength) - (along * along)));
        var joint = (straight * along) + (side * aside);
        var axis = Vector3.Cross(side, straight) * (bendsForward ? 1 : -1);
        bones.Face(_upper, Maths.Then(_upperRest, Along(joint, axis)));
        bones.Face(_lower, Maths.Then(_lowerRest, Along((straight * distance) - joint, axis)));
        bones.Settle(End);
    }

    /// <summary>The turn that brings −y to a direction, with x as near to the axis as can be.</summary>
    private static Quaternion Along(Vector3 direction, Vector3 axis)
    {
        var up = -Vector3.Normalize(direction);
        return Maths.LookRotation(Vector3.Cross(axis, up), up);
    }
}
