namespace Quarnby;

/// <summary>The colours that a vehicle can be painted in, and how they get onto its body. The first one is the factory's own paint.</summary>
public static class VehiclePaint
{
    public const int FactoryIndex = 0;

    private static readonly Color[] Palette =
    [
        new(0.8f, 0.8f, 0.8f),
        new(0.93f, 0.93f, 0.95f),
        new(0.07f, 0.07f, 0.08f),
        new(0.62f, 0.64f, 0.68f),
        new(0.78f, 0.1f, 0.1f),
        new(0.92f, 0.44f, 0.06f),
        new(0.95f, 0.78f, 0.05f),
        new(0.13f, 0.55f, 0.22f),
        new(0.05f, 0.62f, 0.58f),
        new(0.1f, 0.32f, 0.75f),
        new(0.09f, 0.12f, 0.34f),
        new(0.45f, 0.19f, 0.7f),
        new(0.93f, 0.4f, 0.62f),
    ];

    private static readonly List<ModelRenderer> Renderers = new(16);

    public static int Count => Palette.Length;

    public static bool IsValidIndex(int index) => (uint)index < Palette.Length;

    public static Color SwatchColor(int index) => Palette[IsValidIndex(index) ? index : FactoryIndex];

    /// <param name="blend">0 leaves the body's own colours.</param>
    public static void GetShaderPaint(int index, out Color color, out float blend) =>
        (color, blend) = index != FactoryIndex && IsValidIndex(index) ? (Palette[index], 1) : (Color.White, 0);

    public static bool IsBodyRenderer(ModelRenderer? renderer) => renderer is { Material.Kind: MaterialKind.Body };

    /// <summary>Paints all that takes paint below the node, and leaves the other values of its shaders alone.</summary>
    public static void ApplyToRenderers(Node? root, int paintIndex)
    {
        if (root is null or { IsDestroyed: true })
            return;
        GetShaderPaint(paintIndex, out var color, out var blend);
        Renderers.Clear();
        root.GetInChildren(Renderers, evenInactive: true);
        foreach (var renderer in Renderers)
        {
            if (!IsBodyRenderer(renderer))
                continue;
            renderer.OwnValues.Set("_VehiclePaintColor", color);
            renderer.OwnValues.Set("_VehiclePaintBlend", blend);
        }
        Renderers.Clear();
    }
}
