/*
 * Holds small town props: a shop front to lay on a block, a table with a parasol, a kiosk and a
 * playground. Each has a Build method that draws it and a static Prop made when the class is first
 * used; Small gives the last three their shared layer and solidity. Parts in Cloth take the paint
 * of the placed prop. OnKiosk and OnShopFront make signs that fit the boards drawn here, so boards
 * and signs have to be moved together.
 */
namespace Quarnby.Content;

/// <summary>What stands before shops and behind blocks of flats.</summary>
internal static class TownProps
{
    /// <summary>
    /// ShopFront and Small read this while the static fields are being set, so it must stay above
    /// the props.
    /// </summary>
    private static readonly Baking Near = new()
    {
        Reach = 0.8f,
        DropShare = 0.5f,
        LongestEdge = 6,
        SwitchAt = [16, 40, 80],
    };
    private static readonly Finish Cloth = Finish.Of("#B4603F") with { Paint = 1 };

    /// <summary>Eight metres of shop, laid on the ground floor of a block.</summary>
    public static readonly Prop ShopFront = new(ModelRecipe.Make("shop front", BuildShopFront, Near with { SwitchAt = [25, 60, 120] }));

    /// <summary>
    /// The solid box covers only the table top, 1 m wide. The parasol, with a radius of 1.35 m, and
    /// most of the chairs lie outside it.
    /// </summary>
    public static readonly Prop Table = Small("table with a parasol", BuildTable, Prop.Upright(1, 0.8f, 1)) with
    {
        Topples = true,
        Fades = true,
    };
    public static readonly Prop Kiosk = Small("kiosk", BuildKiosk, Prop.Upright(2.6f, 2.6f, 2)) with
    {
        Signs = [OnKiosk("sign_newspapers")],
    };
    /// <summary>
    /// The first box is the tower. The next two follow the slide in steps, with the chute's height
    /// at their middles: about 1.1 at z = 1.2 and 0.5 at z = 2.3. The last two are the ends of the
    /// swing frame, which leaves the space between them open.
    /// </summary>
    public static readonly Prop Playground = Small(
        "playground",
        BuildPlayground,
        Prop.Standing(2.5f, 0, 1.2f, 2, 1.2f),
        Prop.Standing(2.5f, 1.2f, 0.7f, 1.1f, 1.2f),
        Prop.Standing(2.5f, 2.3f, 0.7f, 0.5f, 1),
        Prop.Standing(-3.6f, 0, 0.15f, 2, 1.6f),
        Prop.Standing(-0.6f, 0, 0.15f, 2, 1.6f)
    );

    /// <summary>
    /// The board's face is at z = 1.12, so the lettering floats 0.04 m before it. OnShopFront keeps
    /// 0.05 m in the same way; a deeper board would hide the text.
    /// </summary>
    public static Sign OnKiosk(string key) => new(key, new(0, 2.42f, 1.16f), 2.2f, 0.45f);

    public static Sign OnShopFront(string key) => new(key, new(0, 3.3f, 1.3f), 6, 0.72f);

    private static Prop Small(string name, Action<ModelKit> build, params Bounds[] solids) =>
        new(ModelRecipe.Make(name, build, Near), solids) { Layer = "PropsSmall", IsSolidOnlyNearby = true };

    private static void BuildShopFront(ModelKit kit)
    {
        // Its face is at z = 0.3, where the windows and the door are set. The back reaches 0.1 m
        // behind z = 0, into the wall it is laid on.
        kit.Block(new(0, -0.8f, 0.1f), new(8, 4.2f, 0.4f), HouseParts.Frame, 0.03f);
        // Far enough out to be seen below the balconies.
        kit.Box(new(0, 3.3f, 0.6f), new(8.1f, 0.76f, 1.3f), Cloth, 0.03f);
        foreach (var x in (ReadOnlySpan<float>)[-2.3f, 2.3f])
            kit.Window(new(x, 1.6f, 0.3f), 2.8f, 2.1f, Cloth, Palette.Glass with { Glow = 0.8f }, hasSill: false);
        HouseParts.Door(kit, new(0, 0.05f, 0.3f), Cloth);
        // Both counts are odd, so the awning begins and ends in Cloth. The width follows the
        // count: 11 stripes of 0.7 m have their middles from x = -3.5 to 3.5, and 5 wider ones
        // cover the same 7.7 m.
        var stripes = kit.Level < 2 ? 11 : 5;
        using (kit.At(0, 2.92f, 1.2f, pitch: 25))
            foreach (var i in kit.Row(stripes, new(7.7f / stripes, 0, 0)))
                kit.Box(new((3.85f / stripes) - 3.85f, 0, 0.5f), new(7.7f / stripes, 0.08f, 1), i % 2 == 0 ? Cloth : HouseParts.Frame, 0);
    }

    private static void BuildTable(ModelKit kit)
    {
        kit.Strut(default, new(0, 2.4f, 0), 0.06f, Palette.White);
        // The pairs are radius and height. The outline starts and ends at radius 0, which closes
        // the parasol below as well, where people look up at it.
        kit.Lathe(Cloth, 8, (0, 2.12f), (1.35f, 2.05f), (1.35f, 2.17f), (0, 2.65f));
        kit.Cylinder(new(0, 0.72f, 0), new(0, 0.77f, 0), 0.48f, Palette.White, 10, 0);
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new(0.85f, 0, 0), new(0.4f, 0.45f, 0.42f), Palette.Wood, 0);
            kit.Block(new(1.06f, 0.45f, 0), new(0.05f, 0.45f, 0.42f), Palette.Wood, 0);
        }
    }

    private static void BuildKiosk(ModelKit kit)
    {
        kit.Block(new(0, -0.3f, 0), new(2.6f, 2.5f, 2), Cloth, 0.04f);
        kit.Box(new(0, 2.42f, 0), new(2.9f, 0.5f, 2.24f), Cloth, 0.04f);
        kit.Tapered(new(0, 2.9f, 0), new(3.3f, 0.46f, 2.7f), new(0.3f), HouseParts.Slate, 0.03f);
        kit.Window(new(0, 1.55f, 1), 2.1f, 1, HouseParts.Frame, Palette.Glass with { Glow = 0.8f }, columns: 3);
        ReadOnlySpan<Finish> covers = [Palette.Red, Palette.White, Palette.Yellow, Palette.Blue, Palette.Cream];
        // The 2 is the middle index of five covers and centres the row, from x = -0.88 to 0.88. It
        // has to change with the number of covers.
        for (var i = 0; i < covers.Length; i++)
            kit.Box(new((i - 2) * 0.44f, 0.62f, 1.03f), new(0.34f, 0.46f, 0.04f), covers[i].Flat, 0);
    }

    private static void BuildPlayground(ModelKit kit)
    {
        kit.Block(new(0, -0.5f, 0), new(9, 0.62f, 6), Finish.Of("#C9B080", 0), 0.04f);
        // Legs start 1 m before and behind the bar and meet at its height of 2.5, one pair at each
        // end.
        foreach (var x in (ReadOnlySpan<float>)[-3.6f, -0.6f])
        foreach (var z in (ReadOnlySpan<float>)[-1, 1])
            kit.Strut(new(x, 0, z), new(x, 2.5f, 0), 0.11f, Palette.Red);
        kit.Strut(new(-3.7f, 2.5f, 0), new(-0.5f, 2.5f, 0), 0.12f, Palette.Yellow);
        // The seats hang at x = -2.7 and -1.5, evenly about -2.1, the middle between the two pairs
        // of legs.
        foreach (var _ in kit.Row(2, new(1.2f, 0, 0)))
        {
            kit.Box(new(-2.7f, 0.6f, 0), new(0.55f, 0.05f, 0.25f), Palette.Blue, 0);
            foreach (var x in (ReadOnlySpan<float>)[-2.95f, -2.45f])
                kit.Strut(new(x, 0.6f, 0), new(x, 2.5f, 0), 0.03f, Palette.DarkSteel);
        }
        // From here on x = 0 is the middle of the tower, until the method ends. Swing parts must
        // therefore be drawn before this line.
        using var slide = kit.At(2.5f, 0, 0);
        // Quarter turns make four posts out of one corner. They end at 2.6, exactly where the roof
        // begins.
        foreach (var _ in kit.Round(4))
            kit.Strut(new(0.55f, 0, 0.55f), new(0.55f, 2.6f, 0.55f), 0.1f, Palette.Wood);
        kit.Box(new(0, 1.4f, 0), new(1.2f, 0.1f, 1.2f), Palette.Wood, 0);
        kit.Tapered(new(0, 2.95f, 0), new(1.7f, 0.7f, 1.7f), new(0.05f), Palette.Red, 0);
        kit.Beam(new(0, 1.4f, 0.6f), new(0, 0.2f, 2.8f), 0.7f, 0.1f, Palette.Yellow);
    }
}
