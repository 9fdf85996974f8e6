namespace Quarnby.Engine;

/// <summary>
/// Says where the copies of a model stand that a batch draws, for the engine never sees those. The ground below them is darkened, and
/// buildings hide what is behind them. Places are in the world and don't follow the node.
/// </summary>
public sealed class ModelPlaces : Component, IDrawSource, IHidesSpace
{
    private const float HidesUpTo = 400;

    private readonly HashSet<int> _absent = [];

    public Model? Model { get; set; }
    public Matrix4x4[] Places { get; set; } = [];

    /// <summary>For buildings: a box inside the model's walls.</summary>
    public Bounds? Opaque { get; set; }

    public void SetPresent(int index, bool isPresent) => _ = isPresent ? _absent.Remove(index) : _absent.Add(index);

    protected internal override void Activated()
    {
        DrawSources.Add(this);
        if (Opaque is not null)
            HiddenSpace.Join(this);
    }

    protected internal override void Deactivated()
    {
        DrawSources.Remove(this);
        HiddenSpace.Leave(this);
    }

    void IHidesSpace.AddTo(HiddenSpace hidden, View view)
    {
        for (var i = 0; i < Places.Length && Opaque is { } box; i++)
            if (IsWithin(i, view, HidesUpTo))
                OpaqueBox.Add(hidden, view, box, Places[i]);
    }

    void IDrawSource.AddTo(DrawList list, View view)
    {
        for (var i = 0; i < Places.Length && !view.IsShadow && Model is { } model; i++)
        {
            if (!IsWithin(i, view, FootprintPass.Farthest))
                continue;
            var (centre, radius) = ModelRenderer.SphereAround(model, Places[i]);
            var distance = view.DistanceTo(Places[i].Translation);
            if (view.Sees(centre, radius) && view.Shows(Node.Layer, distance) && view.LevelOf(model, distance) is >= 0 and var level)
                list.Standing.Add((model.Levels[level], new(Places[i], null, 0)));
        }
    }

    private bool IsWithin(int index, View view, float metres) =>
        Vector3.DistanceSquared(Places[index].Translation, view.Eye) < metres * metres && !_absent.Contains(index);
}
