namespace Quarnby.Engine;

/// <summary>Shows a cluster of models where their corners are. It throws no shadow.</summary>
public sealed class ClusterRenderer : Component, IDrawSource
{
    public ModelCluster? Cluster { get; set; }
    public Material Material { get; set; } = Material.Standard;

    protected internal override void Activated() => DrawSources.Add(this);

    protected internal override void Deactivated() => DrawSources.Remove(this);

    void IDrawSource.AddTo(DrawList list, View view)
    {
        if (!view.IsShadow)
            Cluster?.AddTo(list, view, Material);
    }
}
