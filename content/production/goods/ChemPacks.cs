/*
 * Draws the goods of two production lines as small models, one method to a resource. PackOf names
 * the resource and restates the drawing's width, height and depth, so these change with the shape:
 * the casing's 0.31 is its hub from -0.155 to 0.155. The methods share no state, and each draws
 * into the kit it is given, upwards from the ground around the origin.
 */
using static Quarnby.Content.PackParts;

namespace Quarnby.Content;

/// <summary>What the chemical and the asphalt line make.</summary>
internal static class ChemPacks
{
    [PackOf(ResourceType.Plastic, 0.49f, 0.48f, 0.49f)]
    public static void Plastic(ModelKit kit)
    {
        var granules = Finish.Of("#4FA6DE", 0.5f);
        Sack(kit, Palette.White with { Gloss = 0.2f }, granules, isOpen: true);
        kit.Ball(new(0, 0.385f, 0), new Vector3(0.19f, 0.07f, 0.19f), granules.Darker(0.85f));
        // The remainder sorts 18 grains into three rings of six, with radii 0.05, 0.105 and 0.16.
        // The outer rings sit lower, at 0.435 and 0.415 against 0.455, to follow the mound
        // beneath.
        foreach (var i in kit.Round(18))
            kit.Ball(new(0, 0.455f - (i % 3 * 0.02f), 0.05f + (i % 3 * 0.055f)), 0.026f, granules, 4);
    }

    [PackOf(ResourceType.Fertilizer, 0.49f, 0.5f, 0.49f)]
    public static void Fertilizer(ModelKit kit)
    {
        Sack(kit, Finish.Of("#5E9A42"), Paper);
        // The mirrored copy leans the other way, which makes a pair of leaves.
        foreach (var _ in kit.BothSides())
            using (kit.At(0.035f, 0.19f, 0.238f, roll: -40))
                kit.Ball(default, new Vector3(0.028f, 0.058f, 0.012f), Finish.Of("#2F7A34"));
    }

    [PackOf(ResourceType.Grease, 0.64f, 0.46f, 0.31f)]
    public static void Grease(ModelKit kit)
    {
        // The third can stands at 0.23, the height of a can with its lid.
        foreach (var foot in (Vector3[])[new(-0.16f, 0, 0), new(0.16f, 0, 0), new(0, 0.23f, 0)])
        {
            using var at = kit.At(foot);
            kit.Cylinder(default, new(0, 0.2f, 0), 0.15f, Palette.Yellow, 14, 0.008f);
            kit.Cylinder(new(0, 0.07f, 0), new(0, 0.14f, 0), 0.152f, Palette.DarkSteel.Flat, 14, 0);
            kit.Cylinder(new(0, 0.2f, 0), new(0, 0.23f, 0), 0.158f, Palette.Chrome, 14, 0.006f);
        }
    }

    [PackOf(ResourceType.Candles, 0.64f, 0.48f, 0.47f)]
    public static void Candles(ModelKit kit)
    {
        Tray(kit, 0.16f, Finish.Of("#B98D5B"));
        foreach (var row in kit.Row(2, new(0, 0, 0.2f)))
        foreach (var i in kit.Row(4, new(0.14f, 0, 0)))
        {
            // Row moves x and z, so only the height depends on the counters. The back row reaches
            // 0.43 and 0.4, the front one 0.35 and 0.32, and so hides less of it.
            var top = new Vector3(-0.21f, 0.43f - (row * 0.08f) - (i % 2 * 0.03f), -0.1f);
            kit.Cylinder(top with { Y = 0.1f }, top, 0.05f, (i + row) % 3 == 0 ? Palette.Red : Palette.Cream, 10, 0.01f);
            kit.Cylinder(top, top + new Vector3(0, 0.05f, 0), 0.008f, Palette.Rubber, 4, 0);
        }
    }

    [PackOf(ResourceType.Casing, 0.6f, 0.43f, 0.31f)]
    public static void Casing(ModelKit kit)
    {
        kit.Plate(
            Palette.Orange,
            Facing.Front,
            0.3f,
            0.035f,
            new(-0.3f, 0),
            new(-0.3f, 0.17f),
            new(-0.14f, 0.3f),
            new(0.2f, 0.3f),
            new(0.3f, 0.2f),
            new(0.3f, 0)
        );
        kit.Tube(Palette.Plastic, 0.022f, 6, new(-0.25f, 0.18f, 0), new(-0.2f, 0.41f, 0), new(0.08f, 0.41f, 0), new(0.14f, 0.28f, 0));
        kit.Cylinder(new(0.12f, 0.14f, -0.155f), new(0.12f, 0.14f, 0.155f), 0.09f, Palette.Plastic, 12, 0);
        // At 0.306 deep against the plate's 0.3, the slots stand 0.003 proud at front and back.
        foreach (var _ in kit.Row(4, new(0.05f, 0, 0)))
            kit.Box(new(-0.21f, 0.11f, 0), new(0.02f, 0.11f, 0.306f), Palette.Plastic.Flat, 0);
    }

    [PackOf(ResourceType.Hose, 0.58f, 0.34f, 0.48f)]
    public static void Hose(ModelKit kit)
    {
        var rubber = Finish.Of("#2E7D5B", 0.35f);
        // Coils 0.072 thick lie 0.066 apart, so no gap shows. Every second one is tighter and
        // darker to set it off from its neighbours.
        for (var i = 0; i < 4; i++)
            Ring(kit, 0.036f + (i * 0.066f), 0.205f - (i % 2 * 0.012f), 0.036f, rubber.Darker(1 - (i % 2 * 0.15f)));
        kit.Tube(rubber, 0.034f, 8, new(-0.12f, 0.25f, 0.15f), new(0.03f, 0.3f, 0.2f), new(0.2f, 0.31f, 0.17f));
        kit.Cylinder(new(0.19f, 0.31f, 0.17f), new(0.33f, 0.33f, 0.14f), 0.044f, Finish.Of("#D1A23C", 0.7f), 8, 0.006f, 0.026f);
    }

    [PackOf(ResourceType.Asphalt, 0.5f, 0.47f, 0.49f)]
    public static void Asphalt(ModelKit kit)
    {
        kit.Lathe(Palette.Steel, 14, (0, 0), (0.19f, 0), (0.235f, 0.32f), (0.25f, 0.32f), (0.25f, 0.35f), (0.22f, 0.35f), (0, 0.33f));
        // The pail's wall measures about 0.207 and 0.221 at these heights, so the band flares with
        // it and stays just outside.
        kit.Cylinder(new(0, 0.12f, 0), new(0, 0.22f, 0), 0.21f, Palette.Orange.Flat, 14, 0, 0.225f);
        kit.Ball(new(0, 0.34f, 0), new Vector3(0.215f, 0.09f, 0.215f), Palette.Rubber, 6, 0.12f);
        Lumps(kit, 0.39f, 0.13f, 0.05f, Finish.Of("#3A3B40", 0.3f));
    }

    [PackOf(ResourceType.ConcreteBlock, 0.66f, 0.37f, 0.34f)]
    public static void ConcreteBlock(ModelKit kit)
    {
        var concrete = Finish.Of("#C4C2BA");
        foreach (var y in (float[])[0, 0.31f])
            kit.Block(new(0, y, 0), new(0.66f, 0.06f, 0.34f), concrete, 0.006f);
        // The webs reach 0.01 into both slabs, and are 0.002 shallower so that their faces do not
        // share a plane.
        foreach (var x in (float[])[-0.295f, 0, 0.295f])
            kit.Block(new(x, 0.05f, 0), new(0.07f, 0.27f, 0.338f), concrete, 0);
    }
}
