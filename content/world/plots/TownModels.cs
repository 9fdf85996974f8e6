/*
 * Declares three town buildings and a flag as props, each a recipe that draws the shape on a
 * ModelKit, with simpler bounds as its solids. The builders put the front toward +z, hang most
 * parts on the constants `front` and `height`, and move or repeat the kit with At, Row, Round and
 * BothSides. The city hall's portico is described twice, by BuildCityHall for the eye and by
 * Portico for the solids, and the two have to agree. Tower adds the clock tower as the last step
 * of the hall.
 */
namespace Quarnby.Content;

/// <summary>City hall, dealership and offices.</summary>
internal static class TownModels
{
    /// <summary>
    /// Half of the hall's depth of 14, so the front wall stands at z = 7. Portico and BuildCityHall
    /// both measure from it, but the sign's z of 10.76 is a plain number: it lies 0.06 before the
    /// slab over the columns and has to be moved along by hand.
    /// </summary>
    private const float HallFront = 7;
    private const int PorticoSteps = 4;

    /// <summary>
    /// This and Wide must stay above CityHall. Static fields are set in the order of the text, and
    /// CityHall's initialiser already runs Portico, which would find null here.
    /// </summary>
    private static readonly float[] PorticoColumns = [1.5f, 4.2f];
    private static readonly Baking Wide = new()
    {
        Reach = 3,
        LongestEdge = 5,
        SwitchAt = [40, 100, 220],
        DropShare = 0.8f,
    };
    private static readonly Finish Stone = Finish.Of("#E3D6BE"),
        Cornice = Finish.Of("#F2EEE4"),
        Copper = Finish.Of("#5E8A7C", 0.2f);

    /// <summary>36 × 14 m with the clock tower over its door.</summary>
    public static readonly Prop CityHall = new(
        ModelRecipe.Make("city hall", BuildCityHall, Wide),
        [Prop.Upright(36, 10, 14), Prop.Standing(0, 4.5f, 7.4f, 25, 7.4f), .. Portico()]
    )
    {
        Layer = "Buildings",
        Opaque = Prop.Inside(36, 9, 14),
        Signs = [new("sign_city_hall", new(0, 6.4f, 10.76f), 9, 0.8f) { Color = Color.Hex("#3A342C") }],
    };

    /// <summary>A hall of glass for vehicles, 30 × 13 m.</summary>
    public static readonly Prop ShowRoom = new(ModelRecipe.Make("show room", BuildShowRoom, Wide), Prop.Upright(30, 6.4f, 13))
    {
        Layer = "Buildings",
        Signs = [new("sign_dealer", new(1.7f, 7.4f, 6.72f), 10.4f, 1.9f)],
    };

    /// <summary>Two floors of offices, 13 × 8 m.</summary>
    public static readonly Prop Office = new(ModelRecipe.Make("town office", BuildOffice, Wide), Prop.Upright(13, 6.5f, 8))
    {
        Layer = "Buildings",
    };

    /// <summary>The cloth has the owner's colour.</summary>
    public static readonly Prop Flag = new(
        ModelRecipe.Make(
            "flag",
            static kit =>
            {
                // The pole starts 0.4 below the ground, so that no gap shows under it on a slope.
                kit.Cylinder(new(0, -0.4f, 0), new(0, 8.4f, 0), 0.08f, Palette.White, 8, 0, 0.05f);
                kit.Ball(new(0, 8.5f, 0), 0.13f, Palette.Yellow, 4);
                // The farther from the pole, the more the wind moves it.
                foreach (var i in kit.Row(5, new(0.44f, 0, 0)))
                    kit.Box(
                        new(0.3f, 7.55f - (i * 0.03f), 0),
                        new(0.46f, 1.35f, 0.03f),
                        Finish.Of("#2F7F83") with
                        {
                            Paint = 1,
                            Sway = 0.1f + (i * 0.22f),
                        },
                        0
                    );
            },
            new() { DropShare = 0.3f, LongestEdge = 9 }
        ),
        Prop.Upright(0.2f, 3, 0.2f)
    )
    {
        Topples = true,
    };

    /// <summary>Of the city hall: one walks up the steps and between the columns.</summary>
    private static IEnumerable<Bounds> Portico()
    {
        // The tops lie at 0.12, 0.34, 0.56 and 0.78, just as those of the drawn steps, whose foot
        // is at -0.5 + 0.22 i with a height of 0.62. Change both together, or the solid steps part
        // from the visible ones.
        for (var i = 0; i < PorticoSteps; i++)
            yield return Prop.Standing(0, HallFront + 4.6f - (i * 0.4f), 12 - i, 0.12f + (i * 0.22f), 4);
        // The sides come from an array because an iterator can't keep a span across a yield.
        foreach (var x in PorticoColumns)
        foreach (var side in (float[])[-1, 1])
            yield return Prop.Standing(side * x, HallFront + 2.9f, 0.7f, 6, 0.7f);
    }

    private static void BuildCityHall(ModelKit kit)
    {
        const float front = HallFront,
            height = 9;
        HouseParts.Walls(kit, default, new(36, height, 2 * front), Stone);
        // Box is placed by its middle and Block by its foot. This cornice reaches from 8.9 to 9.5,
        // and the roof begins where it ends: 10.9 less half of 2.8.
        kit.Box(new(0, height + 0.2f, 0), new(37, 0.6f, 15), Cornice, 0.08f);
        kit.Tapered(new(0, height + 1.9f, 0), new(36, 2.8f, 14), new(0.78f, 0.3f), HouseParts.Slate, 0.05f);
        kit.Box(new(0, 4.7f, 0), new(36.3f, 0.3f, 14.3f), Cornice, 0.04f);
        foreach (var side in kit.Round(2))
            for (var i = 0; i < 10; i++)
            {
                var x = -15.3f + (i * 3.4f);
                // Leaves out i = 4 and 5 on the front, at x = -1.7 and 1.7, where the doors are.
                // The back has all ten.
                if (side == 0 && MathF.Abs(x) < 4)
                    continue;
                HouseParts.Window(kit, new(x, 2.7f, front), i, 1.4f, 2);
                HouseParts.Window(kit, new(x, 6.9f, front), i + 3, 1.4f, 2.2f);
                // Strips halfway between two windows, 1.7 of the 3.4 from one to the next. They
                // are drawn at the finest level only.
                if (kit.Level == 0)
                    kit.Box(new(x + 1.7f, 4.5f, front + 0.06f), new(0.4f, 8.6f, 0.14f), Cornice.Flat, 0.02f);
            }
        // Steps and columns before the door.
        foreach (var i in kit.Row(PorticoSteps, new(0, 0.22f, -0.4f)))
            kit.Block(new(0, -0.5f, front + 4.6f), new(12 - i, 0.62f, 4), Palette.Concrete, 0.03f);
        // The columns begin at 0.7, slightly sunk into the top step at 0.78, and end at 6, the
        // underside of the slab that they carry.
        foreach (var _ in kit.BothSides())
        foreach (var x in PorticoColumns)
            using (kit.At(x, 0, front + 2.9f))
                kit.Lathe(Cornice, 14, (0.55f, 0.7f), (0.55f, 1), (0.4f, 1.15f), (0.36f, 5.6f), (0.55f, 5.8f), (0.55f, 6));
        kit.Box(new(0, 6.4f, front + 1.7f), new(11, 0.8f, 4), Cornice, 0.06f);
        using (kit.At(0, 6.8f, front + 1.7f))
            kit.Plate(Cornice, Facing.Front, 3.8f, 0.04f, new(-5.6f, 0), new(0, 1.9f), new(5.6f, 0));
        // The sills lie at 0.8, just above the top step.
        HouseParts.Door(kit, new(-0.55f, 0.8f, front), Finish.Of("#7A5237"));
        HouseParts.Door(kit, new(0.65f, 0.8f, front), Finish.Of("#7A5237"));
        Tower(kit);
    }

    private static void Tower(ModelKit kit)
    {
        // Holds until the method returns, so each z below counts from 2 and not from the hall's
        // middle.
        using var _ = kit.At(0, 0, 2);
        // Starts at 8, below the top of the hall's walls at 9, so that the tower grows out of the
        // roof without a gap. It ends at 23, inside the upper band.
        kit.Block(new(0, 8, 0), new(6.4f, 15, 6.4f), Stone, 0.08f);
        foreach (var y in (ReadOnlySpan<float>)[14.2f, 23])
            kit.Box(new(0, y, 0), new(7.2f, 0.6f, 7.2f), Cornice, 0.06f);
        foreach (var side in kit.Round(4))
        {
            // The pitch turns the cylinders' axis from upward to outward. The white dial stands
            // out 0.16 and the wider dark disc 0.1, which leaves a dark rim of 0.25.
            using (kit.At(0, 18.8f, 3.22f, pitch: 90))
            {
                kit.Cylinder(default, new(0, 0.1f, 0), 2.1f, Palette.DarkSteel, 24, 0);
                kit.Cylinder(default, new(0, 0.16f, 0), 1.85f, Palette.White with { Glow = 0.5f }, 24, 0);
            }
            // Each hand is moved up by half its length, so that it turns about its end at the
            // dial's centre. At 3.42 its back is 0.02 clear of the dial, whose face is at 3.38.
            foreach (var (turn, length, width) in (ReadOnlySpan<(float, float, float)>)[(-60, 1.5f, 0.12f), (50, 1, 0.18f)])
                using (kit.At(0, 18.8f, 3.42f, roll: turn))
                    kit.Box(new(0, length / 2, 0), new(width, length, 0.04f), Palette.DarkSteel.Flat, 0);
            kit.Box(new(0, 12, 3.2f), new(1, 2.4f, 0.1f), HouseParts.Room(0), 0);
        }
        kit.Tapered(new(0, 25.7f, 0), new(7, 4.8f, 7), new(0.1f), Copper, 0.06f);
        kit.Strut(new(0, 27.6f, 0), new(0, 30.4f, 0), 0.14f, Palette.Yellow);
        kit.Ball(new(0, 28.6f, 0), 0.35f, Palette.Yellow, 5);
    }

    private static void BuildShowRoom(ModelKit kit)
    {
        const float front = 6.5f,
            height = 5.4f;
        // The walls fill only the rear, from z = -6.5 to 1.5. The space before them, up to the
        // posts at 6.3, is for show.
        HouseParts.Walls(kit, new(0, 0, -2.5f), new(30, height, 8), Palette.Cream with { Gloss = 0.1f });
        // Rear gets the same +z position as a front would, and the half turn takes it to z = -6.5.
        using (kit.At(0, 0, 0, yaw: 180))
            HouseParts.Rear(kit, new(0, 0, front), 29.6f, height, Palette.Teal);
        kit.Block(new(0, -0.8f, 1), new(30.4f, 1, 12), Palette.Concrete, 0.04f);
        // The front is open: the vehicles that stand there are seen through panes of real glass.
        kit.Box(new(0, 0.21f, 3.9f), new(29, 0.04f, 4.8f), Palette.White with { Gloss = 0.6f }, 0);
        // A glowing panel on the wall's front face at 1.5. It begins at 0.2, the top of the
        // concrete slab.
        kit.Box(new(0, (height / 2) + 0.1f, 1.53f), new(29, height - 0.2f, 0.06f), Palette.Cream with { Glow = 0.25f }, 0);
        foreach (var i in kit.Row(11, new(2.9f, 0, 0)))
            kit.Box(new(-14.5f, height / 2, 6.3f), new(0.14f, height, 0.14f), HouseParts.Frame, 0);
        foreach (var y in (ReadOnlySpan<float>)[0.3f, 3.4f])
            kit.Box(new(0, y, 6.32f), new(29, 0.12f, 0.1f), HouseParts.Frame, 0);
        foreach (var _ in kit.BothSides())
        foreach (var i in kit.Row(3, new(0, 0, 2.4f)))
            kit.Box(new(14.5f, height / 2, 1.4f), new(0.14f, height, 0.14f), HouseParts.Frame, 0);
        kit.Box(new(0, height + 0.5f, 1), new(31.6f, 1, 14), Palette.White, 0.08f);
        // Stands out 0.05 beyond the white roof edge on each side; with equal sizes the two faces
        // would flicker.
        kit.Box(new(0, height + 0.5f, 1), new(31.7f, 0.34f, 14.1f), Palette.Orange, 0.02f);
        // A car made of three boxes says what is sold here.
        kit.Box(new(0, height + 2, front), new(15, 2.2f, 0.3f), Palette.Teal, 0.06f);
        // The car ends at x = -4, and the sign's text, 10.4 wide around 1.7, begins at -3.5.
        using (kit.At(-5.4f, height + 1.9f, front + 0.2f))
        {
            kit.Box(new(0, 0, 0), new(2.8f, 0.6f, 0.1f), (HouseParts.Frame with { Glow = 0.6f }).Flat, 0);
            kit.Tapered(new(-0.1f, 0.5f, 0), new(1.7f, 0.5f, 0.1f), new(0.7f, 1), (HouseParts.Frame with { Glow = 0.6f }).Flat, 0);
            foreach (var x in (ReadOnlySpan<float>)[-0.8f, 0.8f])
                kit.Ball(new(x, -0.32f, 0), new Vector3(0.32f, 0.32f, 0.1f), Palette.DarkSteel.Flat, 6);
        }
    }

    private static void BuildOffice(ModelKit kit)
    {
        const float front = 4,
            height = 6.2f;
        HouseParts.Walls(kit, default, new(13, height, 2 * front), HouseParts.Wall("#EFE3C8"));
        kit.Box(new(0, height + 0.2f, 0), new(13.5f, 0.6f, 8.5f), Palette.Teal, 0.05f);
        kit.Box(new(0, height + 1.1f, front), new(7, 1.3f, 0.2f), Palette.Teal, 0.04f);
        kit.Box(new(0, 3.15f, 0), new(13.12f, 0.3f, 8.12f), Palette.Teal.Flat, 0);
        foreach (var side in kit.Round(2))
        foreach (var x in (ReadOnlySpan<float>)[-4.6f, -1.5f, 1.5f, 4.6f])
        {
            // The door takes this window's place on the front. The exact comparison works because
            // x comes from the same literal. The cast cuts toward zero, so -4.6 gives -4 and the
            // number passed on stays positive, 1 at the least.
            if (side == 1 || x != 1.5f)
                HouseParts.Window(kit, new(x, 1.7f, front), (int)x + 5 + side, 2, 1.4f);
            HouseParts.Window(kit, new(x, 4.8f, front), (int)x + 7 + side, 2, 1.4f);
        }
        HouseParts.Door(kit, new(1.5f, 0.1f, front), Palette.DarkSteel);
        kit.Box(new(1.5f, 2.75f, front + 0.8f), new(2.8f, 0.14f, 1.7f), Palette.White, 0.03f);
        kit.Block(new(-3, height + 0.5f, -1), new(1.8f, 1, 1.4f), Palette.Steel, 0.04f);
        // Moves to a side wall at x = 6.5 or -6.5 and turns, so that windows drawn toward +z look
        // outward.
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
            using (kit.At(6.5f * side, 0, 0, yaw: 90 * side))
                foreach (var y in (ReadOnlySpan<float>)[1.7f, 4.8f])
                    HouseParts.Window(kit, new(0, y, 0), side + 2, 2, 1.4f);
    }
}
