/*
 * Models the warehouse as a list of parts, one for the hall and one for each of four bays, which
 * LevelledBuilding shows in this order. The hall and the bays share Shell and RollerDoor, which
 * draw around the kit's origin; BuildBay therefore moves the origin to its bay first. Static
 * fields are set from top to bottom, so sizes and finishes have to stay above Main, and Main above
 * Levels.
 */
using static Quarnby.Content.BuildingParts;

namespace Quarnby.Content;

/// <summary>The warehouse's hall, with roller doors above a ramp, and a bay more on its left for each level.</summary>
internal static class HallModels
{
    /// <summary>
    /// Half the depth, so it is also the z of the front wall.
    /// </summary>
    private const float Front = 7,
        BayWidth = 4.1f,
        Dock = 0.2f;

    public static readonly Vector3 Size = new(12, 6.4f, 2 * Front),
        NameAt = new(0, 5.6f, Front + 0.2f);
    public static readonly Vector2 NameSize = new(8.4f, 1.3f);

    private static readonly Finish Sheet = Finish.Of("#A9BDB8", 0.2f),
        Green = Finish.Of("#3E8E5A", 0.35f);

    public static readonly Prop Main = Part(
            "warehouse hall",
            BuildMain,
            Prop.Upright(Size.X, Size.Y, Size.Z),
            Prop.Standing(0, Front + 1, Size.X, Dock, 2)
        )
        .LitAt(new(0, 4.4f, Front + 1.5f));

    public static readonly Prop[] Levels = [Main, .. Enumerable.Range(0, 4).Select(Bay)];

    private static Prop Bay(int number)
    {
        // The hall's left wall is at -6, so bay 0 has its middle at -8.05 and ends at -10.1, where
        // bay 1 begins.
        var x = -(Size.X / 2) - ((number + 0.5f) * BayWidth);
        return Part(
            $"warehouse bay {number}",
            kit => BuildBay(kit, x, number),
            Prop.Standing(x, 0, BayWidth, 5, Size.Z),
            Prop.Standing(x, Front + 1, BayWidth, Dock, 2)
        );
    }

    private static void BuildMain(ModelKit kit)
    {
        Shell(kit, Size.X, Size.Y, 2.2f);
        foreach (var _ in kit.BothSides())
            RollerDoor(kit, 2.9f, 4);
        kit.Box(new(0, 4.45f, Front + 0.9f), new(Size.X - 0.4f, 0.14f, 1.8f), Green, 0.03f);
        // The board's face comes to 7.17, just behind the name at 7.2.
        kit.Box(NameAt with { Z = Front + 0.04f }, new(NameSize.X + 0.5f, NameSize.Y + 0.3f, 0.26f), Navy, 0);
        // The ridge is at 6.4 + 2.2 = 8.6, so these pipes start 0.2 inside the roof and leave no
        // gap.
        foreach (var _ in kit.Row(3, new(0, 0, 4.5f)))
            kit.Cylinder(new(0, Size.Y + 2, -4.5f), new(0, Size.Y + 3, -4.5f), 0.4f, Palette.Steel, 10, 0.08f);
    }

    private static void BuildBay(ModelKit kit, float x, int number)
    {
        using var _ = kit.At(x, 0, 0);
        // Even bays are 4.8 high and odd ones 5.3.
        Shell(kit, BayWidth, 4.8f + (number % 2 * 0.5f), 1);
        RollerDoor(kit, 0, 3);
    }

    private static void Shell(ModelKit kit, float width, float height, float rise)
    {
        Walls(kit, new(width, height, Size.Z), Sheet);
        // The roof is given the depth as its length, and the quarter turn lays that along z.
        using (kit.At(0, height, 0, yaw: 90))
            HouseParts.GabledRoof(kit, default, Size.Z, width, rise, HouseParts.Slate, Sheet);
        kit.Block(new(0, -0.4f, Front + 1), new(width, 0.4f + Dock, 2), Palette.Concrete, 0.03f);
        // The beam is 0.2 thick, so its upper face leaves the dock at 0.2 and meets the ground at
        // 0.
        kit.Beam(new(0, Dock - 0.1f, Front + 2), new(0, -0.1f, Front + 3.6f), width, 0.2f, Palette.Concrete.Darker(0.85f));
        foreach (var _ in kit.BothSides())
        {
            foreach (var post in kit.Row(5, new(0, 0, Size.Z / 4)))
                kit.Block(new((width / 2) - 0.08f, 0, -Front), new(0.3f, height, 0.3f), Green, 0.02f);
            // Four windows, 3.5 apart from -5.25 on, fall midway between the five posts, which
            // start at -7 with the same step.
            using (kit.At(width / 2, height - 1.3f, 0, yaw: 90))
                foreach (var i in kit.Row(4, new(Size.Z / 4, 0, 0)))
                    HouseParts.Window(kit, new(-Size.Z * 3 / 8, 0, 0), i, 2.4f, 0.9f);
        }
    }

    private static void RollerDoor(ModelKit kit, float x, float width)
    {
        using var _ = kit.At(x, Dock, Front + 0.08f);
        kit.Block(default, new(width + 0.3f, 3.7f, 0.1f), Palette.DarkSteel, 0);
        kit.Block(default, new(width, 3.5f, 0.16f), Palette.Orange.Darker(0.8f).Flat, 0);
        // Seven slats at steps of 0.5 cover the door's 3.5. Each is 0.43 high, so the darker panel
        // behind shows as a line between them.
        foreach (var slat in kit.Row(7, new(0, 0.5f, 0)))
            kit.Block(new(0, 0.03f, 0.08f), new(width, 0.43f, 0.06f), Palette.Orange.Flat, 0);
        kit.Box(new(0, 3.95f, 0.15f), new(0.7f, 0.12f, 0.3f), Palette.Lit.Flat, 0);
        foreach (var side in kit.BothSides())
            kit.Cylinder(new((width / 2) + 0.15f, 0, 0.4f), new((width / 2) + 0.15f, 1, 0.4f), 0.1f, Palette.Yellow, 8, 0.02f);
    }
}
