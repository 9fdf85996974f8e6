namespace Quarnby.Content;

/// <summary>The land as it is seen: ground, roads and sea. Made beside the running game, and only when something draws.</summary>
internal static class Scenery
{
    private sealed record Surfaces(GroundPaint Paint, Model[] Ground, Model[] Roads, Model[] Plots, Model[] Sea);

    private static readonly Lazy<Surfaces> Made = new(static () =>
    {
        var paint = new GroundPaint();
        return new(paint, GroundMesh.Make(paint), RoadMesh.Make(RoadLayout.Plan, paint), PlotMesh.Make(paint), SeaMesh.Make(Land.Heights));
    });

    public static void Prepare()
    {
        if (GraphicsSettings.CanDraw) _ = Made.Value;
    }

    public static void AddTo(Scene scene)
    {
        if (!GraphicsSettings.CanDraw) return;
        Show(scene.Add("Ground"), Made.Value.Ground, Material.Ground);
        Show(scene.Add("Roads"), Made.Value.Roads, Material.Ground);
        Show(scene.Add("Plots"), Made.Value.Plots, Material.Ground);
        Show(scene.Add("Sea"), Made.Value.Sea, Material.Water);
        scene.Add("Grass").Add<GrassField>(static g => g.Paint = Made.Value.Paint);
    }

    private static void Show(Node parent, Model[] models, Material material)
    {
        foreach (var model in models)
            new Node(model.Name, parent).Add<ModelRenderer>(r => (r.Model, r.Material, r.CastsShadow) = (model, material, false));
    }
}
