using System.Runtime.CompilerServices;

namespace Quarnby.Engine;

/// <summary>
/// The triangles around one point, prepared for many rays from there: what doesn't depend on a ray's direction is worked out
/// once, and several triangles are met at a time.
/// </summary>
internal sealed class NearTriangles
{
    public const int Most = 512;

    private readonly float[] _facingX = New(),
        _facingY = New(),
        _facingZ = New();
    private readonly float[] _alongX = New(),
        _alongY = New(),
        _alongZ = New();
    private readonly float[] _acrossX = New(),
        _acrossY = New(),
        _acrossZ = New();
    private readonly float[] _away = New();
    private int _count;

    private static float[] New() => new float[Most + Vector<float>.Count];

    public bool IsEmpty => _count == 0;

    public void Clear() => _count = 0;

    /// <summary>With its first corner and the edges from there.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Add(Vector3 start, Vector3 corner, Vector3 ab, Vector3 ac)
    {
        var from = start - corner;
        var facing = Vector3.Cross(ac, ab);
        var along = Vector3.Cross(ac, from);
        var across = Vector3.Cross(from, ab);
        var i = _count++;
        (_facingX[i], _facingY[i], _facingZ[i]) = (facing.X, facing.Y, facing.Z);
        (_alongX[i], _alongY[i], _alongZ[i]) = (along.X, along.Y, along.Z);
        (_acrossX[i], _acrossY[i], _acrossZ[i]) = (across.X, across.Y, across.Z);
        _away[i] = Vector3.Dot(ac, across);
    }

    /// <summary>Metres to the nearest, or the reach; tells whether the ray came from behind it.</summary>
    // At a first start nearly all the time goes by here: too much to wait until the runtime finds out.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public float Hit(Vector3 way, float reach, out bool fromBehind)
    {
        Vector<float> x = new(way.X),
            y = new(way.Y),
            z = new(way.Z),
            nearest = new(reach),
            side = Vector<float>.One;
        // What was left behind the last triangle must not be hit.
        for (var i = _count; i < _count + Vector<float>.Count; i++)
            _facingX[i] = _facingY[i] = _facingZ[i] = 0;
        for (var i = 0; i < _count; i += Vector<float>.Count)
        {
            var facing = (x * new Vector<float>(_facingX, i)) + (y * new Vector<float>(_facingY, i)) + (z * new Vector<float>(_facingZ, i));
            var share = Vector<float>.One / facing;
            var u =
                ((x * new Vector<float>(_alongX, i)) + (y * new Vector<float>(_alongY, i)) + (z * new Vector<float>(_alongZ, i))) * share;
            var v =
                ((x * new Vector<float>(_acrossX, i)) + (y * new Vector<float>(_acrossY, i)) + (z * new Vector<float>(_acrossZ, i)))
                * share;
            var distance = new Vector<float>(_away, i) * share;
            var isHit =
                Vector.GreaterThan(Vector.Abs(facing), new Vector<float>(1e-9f))
                & Vector.GreaterThanOrEqual(u, Vector<float>.Zero)
                & Vector.GreaterThanOrEqual(v, Vector<float>.Zero)
                & Vector.LessThanOrEqual(u + v, Vector<float>.One)
                & Vector.GreaterThan(distance, Vector<float>.Zero)
                & Vector.LessThan(distance, nearest);
            nearest = Vector.ConditionalSelect(isHit, distance, nearest);
            side = Vector.ConditionalSelect(isHit, facing, side);
        }
        fromBehind = false;
        for (var i = 0; i < Vector<float>.Count; i++)
            if (nearest[i] < reach)
                (reach, fromBehind) = (nearest[i], side[i] < 0);
        return reach;
    }
}
