namespace Quarnby.Engine;

/// <summary>
/// What a view can't see for the large buildings in it. Whatever lies wholly behind one of them isn't drawn; only the few
/// that hide most count.
/// </summary>
internal sealed class HiddenSpace
{
    private const int Most = 12;
    private const float SmallestShare = 0.01f;

    /// <summary>Three faces toward the eye and six edges around them.</summary>
    private const int MostPlanes = 9;

    private static readonly List<IHidesSpace> Buildings = [];

    private readonly Shade[] _shades = [.. Enumerable.Range(0, Most).Select(static _ => new Shade())];
    private int _count;

    /// <summary>The space behind one box, inside all its planes.</summary>
    private sealed class Shade
    {
        public readonly Vector4[] Planes = new Vector4[MostPlanes];
        public int Count;
        public float Share;
    }

    public static void Join(IHidesSpace building) => Buildings.Add(building);

    public static void Leave(IHidesSpace building) => Buildings.Remove(building);

    [AtStart(StartStage.Clean)]
    private static void Reset() => Buildings.Clear();

    public void Clear() => _count = 0;

    public void Find(View view)
    {
        Clear();
        foreach (var building in Buildings)
            building.AddTo(this, view);
    }

    /// <summary>A box with its middle and three half edges in the world.</summary>
    public void Add(Vector3 eye, Vector3 middle, Vector3 x, Vector3 y, Vector3 z)
    {
        var way = middle - eye;
        var faces =
            MathF.Abs(Vector3.Dot(way, Vector3.Cross(y, z)))
            + MathF.Abs(Vector3.Dot(way, Vector3.Cross(x, z)))
            + MathF.Abs(Vector3.Dot(way, Vector3.Cross(x, y)));
        // How much of the sphere around the eye it covers.
        var share = 4 * faces / MathF.Pow(MathF.Max(1, way.Length()), 3);
        if (share < SmallestShare || PlaceFor(share) is not { } shade)
            return;
        (shade.Share, shade.Count) = (share, 0);
        ReadOnlySpan<Vector3> edges = [x, y, z];
        for (var i = 0; i < 3; i++)
        {
            foreach (var face in (ReadOnlySpan<Vector3>)[edges[i], -edges[i]])
                if (Faces(eye, middle, face))
                    shade.Planes[shade.Count++] = Plane(middle + face, -face);
            AddOutline(shade, eye, middle, edges[i], edges[(i + 1) % 3], edges[(i + 2) % 3]);
        }
        if (shade.Count == 0)
            shade.Share = 0;
    }

    public bool Holds(Vector3 centre, float radius)
    {
        for (var i = 0; i < _count; i++)
            if (IsInside(_shades[i], new(centre, 1), radius))
                return true;
        return false;
    }

    private static bool IsInside(Shade shade, Vector4 centre, float radius)
    {
        foreach (ref readonly var plane in shade.Planes.AsSpan(0, shade.Count))
            if (Vector4.Dot(plane, centre) < radius)
                return false;
        return shade.Count > 0;
    }

    private Shade? PlaceFor(float share)
    {
        if (_count < Most)
            return _shades[_count++];
        var least = _shades[0];
        foreach (var shade in _shades)
            if (shade.Share < least.Share)
                least = shade;
        return least.Share < share ? least : null;
    }

    /// <summary>The edges along one direction where a face that the eye sees meets one that it doesn't.</summary>
    private static void AddOutline(Shade shade, Vector3 eye, Vector3 middle, Vector3 along, Vector3 one, Vector3 other)
    {
        for (var corner = 0; corner < 4; corner++)
        {
            var (a, b) = ((corner & 1) == 0 ? one : -one, (corner & 2) == 0 ? other : -other);
            if (Faces(eye, middle, a) == Faces(eye, middle, b))
                continue;
            var across = Vector3.Cross(along, middle + a + b - eye);
            shade.Planes[shade.Count++] = Plane(eye, Vector3.Dot(across, middle - eye) < 0 ? -across : across);
        }
    }

    private static bool Faces(Vector3 eye, Vector3 middle, Vector3 face) => Vector3.Dot(eye - middle - face, face) > 0;

    private static Vector4 Plane(Vector3 through, Vector3 inward)
    {
        var normal = Vector3.Normalize(inward);
        return new(normal, -Vector3.Dot(normal, through));
    }
}
