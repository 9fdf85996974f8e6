/*
 * Builds the lamps, wall pieces and edit backdrop that flats place in their rooms. Each prop pairs
 * a name with a build method that draws into a ModelKit around the point where the prop is fixed.
 * Ceiling pieces start at y = 0 and go down; wall pieces start at z = 0 and come forward along +Z,
 * so a flat puts them on a wall's surface and turns them to face the room. Photos and Triptych
 * share Print for their framed pictures.
 */
namespace Quarnby.Content;

/// <summary>What comes with a flat, on its ceilings and walls.</summary>
internal static class FlatFittings
{
    private static readonly Finish Brass = Finish.Of("#C9A24B", 0.6f),
        Frame = Finish.Of("#5A3D2E").Flat,
        Mount = Finish.Of("#FBF8F0", 0).Flat,
        Flame = Palette.Lit.Flat with { Glow = 0.6f };

    /// <summary>
    /// Pendant drops the lamp's own light because FlatScene.Light adds a separate LampSource for
    /// each lamp, which stays when the ceiling is taken off.
    /// </summary>
    public static readonly Prop Bulb = Furnishing.Hanging("bare bulb", BuildBulb),
        Pendant = RoomLamps.Ceiling with { Light = null },
        Chandelier = Furnishing.Hanging("chandelier", BuildChandelier),
        Mailbox = Furnishing.Hanging("flat's mailbox", BuildMailbox),
        Clock = Furnishing.Hanging("wall clock", BuildClock),
        Photos = Furnishing.Hanging("photos", BuildPhotos),
        Triptych = Furnishing.Hanging("triptych", BuildTriptych);

    public static readonly Prop Backdrop = new(
        ModelRecipe.Make(
            "flat's backdrop",
            BuildBackdrop,
            new()
            {
                Levels = 1,
                LongestEdge = 1000,
                StandsOnGround = false,
            }
        )
    )
    {
        Layer = Furnishing.Layer,
        CastsShadow = false,
    };

    /// <summary>
    /// The profile runs from radius 70 to the centre at one height, so it makes a flat eight-sided
    /// disc, wide enough to lie under a whole flat.
    /// </summary>
    private static void BuildBackdrop(ModelKit kit) => kit.Lathe(Finish.Of("#39424F", 0).Flat, 8, (70, 0), (0, 0));

    private static void BuildBulb(ModelKit kit)
    {
        kit.Lathe(Palette.Plastic.Flat, 8, (0, -0.42f), (0.025f, -0.42f), (0.025f, -0.35f), (0.006f, -0.33f), (0.006f, -0.03f), (0.06f, 0));
        kit.Ball(new(0, -0.47f, 0), new Vector3(0.05f, 0.065f, 0.05f), Flame);
    }

    private static void BuildChandelier(ModelKit kit)
    {
        kit.Lathe(Brass, 8, (0, -0.62f), (0.07f, -0.52f), (0.03f, -0.42f), (0.012f, -0.3f), (0.012f, -0.05f), (0.1f, 0));
        // Round turns the kit for each pass, so one arm with its candle and drop is written once,
        // at +Z, and comes out eight times.
        foreach (var _ in kit.Round(8))
        {
            kit.Tube(Brass, 0.012f, 4, new(0, -0.5f, 0.04f), new(0, -0.58f, 0.25f), new(0, -0.54f, 0.42f), new(0, -0.44f, 0.45f));
            kit.Cylinder(new(0, -0.44f, 0.45f), new(0, -0.31f, 0.45f), 0.07f, Flame, 6, 0, 0.04f);
            kit.Ball(new(0, -0.64f, 0.27f), new Vector3(0.02f, 0.05f, 0.02f), Flame, 3);
        }
    }

    private static void BuildMailbox(ModelKit kit)
    {
        kit.Box(new(0, 0, 0.05f), new(0.34f, 0.42f, 0.1f), Palette.Blue);
        kit.Box(new(0, 0.2f, 0.06f), new(0.37f, 0.05f, 0.13f), Brass, 0.01f);
        kit.Box(new(0, 0.11f, 0.1f), new(0.24f, 0.025f, 0.006f), Palette.Plastic.Flat, 0);
        kit.Box(new(0, -0.05f, 0.1f), new(0.18f, 0.12f, 0.008f), Mount, 0);
        // A V across the white plate, whose front is at z = 0.104; at 0.105 the line stands out
        // from it instead of sinking in.
        kit.Tube(Palette.Red.Flat, 0.005f, 4, new(-0.085f, 0.005f, 0.105f), new(0, -0.06f, 0.105f), new(0.085f, 0.005f, 0.105f));
    }

    private static void BuildClock(ModelKit kit)
    {
        kit.Cylinder(default, new(0, 0, 0.04f), 0.2f, Frame, 20);
        // The dial is 0.005 deeper than the frame, so it shows in front of it and leaves a rim
        // 0.03 wide.
        kit.Cylinder(default, new(0, 0, 0.045f), 0.17f, Mount, 20, 0);
        // One bent tube makes both hands, with the middle point at the centre: the left arm is
        // about 0.14 long, the right one about 0.09.
        kit.Tube(Palette.Plastic.Flat, 0.008f, 4, new(-0.11f, 0.09f, 0.05f), new(0, 0, 0.05f), new(0.08f, 0.05f, 0.05f));
        // Round turns about the upright axis, so the pitch lays that circle into the plane of the
        // dial before the twelve marks are set.
        using (kit.At(0, 0, 0.047f, pitch: 90))
            foreach (var _ in kit.Round(12))
                kit.Box(new(0, 0, 0.15f), new(0.01f, 0.004f, 0.025f), Frame, 0);
    }

    private static void BuildPhotos(ModelKit kit)
    {
        // The three frames keep gaps of 0.08 and reach from -0.58 to 0.58, so the group needs 1.16
        // of free wall.
        Print(kit, new(-0.42f, 0.04f, 0), new(0.32f, 0.42f), "#D9B98C", "#7A5B40");
        Print(kit, new(0.02f, -0.03f, 0), new(0.4f, 0.3f), "#9CC4D6", "#5E7F3E");
        Print(kit, new(0.44f, 0.06f, 0), new(0.28f, 0.36f), "#F0A860", "#2F7F83");
    }

    private static void BuildTriptych(ModelKit kit)
    {
        // Panels 0.62 wide at steps of 0.72 leave gaps of 0.1 and take up 2.06 of wall in all.
        Print(kit, new(-0.72f, 0, 0), new(0.62f, 0.8f), "#F2D49B", "#C9794F");
        Print(kit, default, new(0.62f, 0.8f), "#F0A860", "#8A3B45");
        Print(kit, new(0.72f, 0, 0), new(0.62f, 0.8f), "#44587A", "#27363F");
    }

    /// <summary>Hills under a sun, framed.</summary>
    private static void Print(ModelKit kit, Vector3 middle, Vector2 size, string sky, string land)
    {
        using var _ = kit.At(middle);
        // Half the picture's width and height, which the sun and hills are scaled by. A print of
        // 0.62 by 0.8 gets about 0.23 and 0.30, leaving a border around the picture.
        var (x, y) = (size.X * 0.37f, size.Y * 0.38f);
        // Frame, mount, sky and sun end at 0.024, 0.026, 0.028 and 0.03. Each must stay in front
        // of the one before, or their faces would coincide and flicker.
        kit.Box(new(0, 0, 0.012f), new(size, 0.024f), Frame, 0);
        kit.Box(new(0, 0, 0.014f), new(size - new Vector2(0.04f), 0.024f), Mount, 0);
        kit.Box(new(0, 0, 0.016f), new(2 * x, 2 * y, 0.024f), Finish.Of(sky, 0).Flat, 0);
        kit.Cylinder(new(x * 0.35f, y * 0.4f, 0), new(x * 0.35f, y * 0.4f, 0.03f), x * 0.25f, Mount, 10, 0);
        using (kit.At(0, 0, 0.03f))
            kit.Plate(
                Finish.Of(land, 0).Flat,
                Facing.Front,
                0.006f,
                0,
                new(-x, -y),
                new(-x, -y * 0.2f),
                new(-x * 0.4f, y * 0.2f),
                new(x * 0.3f, -y * 0.4f),
                new(x, -y * 0.1f),
                new(x, -y)
            );
    }
}
