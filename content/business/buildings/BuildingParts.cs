/*
 * Gives the building models their shared finishes, baking and small shapes. Part ties a named
 * recipe to its solids and the "Buildings" layer, and the other shapes draw into the kit that a
 * recipe passes them, from the kit's present origin.
 */
namespace Quarnby.Content;

/// <summary>What the company's buildings share.</summary>
internal static class BuildingParts
{
    public static readonly Finish Navy = Finish.Of("#22303C").Flat,
        Leaves = Finish.Of("#6F8A42"),
        Water = Finish.Of("#5FA3B8", 0.9f).Flat;

    private static readonly Baking Large = new()
    {
        Reach = 2.5f,
        LongestEdge = 4,
        SwitchAt = [35, 90, 220],
    };

    /// <summary>
    /// Solids are given apart from the visible shape, so they must be kept in step with it by hand.
    /// </summary>
    public static Prop Part(string name, Action<ModelKit> build, params Bounds[] solids) =>
        new(ModelRecipe.Make(name, build, Large), solids) { Layer = "Buildings" };

    /// <summary>
    /// Returns a changed copy and leaves the given prop as it was. The lamp's Y serves as the
    /// light's height too.
    /// </summary>
    public static Prop LitAt(this Prop prop, Vector3 lamp) =>
        prop with
        {
            Light = LampLight.Street with { Position = lamp, Height = lamp.Y, Radius = 11, Halo = 0 },
        };

    /// <summary>Lots are level, and a deep footing would show in the building's picture.</summary>
    public static void Walls(ModelKit kit, Vector3 size, Finish wall)
    {
        // The plinth reaches from 0.3 below the ground to 0.4 above it, and 0.07 beyond the walls
        // on each side.
        kit.Block(new(0, -0.3f, 0), new(size.X + 0.14f, 0.7f, size.Z + 0.14f), Palette.Plinth, 0.04f);
        kit.Block(default, size, wall, 0.05f);
    }

    public static void Flag(ModelKit kit, Vector3 foot, float height, Finish cloth)
    {
        kit.Cylinder(foot, foot + new Vector3(0, height, 0), 0.07f, Palette.White, 6, 0);
        kit.Box(foot + new Vector3(0.95f, height - 0.7f, 0), new(1.8f, 1.1f, 0.03f), cloth with { Gloss = 0, Sway = 0.15f }, 0);
    }

    public static void Planter(ModelKit kit, Vector3 foot, int seed)
    {
        kit.Block(foot, new(1, 0.5f, 1), Palette.Plinth, 0.04f);
        kit.Crown(Leaves, seed, (foot + new Vector3(0, 1.05f, 0), new(0.6f, 0.75f, 0.6f)));
    }

    public static void Fountain(ModelKit kit, Vector3 foot)
    {
        using var _ = kit.At(foot);
        kit.Lathe(Palette.Concrete, 16, (1.7f, 0), (1.7f, 0.5f), (1.45f, 0.5f), (1.45f, 0.2f));
        // At 1.5 the water runs slightly into the basin's wall, whose inner radius is 1.45, so no
        // gap shows at the edge.
        kit.Lathe(Water, 16, (1.5f, 0.36f), (0, 0.36f));
        kit.Lathe(Palette.Concrete, 10, (0.3f, 0.2f), (0.16f, 1.1f), (0.75f, 1.35f), (0.12f, 1.36f), (0.08f, 1.9f), (0, 1.95f));
    }
}
