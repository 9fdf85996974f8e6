/*
 * Builds the appliances the furniture shop sells, from fan to aquarium. All pairs each item id
 * with a build method, and FurnitureShop looks a model up there by the id from furniture.json. The
 * build methods draw into a ModelKit with shared helpers and finishes from FurnitureParts; a using
 * on kit.At shifts the origin until its scope ends. Blades and Fish are built apart from their
 * housings, around their own origin, so that they can move.
 */
using static Quarnby.Content.FurnitureParts;

namespace Quarnby.Content;

internal static class ApplianceModels
{
    private static readonly Finish Case = Palette.Plastic,
        Night = Finish.Of("#1D2C4A", 0.5f);

    /// <summary>
    /// An id must match its row in furniture.json and occur once across the model lists, or the
    /// lookup throws. The first vector of WithMoving is where the moving part's origin sits, the
    /// second its axis.
    /// </summary>
    public static readonly FurnitureModel[] All =
    [
        new FurnitureModel("fan", Fan).WithMoving(Blades, new(0, 1.05f, 0.06f), Vector3.UnitZ, swing: 0, period: 0.7f),
        new("radio", Radio),
        new("old_tv", OldTelevision),
        new("wide_tv", WideTelevision),
        new("record_player", RecordPlayer),
        new("computer_desk", ComputerDesk),
        new("arcade", Arcade),
        new FurnitureModel("aquarium", Aquarium).WithMoving(Fish, new(0, 1.04f, 0.02f), Vector3.UnitY, swing: 0, period: 9),
    ];

    private static void Fan(ModelKit kit)
    {
        kit.Turned(Mint, default, (0.17f, 0), (0.16f, 0.03f), (0.03f, 0.07f), (0.025f, 0.5f), (0, 0.5f));
        kit.Drum(Chrome, new(0, 0.5f, 0), 0.014f, 0.52f);
        kit.Ball(new(0, 1.05f, -0.03f), new Vector3(0.065f, 0.065f, 0.1f), Mint);
        // The same point as the pivot of Blades in All; change both together, or the blades leave
        // their cage. The pitch turns the ring and wires to face forward.
        using var _ = kit.At(0, 1.05f, 0.06f, pitch: 90);
        // The first point is repeated at the end to close the profile, which makes a solid ring
        // instead of an open band.
        kit.Lathe(Chrome.Flat, 18, (0.21f, -0.02f), (0.222f, 0), (0.21f, 0.02f), (0.21f, -0.02f));
        foreach (var wire in kit.Round(10))
            kit.Rod(Chrome.Flat, 0.003f, new(0, 0.06f, 0.01f), new(0, 0.05f, 0.15f), new(0, 0, 0.215f));
    }

    private static void Blades(ModelKit kit)
    {
        kit.Knob(Brass, default, 0.035f);
        // Round works about the upright axis, so the blades are laid out in a tilted frame to end
        // up around Z, the axis they turn on.
        using var _ = kit.At(0, 0, 0, pitch: 90);
        foreach (var blade in kit.Round(3))
            kit.Ball(new(0, 0, 0.11f), new Vector3(0.065f, 0.008f, 0.09f), Teal.Flat, 5);
    }

    private static void Radio(ModelKit kit)
    {
        kit.Table(Oak, 0.45f, 0.62f, 0.38f);
        // The cloth is 0.004 deeper than the table top, so its edges show at front and back. The
        // radio then starts at 0.624, on top of the cloth.
        kit.Slab(Linen, new(0, 0.62f, 0), new(0.3f, 0.004f, 0.384f));
        using var _ = kit.At(0, 0.624f, 0);
        kit.Block(default, new(0.4f, 0.28f, 0.2f), Walnut, 0.04f);
        kit.Slab(Cream, new(0, 0.12f, 0.1f), new(0.31f, 0.12f, 0.008f));
        kit.Slab(Mustard.Glowing(), new(0, 0.05f, 0.1f), new(0.18f, 0.05f, 0.008f));
        foreach (var side in kit.BothSides())
            kit.Disc(Enamel, new(0.13f, 0.075f, 0.1f), 0.022f, 0.02f);
        kit.Rod(Chrome, 0.004f, new(0.13f, 0.27f, -0.05f), new(-0.05f, 0.6f, -0.08f));
    }

    private static void OldTelevision(ModelKit kit)
    {
        kit.Legs(Ebony, 0.62f, 0.28f, 0.42f);
        // The set starts 0.01 below the top of the legs, so that no gap shows between them.
        using var _ = kit.At(0, 0.41f, 0);
        MotelFurniture.BuildTelevisionSet(kit);
        kit.Drum(Linen, new(0.2f, 0.56f, 0.04f), 0.13f, 0.004f);
    }

    private static void WideTelevision(ModelKit kit)
    {
        kit.Legs(Iron, 1.68f, 0.28f, 0.14f);
        kit.Slab(Oak, new(0, 0.13f, 0), new(1.84f, 0.32f, 0.4f));
        kit.Fronts(Enamel, new(0, 0.17f, 0.2f), new(1.78f, 0.27f), 3, 1);
        kit.Slab(Case, new(0, 0.45f, -0.04f), new(0.4f, 0.1f, 0.1f));
        kit.Slab(Case, new(0, 0.54f, -0.04f), new(1.5f, 0.86f, 0.04f));
        kit.Slab(Case, new(0, 0.45f, 0.11f), new(0.8f, 0.05f, 0.07f));
        // The middle of the panel, which runs from 0.54 to 1.40. The panel's front is at z =
        // -0.02, so the picture lies 0.003 before it, with an edge of 0.03 left all round.
        using (kit.At(0, 0.97f, -0.017f))
            MotelFurniture.Landscape(kit, 1.44f, 0.8f, "#7FC4E0", glow: 0.35f);
    }

    private static void RecordPlayer(ModelKit kit)
    {
        kit.Table(Walnut, 0.46f, 0.66f, 0.42f);
        kit.Slab(Walnut, new(0, 0.16f, 0), new(0.38f, 0.02f, 0.34f));
        // Row starts at the given place and steps on from there: nine sleeves from x = -0.13 to
        // 0.126, about centred on the shelf.
        foreach (var i in kit.Row(9, new(0.032f, 0, 0)))
            kit.Slab(Colour(i * 2), new(-0.13f, 0.18f, 0.02f), new(0.02f, 0.3f, 0.3f));
        kit.Slab(Chrome, new(0, 0.66f, 0), new(0.42f, 0.06f, 0.36f));
        kit.Drum(Ebony, new(-0.03f, 0.72f, 0), 0.15f, 0.012f);
        // Slightly taller than the record from the same base, so the label shows on top of it.
        kit.Drum(Red, new(-0.03f, 0.72f, 0), 0.05f, 0.016f);
        kit.Rod(Brass, 0.007f, new(0.17f, 0.72f, -0.13f), new(0.17f, 0.76f, -0.12f), new(0.07f, 0.745f, 0.08f));
        foreach (var _ in kit.BothSides())
        {
            kit.Slab(Oak, new(0.36f, 0, 0), new(0.22f, 0.86f, 0.3f));
            kit.Slab(Case, new(0.36f, 0.04f, 0.15f), new(0.18f, 0.78f, 0.008f));
            // Discs at heights 0.24, 0.47 and 0.70; the top one is the small brass one.
            foreach (var i in kit.Row(3, new(0, 0.23f, 0)))
                kit.Disc(i == 2 ? Brass : Cream, new(0.36f, 0.24f, 0.15f), i == 2 ? 0.035f : 0.07f);
        }
    }

    private static void ComputerDesk(ModelKit kit)
    {
        // The chair has its own block so that its shift ends before the desk is placed. Its back
        // is on the +Z side, so it faces the desk.
        using (kit.At(0, 0, 0.21f))
        {
            kit.Turned(Case, default, (0.22f, 0), (0.03f, 0.08f), (0.03f, 0.44f));
            kit.Cushion(Red, new(0, 0.42f, 0), new(0.44f, 0.09f, 0.42f));
            kit.Cushion(Red, new(0, 0.52f, 0.2f), new(0.4f, 0.42f, 0.08f));
        }
        using var _ = kit.At(0, 0, -0.18f);
        kit.Table(Enamel, 1.38f, 0.75f, 0.56f);
        kit.Slab(Case, new(0.46f, 0, 0), new(0.2f, 0.46f, 0.42f));
        kit.Slab(Water.Glowing(), new(0.46f, 0.08f, 0.21f), new(0.02f, 0.3f, 0.006f));
        kit.Slab(Case, new(0, 0.75f, 0.14f), new(0.42f, 0.018f, 0.14f));
        kit.Cup(Mustard, new(-0.5f, 0.75f, 0.14f));
        // A plain loop over the signs instead of BothSides, because the two charts differ in
        // colour and direction and are not mirror images.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            using var screen = kit.At(side * 0.3f, 0.75f, -0.13f, yaw: side * -12);
            kit.Drum(Case, new(0, 0, -0.02f), 0.08f, 0.16f, 0.01f);
            kit.Slab(Case, new(0, 0.12f, 0), new(0.58f, 0.36f, 0.025f));
            kit.Slab(Night, new(0, 0.14f, 0.012f), new(0.54f, 0.32f, 0.006f));
            // Eight points with every second one raised by 0.06 for a zigzag. On the right the
            // line climbs from 0.183 to 0.397; on the left the sign turns the slope round and it
            // falls from 0.337 to 0.243. Both stay within the dark screen, which spans 0.14 to
            // 0.46.
            var prices =
                from i in Enumerable.Range(0, 8)
                select new Vector3((i * 0.068f) - 0.24f, 0.26f + ((i - 3.5f) * side * 0.022f) + (i % 2 * 0.06f), 0.016f);
            kit.Rod((side < 0 ? Lime : Mustard).Glowing(), 0.007f, [.. prices]);
        }
    }

    private static void Arcade(ModelKit kit)
    {
        // The cabinet's outline from the side, as depth and height, going round from the lower
        // back corner. The side panels use it as it is and the body uses a smaller copy.
        Vector2[] side =
        [
            new(-0.38f, 0),
            new(0.28f, 0),
            new(0.28f, 0.78f),
            new(0.42f, 0.9f),
            new(0.42f, 0.98f),
            new(0.14f, 1.1f),
            new(0.06f, 1.52f),
            new(0.28f, 1.58f),
            new(0.28f, 1.82f),
            new(-0.38f, 1.82f),
        ];
        // Drawing the outline in by 0.04 at the front, 0.01 at the back and 1.5% in height lets
        // the side panels stand out around the body.
        kit.Plate(
            Case,
            Facing.Side,
            0.66f,
            0,
            [.. side.Select(static p => new Vector2(p.X > 0 ? p.X - 0.04f : p.X + 0.01f, p.Y * 0.985f))]
        );
        foreach (var _ in kit.BothSides())
            using (kit.At(0.345f, 0, 0))
            {
                kit.Plate(Palette.Red, Facing.Side, 0.035f, 0, side);
                kit.Slab(Mustard, new(0.018f, 0.45f, -0.05f), new(0.004f, 0.1f, 0.65f));
                kit.Slab(Brass, new(-0.27f, 0.45f, 0.24f), new(0.07f, 0.12f, 0.012f));
            }
        kit.Slab(Mustard.Glowing(), new(0, 1.58f, 0.245f), new(0.64f, 0.2f, 0.012f));
        using (kit.At(0, 1.68f, 0.254f))
            kit.Lettering("OIL!", 0.13f, Wine.Flat);
        kit.Rod(Chrome, 0.008f, new(-0.17f, 0.98f, 0.28f), new(-0.17f, 1.1f, 0.3f));
        kit.Knob(Red, new(-0.17f, 1.1f, 0.3f), 0.03f);
        // The buttons lie on the sloping panel, which is about 1.003 high at z = 0.29; moving them
        // in depth means changing the height too.
        foreach (var i in kit.Row(3, new(0.08f, 0, 0)))
            kit.Knob(Colour(i + 1), new(0.04f, 1.005f, 0.29f), 0.026f);
        // The body leans back about 11 degrees between heights 1.08 and 1.50. The screen takes the
        // same tilt and sits just in front of the middle of that slope.
        using (kit.At(0, 1.29f, 0.066f, pitch: -11))
            MotelFurniture.Landscape(kit, 0.56f, 0.36f, "#7A4FC0", glow: 0.4f);
    }

    private static void Aquarium(ModelKit kit)
    {
        var water = Finish.Of("#3FA9CF", 0.6f).Glowing(0.3f);
        kit.Slab(Ebony, default, new(1.38f, 0.7f, 0.42f));
        kit.Fronts(Walnut, new(0, 0.06f, 0.21f), new(1.32f, 0.62f), 3, 1);
        kit.Slab(Cream.Glowing(0.15f), new(0, 0.7f, 0), new(1.34f, 0.06f, 0.39f));
        // Water is drawn as a back pane here and two side panes below. The front is left open, so
        // the fish are seen directly.
        kit.Slab(water, new(0, 0.7f, -0.195f), new(1.34f, 0.64f, 0.015f));
        kit.Slab(Ebony, new(0, 1.33f, -0.13f), new(1.38f, 0.05f, 0.16f));
        kit.Slab(Ebony, new(0, 1.33f, 0.2f), new(1.38f, 0.025f, 0.02f));
        foreach (var side in kit.BothSides())
        {
            kit.Slab(water, new(0.675f, 0.7f, 0), new(0.012f, 0.64f, 0.4f));
            kit.Slab(Ebony, new(0.68f, 0.7f, 0.2f), new(0.02f, 0.64f, 0.02f));
            // The side shifts the rock as well as choosing its finish, so the two ends of the tank
            // are not exact mirror images.
            kit.Rock(new(0.3f + (side * 0.06f), 0.76f, 0.02f), new(0.2f, 0.15f, 0.15f), side > 0 ? Stone : Rose, side + 2);
            using var weed = kit.At(0.52f, 0.75f, -0.05f);
            // Leaf sizes run 0.3, 0.4, 0.5, 0.3, 0.4, so the clump looks uneven.
            foreach (var i in kit.Round(5))
                kit.Leaf(Lime.Glowing(0.15f), 0.3f + (i % 3 * 0.1f), 0.06f, 12);
        }
    }

    private static void Fish(ModelKit kit)
    {
        foreach (var i in kit.Round(5))
        {
            // Multiplying by 2 modulo 5 gives the levels 0, 2, 4, 1, 3, so neighbours in the ring
            // swim at different heights, from -0.13 to 0.17 around the pivot. Each fish is 0.13
            // out from the axis and points along its circle.
            using var _ = kit.At(0, (i * 2 % 5 * 0.075f) - 0.13f, 0.13f);
            var scales = (i % 2 == 0 ? Palette.Orange : Palette.Yellow).Glowing(0.25f);
            kit.Ball(default, new Vector3(0.06f, 0.036f, 0.018f), scales, 4);
            // The tail starts at -0.045, inside the body, so the two stay joined.
            kit.Plate(scales, Facing.Front, 0.006f, 0, new(-0.045f, 0), new(-0.1f, 0.035f), new(-0.1f, -0.035f));
        }
    }
}
