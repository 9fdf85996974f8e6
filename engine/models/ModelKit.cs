namespace Quarnby.Engine;

/// <summary>
/// Builds a model out of parts. A recipe reads like a description of the thing: metres, x right, y up, z forward, the
/// ground at height 0. Parts too small for the level of detail are left out by themselves.
/// </summary>
public sealed partial class ModelKit
{
    private const float RoundCrease = 40,
        EdgeCrease = 50,
        SlimWidth = 0.3f;

    private readonly Shape _shape = new();
    private Matrix4x4 _place = Matrix4x4.Identity;
    private bool _isMirrored,
        _isInsideOut;

    internal ModelKit(Detail detail) => Detail = detail;

    internal Detail Detail { get; }

    /// <summary>0 is the finest. Rarely needed: parts drop out by their size.</summary>
    public int Level => Detail.Level;

    internal static Shape Build(Action<ModelKit> recipe, Detail detail)
    {
        var kit = new ModelKit(detail);
        recipe(kit);
        return kit._shape;
    }

    /// <summary>Puts what follows in the block somewhere else: <c>using (kit.At(0, 1, 2, yaw: 90)) kit.Box(…);</c></summary>
    public Placement At(float x, float y, float z, float yaw = 0, float pitch = 0, float roll = 0) =>
        At(new(x, y, z), Maths.FromAngles(pitch, yaw, roll));

    public Placement At(Vector3 position, Quaternion? turn = null)
    {
        var before = new Placement(this, _place, _isMirrored);
        _place = Matrix4x4.CreateFromQuaternion(turn ?? Quaternion.Identity) * Matrix4x4.CreateTranslation(position) * _place;
        return before;
    }

    /// <summary>Twice: as written, and mirrored to the other side. Yields 1 and −1.</summary>
    public IEnumerable<int> BothSides()
    {
        yield return 1;
        using var before = new Placement(this, _place, _isMirrored);
        (_place, _isMirrored) = (Matrix4x4.CreateScale(-1, 1, 1) * _place, !_isMirrored);
        yield return -1;
    }

    /// <summary>Several times, each a step further. Yields the number of the turn.</summary>
    public IEnumerable<int> Row(int count, Vector3 step)
    {
        var first = _place;
        using var before = new Placement(this, _place, _isMirrored);
        for (var i = 0; i < count; i++)
        {
            _place = Matrix4x4.CreateTranslation(step * i) * first;
            yield return i;
        }
    }

    /// <summary>Several times around the upright axis, which may be laid down with <see cref="At(Vector3, Quaternion?)"/>.</summary>
    public IEnumerable<int> Round(int count)
    {
        var first = _place;
        using var before = new Placement(this, _place, _isMirrored);
        for (var i = 0; i < count; i++)
        {
            _place = Matrix4x4.CreateRotationY(i * MathF.Tau / count) * first;
            yield return i;
        }
    }

    /// <summary>Segments of a round part at this level.</summary>
    public int Segments(int full, int least = 4) => Math.Max(least, (int)MathF.Round(full * Detail.SegmentShare));

    private float BevelOf(float bevel, float thinnest) => bevel >= Detail.SmallestBevel ? MathF.Min(bevel, thinnest * 0.45f) : 0;

    /// <summary>Whether a part is worth showing, by the size of its largest side.</summary>
    private bool Shows(Vector3 size) => Shows(MathF.Max(size.X, MathF.Max(size.Y, size.Z)), WidthOf(size));

    /// <summary>The middle one of the three measures: how wide the largest side is.</summary>
    private static float WidthOf(Vector3 size) => MathF.Max(MathF.Min(size.X, size.Y), MathF.Min(MathF.Max(size.X, size.Y), size.Z));

    private bool Shows(float length, float width) => MathF.Sqrt(length * width) >= Detail.SmallestPart;

    /// <param name="width">The smaller of the two sides that one sees.</param>
    private void BeginPart(Finish finish, float crease, float width = float.MaxValue)
    {
        _shape.BeginPart(finish, crease);
        _shape.Parts[^1].IsSlim = width < SlimWidth;
    }

    /// <summary>A flat face, its corners in the order that <see cref="Mesh"/> asks for.</summary>
    private void Face(params ReadOnlySpan<Vector3> corners)
    {
        if (_openings.Count == 0)
        {
            AddFace(corners);
            return;
        }
        IEnumerable<Vector3[]> pieces = [corners.ToArray()];
        foreach (var opening in _openings)
            pieces = pieces.SelectMany(opening.Cut);
        foreach (var piece in pieces)
            AddFace(piece);
    }

    private void AddFace(ReadOnlySpan<Vector3> corners)
    {
        Span<Vector3> placed = stackalloc Vector3[corners.Length];
        for (var i = 0; i < corners.Length; i++)
            placed[_isMirrored != _isInsideOut ? (corners.Length - i) % corners.Length : i] = Vector3.Transform(corners[i], _place);
        _shape.AddFace(placed);
    }

    /// <summary>A flat face of a part that bulges around a point: its front looks away from there.</summary>
    private void FaceAwayFrom(Vector3 inside, params ReadOnlySpan<Vector3> corners)
    {
        if (Vector3.Dot(Shape.AreaNormal(corners), corners[0] - inside) >= 0)
        {
            Face(corners);
            return;
        }
        Span<Vector3> turned = stackalloc Vector3[corners.Length];
        for (var i = 0; i < corners.Length; i++)
            turned[i] = corners[^(i + 1)];
        Face(turned);
    }

    /// <summary>Ends what <see cref="At(Vector3, Quaternion?)"/> began.</summary>
    public readonly struct Placement : IDisposable
    {
        private readonly ModelKit _kit;
        private readonly Matrix4x4 _before;
        private readonly bool _wasMirrored;

        internal Placement(ModelKit kit, Matrix4x4 before, bool wasMirrored) => (_kit, _before, _wasMirrored) = (kit, before, wasMirrored);

        public void Dispose() => (_kit._place, _kit._isMirrored) = (_before, _wasMirrored);
    }
}
