/*
 * Describes the parts of a fuel station as ready props: the roof with its pumps, the shop, the car
 * wash and the price board. Each prop joins a mesh recipe, drawn by a Build method or a lambda,
 * with plain boxes that stand for it. Nothing derives the boxes from the mesh, so a change of size
 * has to be made in both. In the recipes a Box is given by its centre and a Block by the middle of
 * its foot, which matters when heights are added up.
 */
namespace Quarnby.Content;

/// <summary>A roof with four pumps, a shop behind and a price board at the road. Lorries drive through along x.</summary>
internal static class FuelStationModels
{
    public const float RoofHeight = 5;
    /// <summary>
    /// Places the pump islands at 2.88 from the middle by two routes that must agree: BuildRoof
    /// takes 3.6 * 0.8, and Posts takes half of it, 1.8, times 1.6.
    /// </summary>
    private const float Island = 3.6f;

    /// <summary>The prices themselves are written on these dark lines.</summary>
    public static readonly Vector2 PriceLineSize = new(1.9f, 0.85f);
    public static readonly Color PriceColor = Color.Hex("#FFC46B");

    /// <summary>Each chain has its own colour.</summary>
    private static readonly Finish Brand = Palette.Red with { Paint = 1 };

    /// <summary>
    /// Has to stand above the props, like RoofSign: static fields are filled from top to bottom,
    /// and the props below read both while they are made.
    /// </summary>
    private static readonly Baking Wide = new()
    {
        Reach = 2.5f,
        LongestEdge = 4,
        SwitchAt = [30, 80, 180],
    };

    /// <summary>
    /// The board in BuildRoof has its front at 5.56 + 0.1 = 5.66, so the lettering floats 0.06
    /// before it. Its 5.6 by 1.15 leaves a margin on the board of 6.2 by 1.3.
    /// </summary>
    private static readonly Sign RoofSign = new("sign_fuel", new(0, RoofHeight + 0.55f, 5.72f), 5.6f, 1.15f);

    public static readonly Prop Roof = new(
        ModelRecipe.Make("fuel station roof", BuildRoof, Wide),
        [.. Posts(), new(new(-9, RoofHeight, -5.5f), new(9, RoofHeight + 0.9f, 5.5f))]
    )
    {
        // The last box spans heights 5 to 5.9, as the slab does in BuildRoof. The second sign is
        // the first turned by 180 degrees, to match the board that the recipe repeats at the back.
        Layer = "Buildings",
        Light = LampLight.Street with { Position = new(0, RoofHeight - 0.1f, 0), Height = RoofHeight, Halo = 0 },
        Signs = [RoofSign, RoofSign.On(new(default, 180))],
    };

    /// <summary>
    /// The box follows the walls, 13 by 7, and not the roof, which juts out beyond them.
    /// </summary>
    public static readonly Prop Shop = new(ModelRecipe.Make("fuel station shop", BuildShop, Wide), Prop.Upright(13, 3.9f, 7))
    {
        Layer = "Buildings",
    };

    /// <summary>Driven through along z, between brushes.</summary>
    public static readonly Prop CarWash = new(
        ModelRecipe.Make("car wash", BuildCarWash, Wide),
        Prop.Standing(-2.4f, 0, 0.5f, 3.6f, 8),
        Prop.Standing(2.4f, 0, 0.5f, 3.6f, 8)
    )
    {
        Layer = "Buildings",
        Light = LampLight.Street with { Position = new(0, 3.4f, 0), Height = 3.4f, Radius = 8, Halo = 0 },
    };

    public static readonly Prop PriceBoard = new(
        ModelRecipe.Make(
            "price board",
            static kit =>
            {
                kit.Block(new(0, -0.3f, 0), new(2.4f, 0.5f, 0.8f), Palette.Concrete, 0.03f);
                // Foot at 0.2 and 6.6 high, so the top is at 6.8, the height of the prop's box.
                kit.Block(new(0, 0.2f, 0), new(2, 6.6f, 0.4f), Brand, 0.05f);
                kit.Box(new(0, 5.8f, 0), new(2.3f, 1.7f, 0.55f), Palette.White, 0.06f);
                foreach (var _ in kit.Round(2))
                {
                    // A drop, pointed at 6.5, widest at 5.55 and cut flat at 5.28.
                    kit.Plate(
                        Brand.Flat,
                        Facing.Front,
                        0.7f,
                        0,
                        new(0, 6.5f),
                        new(0.3f, 5.9f),
                        new(0.36f, 5.55f),
                        new(0.2f, 5.28f),
                        new(-0.2f, 5.28f),
                        new(-0.36f, 5.55f),
                        new(-0.3f, 5.9f)
                    );
                    // The dark plates are 0.06 thick around z = 0.2, so their faces lie at 0.23,
                    // just behind the 0.24 that PriceLineAt gives for the writing.
                    for (var line = 0; line < 2; line++)
                        kit.Box(PriceLineAt(line) with { Z = 0.2f }, new(PriceLineSize, 0.06f), Palette.DarkSteel.Flat, 0);
                }
            },
            Wide
        ),
        Prop.Upright(2.2f, 6.8f, 0.6f)
    )
    {
        Layer = "Buildings",
    };

    public static Vector3 PriceLineAt(int line) => new(0, 4.2f - line, 0.24f);

    private static IEnumerable<Bounds> Posts()
    {
        foreach (var x in (float[])[-5, 5])
        foreach (var z in (float[])[-Island / 2, Island / 2])
            yield return Prop.Standing(x, z * 1.6f, 3.4f, 1.9f, 1.1f);
    }

    private static void BuildRoof(ModelKit kit)
    {
        kit.Box(new(0, RoofHeight + 0.45f, 0), new(18, 0.9f, 11), Palette.White, 0.08f);
        // Sticks out 0.04 on each side, so the coloured band doesn't share a surface with the
        // white slab and flicker.
        kit.Box(new(0, RoofHeight + 0.45f, 0), new(18.08f, 0.36f, 11.08f), Brand, 0.02f);
        // Only one half is written; the second round draws it again turned by half a circle. Two
        // islands a round make the four pumps.
        foreach (var _ in kit.Round(2))
        {
            kit.Box(new(0, RoofHeight + 0.55f, 5.56f), new(6.2f, 1.3f, 0.2f), Brand, 0.04f);
            foreach (var x in (ReadOnlySpan<float>)[-5, 5])
                using (kit.At(x, 0, Island * 0.8f))
                {
                    kit.Block(new(0, -0.1f, 0), new(4, 0.27f, 1.2f), Palette.Concrete, 0.05f);
                    // Starts inside the kerb, whose top is at 0.17, and ends at 5.1, a little
                    // inside the roof, so no gap shows at either end.
                    kit.Block(new(0, 0.1f, 0), new(0.45f, RoofHeight, 0.45f), Palette.White, 0.04f);
                    Pump(kit, 1.1f);
                    kit.Block(new(-1.2f, 0.15f, 0), new(0.4f, 0.8f, 0.4f), Brand, 0.05f);
                }
            // The lamps hang 0.05 below the slab, four to each half.
            foreach (var x in (ReadOnlySpan<float>)[-6, -2, 2, 6])
                kit.Box(new(x, RoofHeight - 0.02f, 2), new(1.6f, 0.06f, 0.5f), (Finish.Of("#FFEFC9", 0.5f) with { Glow = 1 }).Flat, 0);
        }
    }

    private static void Pump(ModelKit kit, float x)
    {
        kit.Block(new(x, 0.15f, 0), new(0.95f, 1.55f, 0.6f), Palette.White, 0.06f);
        kit.Block(new(x, 1.7f, 0), new(1, 0.26f, 0.64f), Brand, 0.05f);
        foreach (var side in kit.Round(2))
        {
            // The half turn goes around the island's middle and not the pump's, so x changes sign
            // to land on the same pump. The offsets from it keep theirs, which puts hose and
            // nozzle on the right of whichever side one faces.
            var at = side == 0 ? x : -x;
            // The body's face is at 0.3, so these thin panels stand out by 0.025 and stay visible.
            kit.Box(new(at, 1.35f, 0.31f), new(0.6f, 0.36f, 0.03f), Palette.Glass with { Glow = 0.5f }, 0);
            kit.Box(new(at, 0.6f, 0.31f), new(0.75f, 0.7f, 0.03f), Brand.Flat, 0);
            kit.Box(new(at + 0.56f, 0.95f, 0.1f), new(0.12f, 0.4f, 0.16f), Palette.DarkSteel, 0.02f);
            // From the top of the pump down to 0.55 and up again to the nozzle, so that it sags.
            kit.Tube(
                Palette.Rubber,
                0.035f,
                6,
                new(at + 0.45f, 1.7f, 0.1f),
                new(at + 0.8f, 1.2f, 0.14f),
                new(at + 0.8f, 0.55f, 0.16f),
                new(at + 0.58f, 0.8f, 0.1f)
            );
        }
    }

    private static void BuildShop(ModelKit kit)
    {
        // Half the depth, and so the z of the front wall: the walls get 2 * front = 7, and
        // windows, door and step are placed from it.
        const float front = 3.5f,
            height = 3.5f;
        HouseParts.Walls(kit, default, new(13, height, 2 * front), Finish.Of("#F2EEE4"));
        // Its middle is shifted by 0.3, so the roof reaches 0.8 past the front wall but only 0.2
        // past the back.
        kit.Box(new(0, height + 0.25f, 0.3f), new(13.6f, 0.7f, 8), Brand, 0.05f);
        kit.Box(new(0, height + 0.64f, 0.3f), new(13.2f, 0.12f, 7.6f), Palette.Plinth, 0);
        foreach (var x in (ReadOnlySpan<float>)[-4.6f, -1.2f])
            kit.Window(new(x, 1.65f, front), 3.1f, 2.2f, HouseParts.Frame, Palette.Glass with { Glow = 0.85f }, columns: 2);
        HouseParts.Door(kit, new(1.8f, 0.1f, front), Palette.Teal);
        kit.Window(new(4.4f, 1.8f, front), 2.8f, 1.6f, HouseParts.Frame, Palette.Glass with { Glow = 0.85f }, columns: 2);
        // Its top is at -0.6 + 0.72 = 0.12, the height on which the machine and the bottles below
        // stand.
        kit.Block(new(0, -0.6f, front + 0.8f), new(13, 0.72f, 1.7f), Palette.Concrete, 0.03f);
        // Bottles of gas and a machine with drinks.
        kit.Block(new(3.4f, 0.12f, front + 0.5f), new(0.9f, 1.9f, 0.7f), Palette.Blue, 0.05f);
        kit.Box(new(3.4f, 1.25f, front + 0.86f), new(0.7f, 1, 0.03f), Palette.Lit with { Gloss = 0.5f, Glow = 0.8f }, 0);
        // Bottles 0.36 wide at steps of 0.42, so they nearly touch; even ones are orange, odd ones
        // red.
        foreach (var i in kit.Row(4, new(0.42f, 0, 0)))
            kit.Cylinder(
                new(4.6f, 0.12f, front + 0.5f),
                new(4.6f, 0.95f, front + 0.5f),
                0.18f,
                i % 2 == 0 ? Palette.Orange : Palette.Red,
                10,
                0.05f
            );
        kit.Block(new(-3, height + 0.65f, -1), new(1.8f, 1, 1.4f), Palette.Steel, 0.04f);
    }

    private static void BuildCarWash(ModelKit kit)
    {
        const float height = 3.5f;
        var brush = Finish.Of("#3C7FB8", 0.1f);
        kit.Block(new(0, -0.2f, 0), new(4.6f, 0.24f, 8.4f), Palette.Concrete, 0);
        // Only the side at positive x is written, and the kit mirrors it.
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new(2.4f, 0, 0), new(0.24f, 0.9f, 8), Palette.White, 0.02f);
            kit.Box(new(2.4f, 2, 0), new(0.08f, 2.2f, 7.8f), Palette.Glass, 0);
            // Posts at -3.9, -1.3, 1.3 and 3.9 along the way through.
            foreach (var i in kit.Row(4, new(0, 0, 2.6f)))
                kit.Block(new(2.4f, 0, -3.9f), new(0.26f, height, 0.2f), Palette.White, 0);
            // The brush reaches in to 1.75 - 0.5 = 1.25, which leaves 2.5 free between the pair. A
            // thin shaft takes it from 2.7 up to the roof.
            kit.Cylinder(new(1.75f, 0.25f, -1), new(1.75f, 2.7f, -1), 0.5f, brush, 9, 0.05f);
            kit.Cylinder(new(1.75f, 2.7f, -1), new(1.75f, height, -1), 0.06f, Palette.Steel, 6, 0);
            kit.Block(new(2.75f, 0, 4.3f), new(0.2f, 1, 0.2f), Palette.Yellow, 0.02f);
        }
        // Centred 0.3 above the posts and 0.6 thick, so its underside rests on their tops at 3.5.
        kit.Box(new(0, height + 0.3f, 0), new(5.4f, 0.6f, 8.5f), Brand, 0.05f);
        kit.Box(new(0, height + 0.62f, 0), new(5, 0.08f, 8.1f), Palette.White, 0);
        // Three drops over the way in.
        foreach (var i in kit.Row(3, new(0.7f, 0, 0)))
            using (kit.At(-0.7f, height + 1.1f, 3.9f, pitch: 90))
                kit.Lathe(Palette.White with { Glow = 0.4f }, 9, (0, -0.06f), (0.24f, -0.06f), (0.24f, 0.06f), (0, 0.06f));
    }
}
