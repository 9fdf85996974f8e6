namespace Quarnby.Content;

/// <summary>The land as it is seen: ground, roads, sea and what grows. Made beside the running game, and only when something draws.</summary>
internal static class Scenery
{
    private const float ClusterSize = 256;

    private sealed record Surfaces(Material Grass, ModelCluster[] Ground, ModelCluster[] Sea);

    private static readonly Lazy<Surfaces> Made = new(static () =>
    {
        var paint = new GroundPaint();
        return new(
            paint.MakeGrass(),
            Join(
                "land",
                [.. GroundMesh.Make(paint), .. RoadMesh.Make(RoadLayout.Plan, paint), .. PlotMesh.Make(paint), .. Forecourts.Make(paint)]
            ),
            Join("sea", SeaMesh.Make(Land.Heights))
        );
    });

    public static void Prepare()
    {
        if (!GraphicsSettings.CanDraw)
            return;
        _ = Made.Value;
        WildGrowth.Prepare();
    }

    public static void AddTo(Scene scene, Node land)
    {
        if (!GraphicsSettings.CanDraw)
            return;
        Show(scene.Add("Ground"), Made.Value.Ground, Material.Ground);
        Show(scene.Add("Sea"), Made.Value.Sea, Material.Water);
        Sunflowers.AddTo(scene);
        RapeFields.AddTo(scene);
        WildGrowth.AddTo(land, [.. WorldProps.Field.Wild], Made.Value.Grass);
    }

    private static ModelCluster[] Join(string name, Model[] pieces) =>
        [
            .. pieces
                .GroupBy(static p => (MathF.Floor(p.Bounds.Centre.X / ClusterSize), MathF.Floor(p.Bounds.Centre.Z / ClusterSize)))
                .AsParallel()
                .AsOrdered()
                .Select(cell => new ModelCluster($"{name} {cell.Key}", [.. cell])),
        ];

    private static void Show(Node parent, ModelCluster[] clusters, Material material)
    {
        foreach (var cluster in clusters)
            new Node(cluster.Name, parent).Add<ClusterRenderer>(r => (r.Cluster, r.Material) = (cluster, material));
    }
}
