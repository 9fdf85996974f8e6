/*
 * Draws the forge's goods as small models, one method to a resource, with the finished width,
 * height and depth restated in PackOf. Repeated parts are placed by kit.Row and kit.Round, and
 * where a pack should look untidy, remainders of the counters give the tilt, so it comes out the
 * same each time. A frame from kit.At moves whatever is drawn until its scope ends, so parts drawn
 * after a "using var" are in its axes.
 */
using static Quarnby.Content.PackParts;

namespace Quarnby.Content;

/// <summary>What the forge makes.</summary>
internal static class ForgePacks
{
    private static readonly Finish Brass = Finish.Of("#C79A45", 0.6f);

    [PackOf(ResourceType.Pipes, 0.7f, 0.41f, 0.45f)]
    public static void Pipes(ModelKit kit)
    {
        var steel = Finish.Of("#7E9AB0", 0.5f);
        // Three, two and one pipes make a pile of six. Each layer moves half of the 0.152 spacing
        // sideways and 0.132 up, the height of a triangle with sides of 0.152, so the pipes rest
        // in the hollows.
        foreach (var row in kit.Row(3, new(0, 0.132f, 0.076f)))
        foreach (var _ in kit.Row(3 - row, new(0, 0, 0.152f)))
            using (kit.At(0, 0.075f, -0.152f, roll: 90))
                kit.Lathe(steel, 10, (0.055f, -0.35f), (0.075f, -0.35f), (0.075f, 0.35f), (0.055f, 0.35f), (0.055f, -0.35f));
    }

    [PackOf(ResourceType.Nails, 0.64f, 0.39f, 0.47f)]
    public static void Nails(ModelKit kit)
    {
        Tray(kit, 0.18f, Palette.Wood);
        foreach (var row in kit.Row(3, new(0, 0, 0.12f)))
        foreach (var i in kit.Row(5, new(0.11f, 0, 0)))
        {
            // Pitch takes -12, 0 or 12 and roll one of five values from -18 to 18. Nail 0 of row 0
            // gets -12 and -18, nail 1 gets 0 and 0. Doubling i gives the five nails of a row five
            // different rolls.
            using var at = kit.At(-0.22f, 0.1f, -0.12f, pitch: ((i + row) % 3 * 12) - 12, roll: (((i * 2) + row) % 5 * 9) - 18);
            var head = new Vector3(0, 0.27f - (row * 0.04f), 0);
            kit.Cylinder(default, head, 0.012f, Palette.Steel, 5, 0);
            kit.Cylinder(head, head + new Vector3(0, 0.014f, 0), 0.036f, Palette.Chrome, 8, 0);
        }
    }

    [PackOf(ResourceType.Gears, 0.64f, 0.49f, 0.47f)]
    public static void Gears(ModelKit kit)
    {
        Tray(kit, 0.12f, Palette.Wood.Darker(0.85f));
        // Radius per tooth is nearly equal, 0.015 here and 0.0144 on the small wheel, so the teeth
        // match in size. The wheels overlap when seen from the front, and the 0.16 between them in
        // z sets one before the other.
        Gear(kit, new(-0.08f, 0.27f, -0.08f), 0.18f, 12, Palette.Steel);
        Gear(kit, new(0.16f, 0.21f, 0.08f), 0.115f, 8, Brass);
    }

    /// <summary>Around the bar that it runs on.</summary>
    [PackOf(ResourceType.SawChain, 0.65f, 0.35f, 0.24f)]
    public static void SawChain(ModelKit kit)
    {
        const float half = 0.18f,
            radius = 0.11f,
            middle = 0.2f;
        kit.Block(default, new(0.4f, 0.07f, 0.24f), Palette.Wood, 0.008f);
        kit.Box(new(0, middle, 0), new(2 * half, 2 * radius, 0.03f), Palette.Orange, 0);
        foreach (var _ in kit.BothSides())
        {
            kit.Cylinder(new(half, middle, -0.022f), new(half, middle, 0.022f), radius, Palette.Steel, 14, 0);
            // Six links at steps of 36 degrees cover the half circle from top to bottom, about
            // 0.069 apart. The straight runs below use x 0.035 and 0.108, which keeps nearly the
            // same spacing across the middle and up to the arc at 0.18.
            for (var i = 0; i < 6; i++)
                using (kit.At(half, middle, 0, roll: -i * 36))
                    Link(kit, new(0, radius, 0), 1);
            foreach (var x in (float[])[0.035f, 0.108f])
            foreach (var side in (float[])[-1, 1])
                Link(kit, new(x, middle + (side * radius), 0), side);
        }

        // The tooth points away from the bar: up is 1 on the top run and -1 on the lower one. On
        // the arc it stays 1, because the frame is already turned.
        static void Link(ModelKit kit, Vector3 at, float up)
        {
            kit.Box(at, new(0.066f, 0.036f, 0.055f), Palette.DarkSteel, 0.008f);
            kit.Box(at + new Vector3(0, up * 0.028f, 0), new(0.028f, 0.03f, 0.035f), Palette.Chrome, 0.008f);
        }
    }

    [PackOf(ResourceType.TinPlate, 0.68f, 0.37f, 0.47f)]
    public static void TinPlate(ModelKit kit)
    {
        Pallet(kit);
        // The sheets turn by -3, 3 and 0 degrees, then again. The sixth ends at 0.164, and the
        // roll of radius 0.1 at height 0.265 lies on it.
        foreach (var i in kit.Row(6, new(0, 0.02f, 0)))
            using (kit.At(0, 0.05f, 0, yaw: (i * 5 % 3 * 3) - 3))
                kit.Block(default, new(0.66f, 0.014f, 0.44f), Palette.Chrome.Darker(1 - (i % 2 * 0.15f)), 0);
        using var roll = kit.At(0, 0.265f, -0.08f, roll: 90);
        kit.Lathe(Palette.Chrome, 14, (0.075f, -0.3f), (0.1f, -0.3f), (0.1f, 0.3f), (0.075f, 0.3f), (0.075f, -0.3f));
    }

    [PackOf(ResourceType.Steel, 0.7f, 0.4f, 0.42f)]
    public static void Steel(ModelKit kit)
    {
        var steel = Finish.Of("#56677A", 0.5f);
        // The flanges are 0.19 wide and the lower beams 0.23 apart, so the upper beam bridges a
        // gap of 0.04 and rests on both.
        foreach (var foot in (Vector3[])[new(0, 0, -0.115f), new(0, 0, 0.115f), new(0, 0.2f, 0)])
        {
            using var at = kit.At(foot);
            kit.Block(default, new(Length, 0.2f, 0.03f), steel.Darker(0.85f), 0);
            foreach (var y in (float[])[0, 0.17f])
                kit.Block(new(0, y, 0), new(Length, 0.03f, 0.19f), steel, 0.004f);
        }
    }

    [PackOf(ResourceType.SmallEngine, 0.66f, 0.45f, 0.46f)]
    public static void SmallEngine(ModelKit kit)
    {
        Pallet(kit);
        kit.Block(new(0, 0.05f, 0), new(0.4f, 0.2f, 0.3f), Palette.Steel, 0.03f);
        // The fins end at 0.422, and the barrel drawn next runs through them to 0.45.
        foreach (var _ in kit.Row(5, new(0, 0.036f, 0)))
            kit.Block(new(0.11f, 0.26f, 0), new(0.2f, 0.018f, 0.24f), Palette.Chrome, 0);
        kit.Cylinder(new(0.11f, 0.24f, 0), new(0.11f, 0.45f, 0), 0.06f, Palette.DarkSteel, 8);
        kit.Block(new(-0.14f, 0.25f, 0), new(0.24f, 0.16f, 0.3f), Palette.Red, 0.045f);
        kit.Cylinder(new(-0.14f, 0.4f, 0), new(-0.14f, 0.44f, 0), 0.035f, Palette.Plastic, 8);
        kit.Cylinder(new(-0.02f, 0.17f, 0.14f), new(-0.02f, 0.17f, 0.21f), 0.115f, Palette.Red, 14);
        kit.Cylinder(new(-0.02f, 0.17f, 0.2f), new(-0.02f, 0.17f, 0.22f), 0.07f, Palette.Plastic, 12, 0);
        kit.Tube(Palette.DarkSteel, 0.032f, 6, new(0.18f, 0.33f, 0), new(0.29f, 0.33f, 0), new(0.29f, 0.12f, 0));
    }

    [PackOf(ResourceType.RepairKit, 0.65f, 0.41f, 0.32f)]
    public static void RepairKit(ModelKit kit)
    {
        kit.Block(default, new(0.64f, 0.32f, 0.3f), Palette.Red, 0.03f);
        // Slightly larger than the case, by 0.003 on each side, this strip shows all round as the
        // seam of the lid.
        kit.Block(new(0, 0.225f, 0), new(0.646f, 0.014f, 0.306f), Palette.Red.Darker(0.6f), 0);
        kit.Tube(Palette.Plastic, 0.018f, 6, new(-0.12f, 0.31f, 0), new(-0.1f, 0.39f, 0), new(0.1f, 0.39f, 0), new(0.12f, 0.31f, 0));
        kit.Box(new(0, 0.12f, 0.151f), new(0.22f, 0.035f, 0.008f), Paper, 0);
        foreach (var _ in kit.BothSides())
        {
            kit.Box(new(0.23f, 0.225f, 0.155f), new(0.05f, 0.08f, 0.02f), Palette.Chrome, 0.005f);
            kit.Cylinder(new(0.125f, 0.12f, 0.14f), new(0.125f, 0.12f, 0.155f), 0.045f, Paper, 10, 0);
            // In the case's own colour and 0.002 in front of the disc, this cuts an open jaw into
            // it, so bar and discs read as a spanner.
            kit.Box(new(0.15f, 0.12f, 0.153f), new(0.055f, 0.034f, 0.008f), Palette.Red.Flat, 0);
        }
    }

    [PackOf(ResourceType.TurboPump, 0.66f, 0.49f, 0.46f)]
    public static void TurboPump(ModelKit kit)
    {
        Pallet(kit);
        kit.Block(new(0, 0.05f, -0.02f), new(0.26f, 0.08f, 0.3f), Palette.DarkSteel);
        kit.Cylinder(new(0, 0.25f, -0.22f), new(0, 0.25f, 0.05f), 0.13f, Palette.Steel, 12, 0.02f);
        kit.Cylinder(new(0, 0.4f, 0.09f), new(0.3f, 0.4f, 0.09f), 0.06f, Palette.Blue, 10, 0);
        kit.Cylinder(new(0.29f, 0.4f, 0.09f), new(0.32f, 0.4f, 0.09f), 0.09f, Brass, 10, 0);
        // Pitching by 90 turns the y axis to the front, so the ring faces forward and heights from
        // here on count towards the viewer. The frame lasts to the end of the method, so upright
        // parts have to be drawn before it.
        using var upright = kit.At(0, 0.26f, 0.09f, pitch: 90);
        Ring(kit, 0, 0.135f, 0.068f, Palette.Blue);
        kit.Cylinder(default, new(0, 0.03f, 0), 0.1f, Palette.Rubber, 10, 0);
        foreach (var _ in kit.Round(7))
            kit.Box(new(0, 0.045f, 0.045f), new(0.016f, 0.04f, 0.08f), Brass, 0);
    }
}
