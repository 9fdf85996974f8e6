/*
 * Makes the see-through shapes of the edit mode: ghosts copied from furniture models, and flat
 * coloured tiles built as meshes. MakeGhost strips a copy of what would touch the world, and
 * Create puts a given mesh on a new node. Both use the one shared Material, and SetColor then
 * tints single renderers through their own values, so that one shape's colour does not spread to
 * the others. Tiles supplies the meshes, UnitQuad among them.
 */
namespace Quarnby;

/// <summary>The see-through aids of the edit mode. All share one material, and each has its own colour.</summary>
public static class FurnitureGhost
{
    public static readonly Color ValidColor = new(0.25f, 0.9f, 0.4f, 0.55f),
        InvalidColor = new(0.95f, 0.25f, 0.2f, 0.55f),
        SelectColor = new(0.95f, 0.8f, 0.2f, 0.45f),
        OverlayFreeColor = new(1, 1, 1, 0.1f),
        OverlayBlockedColor = new(0.95f, 0.25f, 0.2f, 0.3f);

    /// <summary>
    /// Must stand below the colours: static initialisers run in the order of the text, and
    /// CreateMaterial reads ValidColor.
    /// </summary>
    public static Material Material { get; } = CreateMaterial();
    public static Model UnitQuad { get; } = Tiles("FurnitureUnitQuad", [new(new(-0.5f, 0, -0.5f), new(0.5f, 0, 0.5f))]);

    /// <summary>A copy that nothing runs into, no ray meets, and that gives no light.</summary>
    public static Node? MakeGhost(Node? model, Node? parent)
    {
        // The copy is asleep until its parts have been changed, so its colliders and lamps are
        // already off when it wakes. A missing model gives null.
        if (model?.Copy(parent, isAsleep: true) is not { } ghost)
            return null;
        ghost.Name = model.Name + " (ghost)";
        foreach (var part in ghost.GetAllInChildren<Component>(evenInactive: true))
        {
            if (part is Collider or LampSource)
                part.IsEnabled = false;
            else if (part is FurnitureInstance instance)
                instance.Slot = -1;
            else if (part is ModelRenderer renderer)
                (renderer.Material, renderer.CastsShadow) = (Material, false);
        }
        ghost.IsActive = true;
        return ghost;
    }

    public static void SetColor(Node? thing, Color color)
    {
        // Inactive children are tinted as well, and a null thing is passed over.
        foreach (var renderer in thing?.GetAllInChildren<ModelRenderer>(evenInactive: true) ?? [])
            renderer.OwnValues.Set("_Color", color);
    }

    public static Node CreateQuad(string name, Node parent, Color color) => Create(name, parent, UnitQuad, color);

    internal static Node Create(string name, Node parent, Model model, Color color)
    {
        var node = new Node(name, parent);
        node.Add<ModelRenderer>(renderer => (renderer.Model, renderer.Material, renderer.CastsShadow) = (model, Material, false));
        SetColor(node, color);
        return node;
    }

    /// <summary>The tops of flat boxes, as one mesh.</summary>
    internal static Model Tiles(string name, IEnumerable<Bounds> tiles)
    {
        var (vertices, indices) = (new List<Vertex>(), new List<int>());
        foreach (var (min, max) in tiles)
        {
            var first = vertices.Count;
            // The corners run around the tile from min. The boxes must be flat: three corners take
            // their height from min and one from max, so a box with height would give a tilted
            // tile.
            foreach (var corner in (ReadOnlySpan<Vector3>)[min, min with { X = max.X }, max, min with { Z = max.Z }])
                vertices.Add(new(corner, Vector3.UnitY, Color.White));
            // Two triangles with the same winding share the diagonal from min to max. For the
            // second tile first is 4, which gives 4, 7, 6 and 4, 6, 5.
            indices.AddRange(first, first + 3, first + 2, first, first + 2, first + 1);
        }
        return Model.Of(new(name, [.. vertices], [.. indices]));
    }

    private static Material CreateMaterial()
    {
        var material = Material.Unlit.Copy("FurnitureGhost (runtime)");
        material.Values.Set("_OneColor", 1);
        material.Values.Set("_Color", ValidColor);
        return material;
    }
}
