namespace Quarnby.Engine;

/// <summary>
/// Neighbouring pieces of something that never moves, such as the land, with corners in the world. From afar they are drawn as
/// one mesh, for hundreds of small ones cost more than their triangles.
/// </summary>
public sealed class ModelCluster
{
    /// <summary>Metres to the whole where it takes over from its pieces, and where its next levels begin.</summary>
    private const float JoinAt = 190;
    private static readonly float[] SwitchAt = [400, 800];

    private readonly (Model Model, Vector3 Centre, float Radius)[] _pieces;
    private readonly Mesh[] _levels;

    public string Name { get; }
    internal Vector3 Centre { get; }
    internal float Radius { get; }

    public ModelCluster(string name, IReadOnlyCollection<Model> pieces)
    {
        Name = name;
        _pieces =
        [
            .. pieces.OrderByDescending(static p => p.CoversGround).Select(static p => (p, p.Bounds.Centre, p.Bounds.Size.Length() / 2)),
        ];
        _levels = [Join(JoinAt), Join(SwitchAt[0]), Join(SwitchAt[1])];
        var bounds = pieces.Aggregate(Bounds.None, static (all, piece) => all.With(piece.Bounds));
        (Centre, Radius) = (bounds.Centre, bounds.Size.Length() / 2);
    }

    internal void AddTo(DrawList list, View view, Material material)
    {
        if (!view.Sees(Centre, Radius))
            return;
        var distance = view.DistanceTo(Centre);
        if (distance - Radius > JoinAt)
        {
            var level =
                distance - Radius < SwitchAt[0] ? 0
                : distance - Radius < SwitchAt[1] ? 1
                : 2;
            list.Add(_levels[level], material, new Instance(Matrix4x4.Identity, null, 0), distance);
            return;
        }
        foreach (var (model, centre, radius) in _pieces)
        {
            if (!view.Sees(centre, radius))
                continue;
            var away = view.DistanceTo(centre);
            var level = view.LevelOf(model, Math.Max(0, away - (radius / 2)));
            if (level >= 0)
                list.Add(model.Levels[level], material, new Instance(Matrix4x4.Identity, null, 0), model.CoversGround ? 0 : away);
        }
    }

    private Mesh Join(float distance)
    {
        var (vertices, indices) = (new List<Vertex>(), new List<int>());
        foreach (var (model, _, _) in _pieces)
        {
            var level = Math.Min(model.SwitchAt.Count(at => at <= distance), model.Levels.Length - 1);
            var first = vertices.Count;
            vertices.AddRange(model.Levels[level].Vertices);
            foreach (var index in model.Levels[level].Indices)
                indices.Add(first + index);
        }
        return new(Name, [.. vertices], [.. indices]);
    }
}
