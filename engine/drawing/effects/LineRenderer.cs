namespace Quarnby.Engine;

/// <summary>A line through points of the world that always faces the camera: routes, ropes, cables, hoses.</summary>
public class LineRenderer : Component, IDrawSource
{
    private static readonly Mesh Bar = new("line", [Corner(-1, 0), Corner(-1, 1), Corner(1, 1), Corner(1, 0)], [0, 2, 1, 0, 3, 2]);

    [Authored]
    private Vector3[] _points = [];

    [field: Authored]
    internal int Count { get; private set; }
    public float Width { get; set; } = 0.05f;
    public Color Color { get; set; } = Color.White;
    public Material Material { get; set; } = Material.Unlit;

    public void Set(params ReadOnlySpan<Vector3> points)
    {
        if (points.Length > _points.Length)
            _points = new Vector3[Math.Max(points.Length, _points.Length * 2)];
        points.CopyTo(_points);
        Count = points.Length;
    }

    protected internal override void Activated() => DrawSources.Add(this);

    protected internal override void Deactivated() => DrawSources.Remove(this);

    void IDrawSource.AddTo(DrawList list, View view)
    {
        if (view.IsShadow)
            return;
        for (var i = 1; i < Count; i++)
        {
            var (from, to) = (_points[i - 1], _points[i]);
            var (middle, along) = ((from + to) / 2, to - from);
            var length = along.Length();
            if (length < 1e-5f || !view.Sees(middle, (length + Width) / 2))
                continue;
            var toEye = view.Eye - middle;
            var side = Vector3.Cross(along, toEye);
            side = side.LengthSquared() < 1e-10f ? view.Right : Vector3.Normalize(side);
            side *= Width / 2;
            // A little longer, so that no gap shows at a bend.
            along *= 1 + (Width / length * 0.5f);
            from = middle - (along / 2);
            var facing = Vector3.Normalize(toEye);
            list.Add(
                Bar,
                Material,
                new Instance(
                    new(
                        side.X,
                        side.Y,
                        side.Z,
                        0,
                        along.X,
                        along.Y,
                        along.Z,
                        0,
                        facing.X,
                        facing.Y,
                        facing.Z,
                        0,
                        from.X,
                        from.Y,
                        from.Z,
                        1
                    ),
                    Color,
                    1
                ),
                toEye.Length()
            );
        }
    }

    private static Vertex Corner(float x, float y) => new(new(x, y, 0), Vector3.UnitZ, Color.White, new Surface(Paint: 1));
}
