/*
 * Builds the four dwelling house props that Houses.Place picks from. House joins a builder to a
 * recipe, a solid box and a window light, and the builder then draws into a ModelKit whose Level
 * says how much detail to make. A builder starts with walls, roof, chimney and windows from
 * HouseParts and returns early when HouseParts.IsFar holds, so extras such as the porch, balcony
 * or garage have to come after that test. Lengths are in metres, y is up, the front looks along
 * +z, and y = 0 is the foot that Houses works out for the lot.
 */
namespace Quarnby.Content;

/// <summary>Dwelling houses of about 8.4 × 7.2 m.</summary>
internal static class HouseModels
{
    private const float Floor = 2.8f;
    /// <summary>
    /// Static fields start in the order they are written, and All hands Light to its recipes, so
    /// Light must stay above All. Three switch points make levels 0 to 3, and only level 3 counts
    /// as far in HouseParts.IsFar.
    /// </summary>
    private static readonly Baking Light = new() { LongestEdge = 3, SwitchAt = [15, 42, 100] };
    private static readonly Finish Green = Finish.Of("#5F7A62"),
        Blue = Finish.Of("#55768A"),
        Oak = Finish.Of("#8B6240");

    public static readonly Prop[] All =
    [
        House("cottage with a porch", 8.4f, 3, 7.2f, BuildCottage),
        House("house with a balcony", 7.4f, 2 * Floor, 7.4f, BuildTwoFloors),
        House("house with a hip roof", 8.6f, 3, 7.2f, BuildHipped),
        House("house with a wing", 8.4f, 3, 7, BuildWinged),
    ];

    /// <summary>
    /// The sizes must agree with what the builder draws, since nothing compares them. Height is
    /// that of the eaves, and 1.5 m more takes in part of the roof: 4.5 m for the cottage. Depth
    /// also places the light 1.5 m before the front wall, at z = 5.1 for a depth of 7.2.
    /// </summary>
    private static Prop House(string name, float width, float height, float depth, Action<ModelKit> build) =>
        new(ModelRecipe.Make(name, build, Light, vanishAt: 640), Prop.Upright(width, height + 1.5f, depth))
        {
            Layer = "Buildings",
            Light = LampLight.Window with { Position = new(0, 1.5f, (depth / 2) + 1.5f) },
        };

    private static void BuildCottage(ModelKit kit)
    {
        var wall = HouseParts.Wall("#EBDDC0");
        const float front = 3.6f,
            eaves = 3;
        HouseParts.Walls(kit, default, new(8.4f, eaves, 7.2f), wall);
        HouseParts.GabledRoof(kit, new(0, eaves, 0), 8.4f, 7.2f, 2.3f, HouseParts.Terracotta, wall);
        HouseParts.Chimney(kit, new(2.3f, 3.9f, -1.2f), 1.9f);
        HouseParts.Door(kit, new(1.6f, 0.1f, front), Green);
        // The cast cuts toward zero, so the windows get rooms 3 and 5. HouseParts.Room turns these
        // into glows of 0.4 and 0.85, and neighbouring windows are not lit alike.
        foreach (var x in (ReadOnlySpan<float>)[-2.6f, -0.5f])
            HouseParts.Window(kit, new(x, 1.65f, front), (int)x + 5, 1.1f, 1.3f, Green);
        HouseParts.Window(kit, new(3.2f, 1.65f, front), 4, 0.9f);
        Sides(kit, 4.2f, 1.65f, 3);
        if (HouseParts.IsFar(kit))
            return;
        // The porch has a roof of its own on two posts.
        kit.Block(new(1.7f, -HouseParts.Footing, front + 1), new(4.2f, HouseParts.Footing + 0.1f, 2), Palette.Wood, 0.03f);
        // The posts stand 0.2 m inside the ends of the porch floor, which spans x = -0.4 to 3.8.
        // They reach y = 2.4, just under the low edge of the porch roof.
        foreach (var x in (ReadOnlySpan<float>)[-0.2f, 3.6f])
        {
            kit.Block(new(x, 0.1f, front + 1.85f), new(0.14f, 2.3f, 0.14f), HouseParts.Frame, 0.02f);
            kit.Box(new(x, 0.95f, front + 1), new(0.06f, 0.07f, 1.7f), HouseParts.Frame, 0);
        }
        kit.Beam(new(1.7f, 2.42f, front + 2.2f), new(1.7f, 2.95f, front), 4.6f, 0.12f, HouseParts.Terracotta, 0.03f);
    }

    private static void BuildTwoFloors(ModelKit kit)
    {
        var wall = HouseParts.Wall("#D9B98C");
        const float front = 3.7f,
            eaves = 2 * Floor;
        HouseParts.Walls(kit, default, new(7.4f, eaves, 7.4f), wall);
        // GabledRoof runs its ridge along x. The quarter turn lays it along z, so a gable faces
        // the street and has room for the small window at y = 6.9, above the eaves at 5.6.
        using (kit.At(0, eaves, 0, yaw: 90))
            HouseParts.GabledRoof(kit, default, 7.4f, 7.4f, 2.5f, HouseParts.Brown, wall);
        HouseParts.Chimney(kit, new(-1.9f, eaves + 0.7f, -2), 2.3f);
        // This band between the floors is 0.1 m wider than the walls and so stands out 0.05 m on
        // all four sides. Levels 2 and 3 do without it.
        if (kit.Level < 2)
            kit.Box(new(0, Floor, 0), new(7.5f, 0.12f, 7.5f), HouseParts.Frame, 0.02f);
        HouseParts.Door(kit, new(-2.2f, 0.1f, front), Oak);
        foreach (var x in (ReadOnlySpan<float>)[0.2f, 2.2f])
            HouseParts.Window(kit, new(x, 1.6f, front), (int)x + 1, 1.3f, 1.3f);
        HouseParts.Window(kit, new(-2.2f, 4.35f, front), 6);
        HouseParts.Window(kit, new(0, 6.9f, front), 3, 0.8f, 0.8f);
        HouseParts.Window(kit, new(1.3f, 4.15f, front), 5, 1.7f, 2);
        Sides(kit, 3.7f, 1.6f, 2);
        Sides(kit, 3.7f, 4.35f, 5);
        if (HouseParts.IsFar(kit))
            return;
        // The balcony.
        kit.Box(new(1.3f, Floor + 0.1f, front + 0.65f), new(3.2f, 0.16f, 1.3f), Palette.Concrete, 0.03f);
        kit.Box(new(1.3f, Floor + 1.1f, front + 1.25f), new(3.2f, 0.07f, 0.07f), Oak, 0.01f);
        // Row repeats the body with a growing offset that starts at zero: nine bars from x = -0.24
        // to -0.24 + 8 × 0.385 = 2.84, within the slab's -0.3 to 2.9. A change of count needs a
        // new step.
        foreach (var i in kit.Row(9, new(0.385f, 0, 0)))
            kit.Box(new(-0.24f, Floor + 0.62f, front + 1.25f), new(0.07f, 0.94f, 0.04f), Oak, 0);
        foreach (var x in (ReadOnlySpan<float>)[-0.26f, 2.86f])
            kit.Box(new(x, Floor + 0.62f, front + 0.65f), new(0.05f, 0.9f, 1.2f), Oak, 0);
    }

    private static void BuildHipped(ModelKit kit)
    {
        var wall = HouseParts.Wall("#A9BDB8");
        const float front = 3.6f,
            eaves = 3;
        HouseParts.Walls(kit, default, new(8.6f, eaves, 7.2f), wall);
        // The base is 1.2 m wider and deeper than the walls, an overhang of 0.6 m all round. It
        // begins at y = 2.95, slightly below the wall tops, so no gap shows.
        kit.Tapered(new(0, eaves + 1.15f, 0), new(9.8f, 2.4f, 8.4f), new(0.3f, 0.03f), HouseParts.Slate, 0.04f);
        HouseParts.Chimney(kit, new(-1.7f, 4.2f, 0.9f), 1.8f);
        HouseParts.Window(kit, new(2.7f, 1.65f, front), 3, 2, 1.3f);
        Sides(kit, 4.3f, 1.65f, 1);
        if (HouseParts.IsFar(kit))
            return;
        kit.Box(new(0, eaves - 0.02f, 0), new(9.86f, 0.16f, 8.46f), HouseParts.Frame, 0.03f);
        // The garage.
        kit.Box(new(-2.5f, 1.22f, front + 0.02f), new(2.9f, 2.5f, 0.08f), HouseParts.Frame.Flat, 0.02f);
        // Five panels 0.44 m high at steps of 0.47 m leave narrow grooves, through which the white
        // frame behind shows.
        foreach (var i in kit.Row(5, new(0, 0.47f, 0)))
            kit.Box(new(-2.5f, 0.27f, front + 0.06f), new(2.6f, 0.44f, 0.06f), Blue.Flat, 0.02f);
        kit.Block(new(-2.5f, -HouseParts.Footing, front + 1.2f), new(3, HouseParts.Footing + 0.04f, 2.3f), Palette.Concrete, 0.03f);
        HouseParts.Door(kit, new(0.5f, 0.1f, front), Blue);
        kit.Block(new(2.7f, 0.72f, front + 0.2f), new(2, 0.22f, 0.3f), Oak, 0.02f);
        foreach (var i in kit.Row(5, new(0.4f, 0, 0)))
            kit.Ball(new(1.9f, 1, front + 0.2f), 0.15f, i % 2 == 0 ? Palette.Red with { Gloss = 0 } : Finish.Of("#7C9142"), 3);
    }

    private static void BuildWinged(ModelKit kit)
    {
        var wall = HouseParts.Wall("#E9C99A");
        const float eaves = 3;
        // The main body is moved back to z = -3.5 to 1.7 and the wing reaches 3.5, so together
        // they fill the depth of 7 given in All. Door and windows must use the front of their own
        // part: 1.7 or 3.5.
        HouseParts.Walls(kit, new(0, 0, -0.9f), new(8.4f, eaves, 5.2f), wall);
        HouseParts.GabledRoof(kit, new(0, eaves, -0.9f), 8.4f, 5.2f, 2, HouseParts.Terracotta, wall);
        HouseParts.Walls(kit, new(-2, 0, 1.6f), new(3.8f, eaves, 3.8f), wall);
        // Turned like this, the 5.2 m length runs along z and ends at 0.9 + 2.6 = 3.5, flush with
        // the wing's front wall. The rest runs back into the main roof.
        using (kit.At(-2, eaves, 0.9f, yaw: 90))
            HouseParts.GabledRoof(kit, default, 5.2f, 3.8f, 1.75f, HouseParts.Terracotta, wall);
        HouseParts.Chimney(kit, new(2.9f, 3.9f, -1.9f), 1.8f);
        HouseParts.Window(kit, new(-2, 1.65f, 3.5f), 0, 1.9f, 1.4f, Oak);
        HouseParts.Window(kit, new(-2, 3.85f, 3.5f), 2, 0.6f, 0.6f);
        HouseParts.Door(kit, new(1.2f, 0.1f, 1.7f), Oak);
        HouseParts.Window(kit, new(3, 1.65f, 1.7f), 3);
        // Sides measures from the middle of a body, so the frame moves back with the main body.
        using (kit.At(0, 0, -0.9f))
            Sides(kit, 4.2f, 1.65f, 3);
        if (HouseParts.IsFar(kit))
            return;
        kit.Beam(new(1.4f, 2.35f, 3.1f), new(1.4f, 2.75f, 1.7f), 2.4f, 0.1f, HouseParts.Terracotta, 0.03f);
        kit.Block(new(2.45f, 0, 2.95f), new(0.12f, 2.35f, 0.12f), HouseParts.Frame, 0.02f);
    }

    /// <summary>Windows on the two side walls and behind.</summary>
    private static void Sides(ModelKit kit, float wall, float height, int room)
    {
        // Room numbers come from side and position: a room of 3 gives 3 and 5 on one wall, 1 and 3
        // on the other. With 1 the lowest is -1, whose remainder -7 % 5 = -2 falls to the dark
        // case of HouseParts.Room.
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
        {
            // The turn makes local +z point out of the wall, as HouseParts.Window expects, and
            // local x run along it. Disposing the frame puts the old one back before the next
            // side.
            using (kit.At(wall * side, height, 0, yaw: 90 * side))
                foreach (var x in (ReadOnlySpan<float>)[-1.3f, 1.3f])
                    HouseParts.Window(kit, new(x, 0, 0), room + side + (int)x, 1, 1.2f);
        }
    }
}
