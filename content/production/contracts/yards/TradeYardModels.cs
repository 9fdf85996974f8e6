/*
 * Builds yard props, from a name board to a half-built house. Each Prop field joins a name, a
 * builder that draws into a ModelKit, and solids with figures of their own, so a new size in a
 * builder needs the same change in its Prop. Block is placed by the middle of its base, Box by its
 * centre. BothSides, Round and Row repeat the loop body with the kit moved, so the coordinates
 * inside describe one copy. BuildShell hands walls to Storey and the front to Scaffold; BuildMixer
 * stands on the public Trestle.
 */
using static Quarnby.Content.HarvestModels;

namespace Quarnby.Content;

/// <summary>What several customers' yards have, and the things of the buyer, the builder and the mine.</summary>
internal static class TradeYardModels
{
    /// <summary>
    /// Centre of the field for the name. Its z of 0.1 is 0.03 in front of the dark panel, whose
    /// face is at 0.05 + 0.02 = 0.07. BuildNameBoard takes x and y from here, but its posts and cap
    /// have fixed places.
    /// </summary>
    public static readonly Vector3 NameField = new(0, 2.3f, 0.1f);

    private static readonly Finish Brick = Finish.Of("#B4623F");

    public static readonly Prop NameBoard = Make("yard board", BuildNameBoard, Prop.Upright(4.2f, 3, 0.2f)) with { Topples = true };

    /// <summary>It takes paint, as the tank does.</summary>
    public static readonly Prop Cabin = Make("site cabin", BuildCabin, Prop.Upright(6.2f, 3, 2.8f));
    public static readonly Prop FuelTank = Make("lying fuel tank", BuildFuelTank, Prop.Upright(5, 2.5f, 2));
    /// <summary>
    /// The post is the one solid, at the same x -2.4 and z -5 where BuildWeighbridge puts it.
    /// Plates and kerbs have none, so they stop nobody.
    /// </summary>
    public static readonly Prop Weighbridge = Make("weighbridge", BuildWeighbridge, Prop.Standing(-2.4f, -5, 0.5f, 3, 0.5f));
    public static readonly Prop Shell = Make("unfinished house", BuildShell, Prop.Upright(12, 6, 8)) with { Layer = "Buildings" };
    public static readonly Prop Mixer = Make("concrete mixer", BuildMixer, Prop.Upright(1.6f, 1.6f, 1.2f));
    public static readonly Prop Hoarding = Make(
        "site hoarding",
        BuildHoarding,
        Prop.Upright(CountryProps.FenceLength - 0.4f, 2, 0.14f)
    ) with
    {
        Topples = true,
    };
    /// <summary>
    /// The back wall and the three front posts are separate solids, which leaves the floor between
    /// them open. The posts' x of -6.8, 0 and 6.8 must match the row in BuildOpenShed.
    /// </summary>
    public static readonly Prop OpenShed = Make(
        "tub shed",
        BuildOpenShed,
        Prop.Standing(0, -3.5f, 14, 4, 0.3f),
        Prop.Standing(-6.8f, 3.3f, 0.3f, 4, 0.3f),
        Prop.Standing(0, 3.3f, 0.3f, 4, 0.3f),
        Prop.Standing(6.8f, 3.3f, 0.3f, 4, 0.3f)
    );

    /// <summary>Two legs astride, and a beam along z on them.</summary>
    public static void Trestle(ModelKit kit, float x, float height, float length, Finish finish)
    {
        // Centred half its thickness below height, so height is the top surface. The legs stand
        // 0.2 in from each end, so length must exceed 0.4: the mixer's 1.1 puts them at z -0.35
        // and 0.35.
        kit.Box(new(x, height - 0.08f, 0), new(0.2f, 0.16f, length), finish);
        foreach (var z in (ReadOnlySpan<float>)[0.2f - (length / 2), (length / 2) - 0.2f])
        foreach (var spread in (ReadOnlySpan<float>)[-0.4f, 0.4f])
            kit.Strut(new(x + spread, 0, z), new(x, height - 0.1f, z), 0.12f, finish);
    }

    private static void BuildNameBoard(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
            kit.Block(new(1.9f, -0.3f, -0.08f), new(0.16f, 3.3f, 0.16f), Palette.Wood.Darker(0.8f));
        kit.Box(NameField with { Z = 0 }, new(4.3f, 1.35f, 0.08f), Palette.Wood);
        kit.Box(NameField with { Z = 0.05f }, new(4.1f, 1.15f, 0.04f), Finish.Of("#2A3A4E").Flat, 0);
        kit.Box(new(0, 3.04f, 0), new(4.6f, 0.08f, 0.5f), HouseParts.Terracotta);
    }

    private static void BuildCabin(ModelKit kit)
    {
        kit.Block(new(0, 0.2f, 0), new(6, 2.6f, 2.6f), Palette.White.Painted(), 0.04f);
        kit.Block(new(0, 2.8f, 0), new(6.2f, 0.12f, 2.8f), Palette.DarkSteel);
        kit.Block(Vector3.Zero, new(6.1f, 0.22f, 2.7f), Palette.DarkSteel);
        foreach (var _ in kit.BothSides())
        foreach (var z in (ReadOnlySpan<float>)[-1.28f, 1.28f])
            kit.Block(new(2.98f, 0.2f, z), new(0.14f, 2.6f, 0.14f), Palette.DarkSteel);
        HouseParts.Door(kit, new(-1.8f, 0.25f, 1.3f), Palette.Teal);
        HouseParts.Window(kit, new(0.3f, 1.7f, 1.3f), 0, 1.3f, 1);
        HouseParts.Window(kit, new(1.9f, 1.7f, 1.3f), 4, 1.3f, 1);
        // The other windows look along +z. This one belongs on the end wall at x -3, so the kit is
        // moved there and turned; leaving the using block restores it for the next box.
        using (kit.At(-3, 0, 0, yaw: -90))
            HouseParts.Window(kit, new(0, 1.7f, 0), 0, 1.3f, 1);
        kit.Box(new(3.2f, 2.1f, 0), new(0.4f, 0.55f, 0.8f), Palette.Steel);
    }

    private static void BuildFuelTank(ModelKit kit)
    {
        var paint = Palette.Steel.Painted();
        kit.Cylinder(new(-2.1f, 1.4f, 0), new(2.1f, 1.4f, 0), 1, paint, 18, 0);
        foreach (var _ in kit.BothSides())
        {
            kit.Ball(new(2.1f, 1.4f, 0), new Vector3(0.4f, 1, 1), paint, 8);
            kit.Block(new(1.3f, 0, 0), new(0.35f, 0.8f, 1.6f), Palette.Concrete);
            kit.Cylinder(new(1.24f, 1.4f, 0), new(1.36f, 1.4f, 0), 1.02f, Palette.DarkSteel, 18, 0);
        }
        kit.Cylinder(new(0, 2.3f, 0), new(0, 2.6f, 0), 0.32f, Palette.DarkSteel);
        // The pipe runs out to z 1.15 before it drops, which clears the tank's radius of 1.
        kit.Tube(Palette.Yellow, 0.05f, 6, new(0, 2.5f, 0.3f), new(0, 2.5f, 1.15f), new(0, 0.7f, 1.15f), new(0, 0.7f, 1.45f));
    }

    private static void BuildWeighbridge(ModelKit kit)
    {
        kit.Block(Vector3.Zero, new(4.2f, 0.03f, 13), Palette.Concrete.Flat, 0);
        foreach (var i in kit.Row(4, new(0, 0, 2.8f)))
            kit.Block(new(0, 0, -4.2f), new(3.3f, 0.05f, 2.74f), Palette.Steel.Darker(0.7f).Flat, 0);
        foreach (var _ in kit.BothSides())
        foreach (var i in kit.Row(11, new(0, 0, 1)))
            kit.Block(new(1.8f, 0, -5), new(0.2f, 0.14f, 1), i % 2 == 0 ? Palette.Yellow : Palette.DarkSteel, 0);
        // From here to the end of the method the origin is the foot of the post, because a using
        // declaration lasts until its scope closes. Draw anything for the plates above this line.
        using var post = kit.At(-2.4f, 0, -5);
        kit.Cylinder(Vector3.Zero, new(0, 3, 0), 0.07f, Palette.Steel);
        kit.Box(new(0.3f, 3.1f, 0), new(1.5f, 0.6f, 0.2f), Palette.DarkSteel);
        foreach (var i in kit.Row(4, new(0.3f, 0, 0)))
            kit.Box(new(-0.15f, 3.1f, 0.11f), new(0.18f, 0.34f, 0.02f), Palette.Warning, 0);
        kit.Block(Vector3.Zero, new(0.4f, 1.1f, 0.4f), Palette.Yellow);
        // The step equals one beam's own run of (0.3, 0.5), so six pieces join into one raised arm
        // from (0.2, 1) to (2, 4), red first and white last.
        foreach (var i in kit.Row(6, new(0.3f, 0.5f, 0)))
            kit.Beam(new(0.2f, 1, 0.26f), new(0.5f, 1.5f, 0.26f), 0.08f, 0.1f, i % 2 == 0 ? Palette.Red : Palette.White, 0);
    }

    /// <summary>The ground floor stands; above it the walls are half laid and the first rafters set.</summary>
    private static void BuildShell(ModelKit kit)
    {
        kit.Block(Vector3.Zero, new(12.3f, 0.35f, 8.3f), Palette.Concrete);
        // A dark core whose face at z 3.3 lies behind the wall's inner face at 3.6, so the
        // openings show darkness and not the far wall.
        kit.Block(new(0, 0.35f, 0), new(11, 2.75f, 6.6f), Finish.Of("#3A302B").Flat, 0);
        kit.Block(new(0, 3.1f, 0), new(12.1f, 0.25f, 8.1f), Palette.Concrete);
        foreach (var _ in kit.Round(2))
        {
            Storey(kit, 0.35f, bays: 4);
            kit.Block(new(5.8f, 0.35f, 0), new(0.4f, 2.75f, 7.3f), Brick);
        }
        Storey(kit, 3.35f, bays: 2);
        kit.Block(new(-5.8f, 3.35f, 0), new(0.4f, 2.75f, 7.3f), Brick);
        kit.Block(new(-1, 3.35f, -3.8f), new(10, 2.75f, 0.4f), Brick);
        // Each course is 1.2 shorter and its centre moves 0.6 left, so the left end stays at x 0,
        // where Storey's two bays stop, while the right end steps back from 4.8 to 1.2.
        foreach (var i in kit.Row(4, new(0, 0.4f, 0)))
            kit.Block(new(2.4f - (i * 0.6f), 3.35f, 3.8f), new(4.8f - (i * 1.2f), 0.4f, 0.4f), Brick.Darker(1 + (i % 2 * 0.08f)));
        foreach (var i in kit.Row(5, new(1.4f, 0, 0)))
        {
            foreach (var z in (ReadOnlySpan<float>)[-4.3f, 4.3f])
                kit.Beam(new(-5.8f, 6.05f, z), new(-5.8f, 8.5f, 0), 0.12f, 0.2f, Palette.Wood);
            kit.Box(new(-5.8f, 6.2f, 0), new(0.12f, 0.2f, 8), Palette.Wood);
        }
        kit.Box(new(-3, 8.5f, 0), new(6.2f, 0.2f, 0.16f), Palette.Wood);
        Scaffold(kit);
    }

    /// <summary>
    /// Lays a front wall from x -6 in bays of 3, its foot at floor. Two piers of 0.8 leave an
    /// opening of 1.4, and the piers of neighbouring bays touch, so four bays make the full 12 and
    /// two make half.
    /// </summary>
    private static void Storey(ModelKit kit, float floor, int bays)
    {
        foreach (var i in kit.Row(bays, new(3, 0, 0)))
        {
            foreach (var x in (ReadOnlySpan<float>)[-5.6f, -3.4f])
                kit.Block(new(x, floor, 3.8f), new(0.8f, 2.75f, 0.4f), Brick, 0);
            // The third bay gets no sill and becomes a doorway. With two bays i stops at 1, so the
            // upper storey has windows alone.
            if (i != 2)
                kit.Block(new(-4.5f, floor, 3.8f), new(1.4f, 0.9f, 0.4f), Brick, 0);
            kit.Block(new(-4.5f, floor + 2.25f, 3.8f), new(1.9f, 0.25f, 0.44f), Palette.Concrete, 0);
            kit.Block(new(-4.5f, floor + 2.5f, 3.8f), new(1.4f, 0.25f, 0.4f), Brick, 0);
        }
    }

    private static void Scaffold(ModelKit kit)
    {
        foreach (var z in (ReadOnlySpan<float>)[4.3f, 5.3f])
        foreach (var i in kit.Row(5, new(3, 0, 0)))
            kit.Strut(new(-6, 0, z), new(-6, 6.4f, z), 0.07f, Palette.Steel);
        foreach (var y in (ReadOnlySpan<float>)[2.6f, 5])
        {
            kit.Box(new(0, y, 4.8f), new(12.2f, 0.07f, 0.95f), Palette.Wood);
            kit.Strut(new(-6, y + 1, 5.3f), new(6, y + 1, 5.3f), 0.06f, Palette.Yellow);
        }
        kit.Strut(new(-6, 0.1f, 5.35f), new(-3, 5, 5.35f), 0.06f, Palette.Steel);
        kit.Strut(new(6, 0.1f, 5.35f), new(3, 5, 5.35f), 0.06f, Palette.Steel);
    }

    private static void BuildMixer(ModelKit kit)
    {
        // The pairs are radius and height: up the outside to the rim at 1, then down the inside to
        // 0.5, which leaves the mouth hollow.
        using (kit.At(0, 0.75f, -0.25f, pitch: 40))
            kit.Lathe(Palette.Orange, 14, (0, 0), (0.4f, 0.04f), (0.5f, 0.45f), (0.28f, 1), (0.24f, 1), (0.3f, 0.6f), (0, 0.5f));
        kit.Box(new(-0.68f, 0.95f, 0), new(0.3f, 0.5f, 0.4f), Palette.DarkSteel);
        Trestle(kit, 0, 0.75f, 1.1f, Palette.DarkSteel);
        foreach (var _ in kit.BothSides())
            kit.Cylinder(new(0.42f, 0.2f, -0.35f), new(0.52f, 0.2f, -0.35f), 0.2f, Palette.Rubber);
    }

    private static void BuildHoarding(ModelKit kit)
    {
        kit.Block(new(0, 0.1f, 0), new(3.9f, 1.8f, 0.05f), Finish.Of("#4E7D9E", 0.25f), 0);
        kit.Box(new(0, 1.6f, 0), new(3.9f, 0.18f, 0.07f), Palette.White.Flat, 0);
        // One post, at the left and sunk 0.4 into the ground. The right end stays bare, so a row
        // of panels needs no doubled posts.
        kit.Block(new(-2, -0.4f, 0), new(0.12f, 2.4f, 0.12f), Palette.Steel, 0);
    }

    private static void BuildOpenShed(ModelKit kit)
    {
        var timber = Palette.Wood.Darker(0.7f);
        kit.Block(new(0, 0, -3.5f), new(14, 3.8f, 0.15f), timber);
        foreach (var i in kit.Row(3, new(6.8f, 0, 0)))
        {
            kit.Block(new(-6.8f, 0, 3.3f), new(0.28f, 3.8f, 0.28f), timber);
            kit.Beam(new(-6.8f, 2.7f, 3.3f), new(-6.8f, 3.7f, 2.2f), 0.16f, 0.16f, timber);
            kit.Box(new(-6.8f, 3.3f, 3.55f), new(0.2f, 0.3f, 0.2f), Palette.Lit.Flat);
        }
        kit.Box(new(0, 3.7f, 3.3f), new(14, 0.3f, 0.26f), timber);
        HouseParts.GabledRoof(kit, new(0, 3.8f, 0), 14, 7, 1.8f, Finish.Of("#8A5A40", 0.2f), timber);
    }
}
