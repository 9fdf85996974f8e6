namespace Quarnby.Content;

/// <summary>What stands on farms.</summary>
internal static class BarnModels
{
    private static readonly Baking Light = new() { LongestEdge = 3, SwitchAt = [24, 65, 150] };
    private static readonly Finish Boards = Finish.Of("#A4493A") with { Paint = 1 };

    public static readonly Prop Barn = new(
        ModelRecipe.Make("barn", BuildBarn, Light),
        Prop.Upright(18, 7, 10),
        Prop.Standing(6.35f, 6.3f, 4.3f, 1.3f, 1.3f)
    )
    {
        Layer = "Buildings",
        Opaque = Prop.Inside(18, 4.4f, 10),
    };

    private static void BuildBarn(ModelKit kit)
    {
        const float half = 5,
            eaves = 4.4f,
            knee = 6.9f,
            top = 8.3f;
        HouseParts.Walls(kit, default, new(18, eaves, 2 * half), Boards);
        kit.Plate(Boards, Facing.Side, 17.9f, 0, new(-half, eaves), new(-3.2f, knee), new(0, top), new(3.2f, knee), new(half, eaves));
        foreach (var _ in kit.Round(2))
        {
            kit.Beam(new(0, eaves - 0.3f, half + 0.35f), new(0, knee, 3.2f), 19, 0.16f, HouseParts.Slate, 0.03f);
            kit.Beam(new(0, knee, 3.25f), new(0, top + 0.02f, -0.05f), 19, 0.16f, HouseParts.Slate, 0.03f);
            if (kit.Level == 0)
                foreach (var i in kit.Row(17, new(1.1f, 0, 0)))
                    kit.Box(new(-8.8f, 2.4f, half + 0.02f), new(0.06f, eaves - 0.6f, 0.05f), HouseParts.Shade(0.85f).Flat, 0);
        }
        Doors(kit, half);
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
            using (kit.At(9 * side, 0, 0, yaw: 90 * side))
            {
                kit.Window(new(0, 5.9f, 0), 1.5f, 1.6f, HouseParts.Frame, Palette.Glass);
                foreach (var x in (ReadOnlySpan<float>)[-2.6f, 2.6f])
                    kit.Window(new(x, 2.2f, 0), 1.1f, 1, HouseParts.Frame, HouseParts.Room(side + 2));
            }
        // Straw waits beside the door.
        foreach (var i in kit.Row(3, new(1.5f, 0, 0)))
            kit.Cylinder(new(4.2f, 0.62f, half + 1.3f), new(5.5f, 0.62f, half + 1.3f), 0.65f, Finish.Of("#D2B062"), 12, 0.05f);
    }

    private static void Doors(ModelKit kit, float front)
    {
        kit.Box(new(0, 1.95f, front), new(4.6f, 3.9f, 0.12f), HouseParts.Frame, 0.03f);
        foreach (var _ in kit.BothSides())
        {
            kit.Box(new(1.1f, 1.9f, front + 0.06f), new(2.06f, 3.6f, 0.1f), Finish.Of("#8E3B2E"), 0.02f);
            kit.Beam(new(0.2f, 0.3f, front + 0.13f), new(2, 3.5f, front + 0.13f), 0.06f, 0.16f, HouseParts.Frame.Flat, 0);
            kit.Beam(new(2, 0.3f, front + 0.13f), new(0.2f, 3.5f, front + 0.13f), 0.06f, 0.16f, HouseParts.Frame.Flat, 0);
        }
    }
}
