/*
 * Builds the item models from code. Each model field holds what Small makes from a name and a
 * build method, which draws on the ModelKit it is given. Round things are profiles turned on a
 * lathe, written as (radius, height) pairs, and Band, Cap and Emblem add labels, lids and badges.
 * Labels stand a little outside the body, as two surfaces in the same place would flicker.
 * ItemCatalog repeats the sizes by hand, so a changed shape may need a new size there.
 */
namespace Quarnby.Content;

/// <summary>What goes into the bag. Each stands on its origin with its front to +z, a little stouter than life, like the hands that hold it.</summary>
public static class ItemModels
{
    private const int Sides = 12;

    /// <summary>
    /// Static fields are set from top to bottom, so these stand above the models, whose build
    /// methods use them.
    /// </summary>
    private static readonly Finish Foil = Finish.Of("#D9DDE0", 0.8f),
        Brass = Finish.Of("#E0B040", 0.7f),
        Paper = Finish.Of("#F4EEDF"),
        Tobacco = Finish.Of("#6B4226", 0.15f),
        Filter = Finish.Of("#D99A4E"),
        Ember = Finish.Of("#FF5A1F") with { Glow = 1 };

    /// <summary>
    /// 0.25 high and, without its label, 2 × 0.038 = 0.076 wide: the size given in ItemCatalog.
    /// </summary>
    public static readonly Model Beer = Small("beer", BuildBeer);
    public static readonly Model Water = Small("water", BuildWater);
    public static readonly Model Kvass = Small("kvass", BuildKvass);
    public static readonly Model EnergyDrink = Small("energy_drink", BuildEnergyDrink);
    public static readonly Model Coffee = Small("coffee", BuildCoffee);
    public static readonly Model GreenTea = Small("green_tea", BuildGreenTea);
    public static readonly Model Cigarettes = Small("cigarettes", BuildCigarettes);
    public static readonly Model Cigar = Small("cigar", BuildCigar);
    public static readonly Model Samsa = Small("samsa", BuildSamsa);
    public static readonly Model Chocolate = Small("chocolate", BuildChocolate);
    public static readonly Model Seeds = Small("seeds", BuildSeeds);
    public static readonly Model ToyPumpjack = Small("toy_pumpjack", BuildToyPumpjack);
    public static readonly Model Carton = Small("carton", BuildCarton);

    /// <summary>These two lie along y, from the lips at the origin to the ember.</summary>
    public static readonly Model LitCigarette = Small("lit_cigarette", static kit => Lit(kit, Paper, Filter, 0.0055f, 0.125f));
    public static readonly Model LitCigar = Small("lit_cigar", static kit => Lit(kit, Tobacco, Tobacco.Darker(0.8f), 0.012f, 0.15f));

    private static Model Small(string name, Action<ModelKit> build) =>
        ModelRecipe.Make(
            "item_" + name,
            build,
            new()
            {
                Reach = 0.04f,
                Levels = 1,
                StandsOnGround = false,
            }
        );

    /// <summary>
    /// An open strip without top or bottom. Its radius has to be a little more than that of the
    /// body under it, or the label sinks in; topRadius lets it follow a sloping side.
    /// </summary>
    private static void Band(ModelKit kit, Finish finish, float radius, float from, float to, float? topRadius = null) =>
        kit.Lathe(finish, Sides, (radius, from), (topRadius ?? radius, to));

    /// <summary>
    /// The profile starts and ends at radius 0, which closes both ends.
    /// </summary>
    private static void Cap(ModelKit kit, Finish finish, float radius, float from, float to) =>
        kit.Lathe(finish, 8, (0, from), (radius, from), (radius, to), (0, to));

    /// <summary>
    /// A disc facing front, sunk 0.008 behind the given front so that its rim meets a curved body.
    /// On the beer label, of radius 0.039, the surface at the disc's edge, 0.021 to the side, has
    /// fallen back to about 0.033; the disc reaches back to 0.031, so no gap shows.
    /// </summary>
    private static void Emblem(ModelKit kit, Finish finish, float height, float front, float radius) =>
        kit.Cylinder(new(0, height, front - 0.008f), new(0, height, front + 0.002f), radius, finish, 8, 0);

    private static void BuildBeer(ModelKit kit)
    {
        var glass = Finish.Of("#6E3A14", 0.9f);
        // Starts on the axis to close the base and stays open at the top, where the cap, which
        // begins at 0.238, hides the edge at 0.24.
        kit.Lathe(glass, Sides, (0, 0), (0.036f, 0), (0.038f, 0.01f), (0.038f, 0.135f), (0.017f, 0.18f), (0.014f, 0.24f));
        Band(kit, Palette.Cream, 0.039f, 0.035f, 0.115f);
        // Narrows with the neck: the glass is 0.0165 wide in radius at 0.19 and about 0.0153 at
        // 0.215, so the band stands out by 0.001 at both ends.
        Band(kit, Palette.Red, 0.0175f, 0.19f, 0.215f, 0.0163f);
        Emblem(kit, Palette.Red, 0.075f, 0.039f, 0.021f);
        Cap(kit, Brass, 0.017f, 0.238f, 0.25f);
    }

    private static void BuildWater(ModelKit kit)
    {
        var plastic = Finish.Of("#A5D8F0", 0.9f);
        // The dip to 0.033 makes a waist. The label sits above it, on the straight part from 0.07
        // to 0.165.
        kit.Lathe(
            plastic,
            Sides,
            (0, 0),
            (0.036f, 0),
            (0.038f, 0.04f),
            (0.033f, 0.055f),
            (0.038f, 0.07f),
            (0.038f, 0.165f),
            (0.016f, 0.212f)
        );
        Band(kit, Finish.Of("#2878C8", 0.4f), 0.039f, 0.09f, 0.15f);
        Emblem(kit, Palette.White, 0.12f, 0.039f, 0.017f);
        Cap(kit, Palette.Blue, 0.018f, 0.21f, 0.23f);
    }

    private static void BuildKvass(ModelKit kit)
    {
        var amber = Finish.Of("#A85A16", 0.85f);
        kit.Lathe(amber, Sides, (0, 0), (0.043f, 0), (0.049f, 0.02f), (0.049f, 0.12f), (0.038f, 0.155f), (0.018f, 0.182f));
        // Keeps to the straight part of the body, from 0.02 to 0.12, as a band of one radius can't
        // follow the curves beyond.
        Band(kit, Finish.Of("#F2C23D", 0.3f), 0.05f, 0.04f, 0.11f);
        Emblem(kit, Tobacco, 0.075f, 0.05f, 0.023f);
        Cap(kit, Finish.Of("#3E8E5A", 0.4f), 0.02f, 0.18f, 0.2f);
    }

    private static void BuildEnergyDrink(ModelKit kit)
    {
        // After the rim at 0.17 the profile turns back down to 0.165, which gives a sunken lid.
        kit.Lathe(Foil, Sides, (0, 0), (0.027f, 0), (0.033f, 0.012f), (0.033f, 0.155f), (0.027f, 0.17f), (0.024f, 0.165f), (0, 0.165f));
        // The blue coat lies 0.0007 outside the can, and the green stripe 0.0006 outside the coat.
        Band(kit, Finish.Of("#20264A", 0.7f), 0.0337f, 0.014f, 0.153f);
        Band(kit, Finish.Of("#9BE22D", 0.6f), 0.0343f, 0.018f, 0.034f);
        Vector2[] bolt =
        [
            new(-0.01f, 0.14f),
            new(0.015f, 0.088f),
            new(0.002f, 0.088f),
            new(0.01f, 0.045f),
            new(-0.015f, 0.102f),
            new(-0.002f, 0.102f),
        ];
        // The shift ends with this block, so the tab on the lid is placed from the can's own
        // origin again.
        using (kit.At(0, 0, 0.032f))
            kit.Plate(Finish.Of("#FFE03D", 0.5f), Facing.Front, 0.007f, 0, bolt);
        kit.Box(new(0, 0.167f, 0.004f), new(0.011f, 0.003f, 0.024f), Palette.Steel, 0);
    }

    private static void BuildCoffee(ModelKit kit)
    {
        kit.Lathe(Paper, Sides, (0, 0), (0.031f, 0), (0.045f, 0.125f));
        // Follows the cup's slope: the paper has a radius of about 0.035 at the lower edge and
        // 0.0413 at the upper, and the band is some 0.0015 wider at both.
        Band(kit, Finish.Of("#A9713F"), 0.0365f, 0.035f, 0.092f, 0.0428f);
        Emblem(kit, Tobacco, 0.064f, 0.041f, 0.017f);
        // Begins 0.003 below the cup's open top and is wider than it, so the edge of the paper is
        // hidden inside the lid.
        kit.Lathe(
            Finish.Of("#3A2A22", 0.4f),
            Sides,
            (0, 0.122f),
            (0.048f, 0.122f),
            (0.048f, 0.132f),
            (0.041f, 0.134f),
            (0.038f, 0.146f),
            (0, 0.143f)
        );
    }

    private static void BuildGreenTea(ModelKit kit)
    {
        var china = Finish.Of("#F4F1E8", 0.8f);
        // Runs up the outside to the rim at 0.075 and then back down inside, which gives the china
        // its thickness. The inner wall stops at 0.06, just under the tea.
        kit.Lathe(
            china,
            Sides,
            (0, 0),
            (0.028f, 0),
            (0.028f, 0.01f),
            (0.052f, 0.034f),
            (0.064f, 0.075f),
            (0.059f, 0.075f),
            (0.055f, 0.06f)
        );
        // Goes from the edge to the axis, as the top of Cap does, so that it faces up. Its radius
        // is a little more than the inner wall's there, so no gap is left around the tea.
        kit.Lathe(Finish.Of("#A9B83E", 0.9f), Sides, (0.056f, 0.061f), (0, 0.061f));
        Band(kit, Finish.Of("#24509A", 0.8f), 0.0558f, 0.044f, 0.066f, 0.0624f);
        kit.Ball(new(0.014f, 0.062f, 0.004f), new Vector3(0.02f, 0.003f, 0.01f), Finish.Of("#3F7A2E"), 3);
    }

    private static void BuildCigarettes(ModelKit kit)
    {
        kit.Block(default, new(0.07f, 0.095f, 0.028f), Paper, 0.002f);
        kit.Block(new(0, 0.058f, 0), new(0.072f, 0.038f, 0.03f), Palette.Teal, 0.002f);
        Emblem(kit, Brass, 0.032f, 0.014f, 0.014f);
        // Where each one stands and how far it is pulled out. The last 0.018 is filter: a top of
        // 0.135 means paper up to 0.117. The lower ends, at 0.09, are hidden in the pack.
        foreach (var (x, top) in ((float, float)[])[(-0.02f, 0.112f), (-0.004f, 0.135f), (0.012f, 0.12f)])
        {
            kit.Cylinder(new(x, 0.09f, 0), new(x, top - 0.018f, 0), 0.0065f, Paper, 6, 0);
            kit.Cylinder(new(x, top - 0.018f, 0), new(x, top, 0), 0.0065f, Filter, 6, 0);
        }
    }

    private static void BuildCigar(ModelKit kit)
    {
        // The cigar is drawn upright and laid on its side for the rest of the method. The shift by
        // 0.085, half its length of 0.17, centres it, and the lift by 0.015, its greatest radius,
        // puts it on the ground.
        using var _ = kit.At(-0.085f, 0.015f, 0, roll: -90);
        kit.Lathe(Tobacco, Sides, (0, 0), (0.009f, 0.005f), (0.014f, 0.03f), (0.015f, 0.1f), (0.013f, 0.17f), (0, 0.17f));
        Band(kit, Brass, 0.0155f, 0.034f, 0.062f);
        Band(kit, Palette.Red, 0.0162f, 0.04f, 0.056f);
    }

    /// <summary>
    /// Mouth end up to 0.028, then leaf, then 0.008 of ember: for a length of 0.125 the leaf ends
    /// at 0.117. The length must be more than 0.036, or no leaf is left.
    /// </summary>
    private static void Lit(ModelKit kit, Finish leaf, Finish end, float radius, float length)
    {
        Cap(kit, end, radius, 0, 0.028f);
        Cap(kit, leaf, radius, 0.028f, length - 0.008f);
        Cap(kit, Ember, radius, length - 0.008f, length);
    }

    private static void BuildSamsa(ModelKit kit)
    {
        var crust = Finish.Of("#B8702C", 0.35f);
        // Lifted by half the plate's thickness of 0.032, so that it rests on the ground.
        using (kit.At(0, 0.016f, 0))
            kit.Plate(crust, Facing.Up, 0.032f, 0.012f, new(-0.08f, -0.046f), new(0, 0.092f), new(0.08f, -0.046f));
        kit.Ball(new(0, 0.028f, 0), new Vector3(0.042f, 0.022f, 0.042f), crust.Darker(0.86f), 5);
        // The three corners lie equally far from the middle, about 0.092, so one fold drawn
        // towards the front corner fits the other two when turned.
        foreach (var _ in kit.Round(3))
        {
            kit.Tube(Finish.Of("#D4964C"), 0.005f, 4, new(0, 0.05f, 0), new(0, 0.043f, 0.032f), new(0, 0.03f, 0.066f));
            kit.Box(new(0.016f, 0.047f, 0.012f), new(0.004f, 0.004f, 0.007f), Palette.Rubber, 0);
        }
    }

    private static void BuildChocolate(ModelKit kit)
    {
        var cocoa = Finish.Of("#52301C", 0.4f);
        kit.Block(default, new(0.078f, 0.16f, 0.01f), cocoa.Darker(0.8f), 0);
        // Just the two rows that show above the foil, which ends at 0.107; the lowest squares
        // begin at 0.1095.
        foreach (var x in (float[])[-0.026f, 0, 0.026f])
        foreach (var y in (float[])[0.12f, 0.146f])
            kit.Box(new(x, y, 0), new(0.021f, 0.021f, 0.017f), cocoa, 0);
        // Begins at 0.085, below the wrapper's top at 0.092, and is a little thinner, so it seems
        // to come out of the wrapper.
        kit.Block(new(0, 0.085f, 0), new(0.083f, 0.022f, 0.02f), Foil, 0.002f);
        kit.Block(default, new(0.085f, 0.092f, 0.022f), Finish.Of("#B0284A", 0.4f), 0.002f);
        Emblem(kit, Palette.Cream, 0.046f, 0.011f, 0.024f);
    }

    private static void BuildSeeds(ModelKit kit)
    {
        kit.Lathe(Finish.Of("#E4D9BE"), Sides, (0, 0), (0.05f, 0.14f), (0.046f, 0.14f));
        // The cone's radius is about 0.0286 at the lower edge and 0.04 at the upper, so the band
        // lies some 0.001 outside it.
        Band(kit, Palette.Yellow, 0.0295f, 0.08f, 0.112f, 0.041f);
        var husk = Finish.Of("#33302E", 0.35f);
        kit.Lathe(husk, 8, (0.048f, 0.136f), (0, 0.156f));
        // Strews nine seeds in a spiral down the heap. Turning by 137 degrees gives headings of 0,
        // 137, 274, 51 and so on, with none repeated, while each seed starts 0.0018 lower and
        // 0.003 farther out than the one before. Seeds 0, 3 and 6 get the other colour.
        for (var i = 0; i < 9; i++)
            using (kit.At(0, 0.158f - (i * 0.0018f), 0, yaw: i * 137, pitch: 12))
                kit.Box(new(0, 0.005f, 0.008f + (i * 0.003f)), new(0.009f, 0.006f, 0.018f), i % 3 == 0 ? Palette.Plinth : husk, 0);
    }

    private static void BuildToyPumpjack(ModelKit kit)
    {
        kit.Block(default, new(0.45f, 0.04f, 0.2f), Finish.Of("#5A3822", 0.5f), 0.008f);
        kit.Box(new(0, 0.02f, 0.1f), new(0.13f, 0.022f, 0.004f), Brass, 0);
        // Makes both sides at once by the sign of z. The legs lean in from 0.045 to 0.0135 at the
        // top, and the rod starts at 1.2 z, outside the crank that ends at 1.1 z.
        foreach (var z in (float[])[-0.045f, 0.045f])
        {
            kit.Strut(new(-0.06f, 0.04f, z), new(0, 0.24f, z * 0.3f), 0.014f, Palette.Teal);
            kit.Strut(new(0.06f, 0.04f, z), new(0, 0.24f, z * 0.3f), 0.014f, Palette.Teal);
            kit.Cylinder(new(0.15f, 0.1f, z * 0.7f), new(0.15f, 0.1f, z * 1.1f), 0.045f, Palette.Red, 8, 0);
            kit.Strut(new(0.165f, 0.115f, z * 1.2f), new(0.15f, 0.228f, z * 0.3f), 0.007f, Palette.Chrome);
        }
        kit.Block(new(0.15f, 0.04f, 0), new(0.06f, 0.07f, 0.06f), Palette.DarkSteel, 0);
        // Passes x = 0 at a height of about 0.253, so with half its thickness of 0.026 taken off
        // it rests on the legs, which end at 0.24. Its rear end is at 0.228, where the rods of the
        // cranks end.
        kit.Beam(new(-0.15f, 0.275f, 0), new(0.17f, 0.228f, 0), 0.026f, 0.026f, Palette.Yellow, 0);
        kit.Plate(
            Palette.Red,
            Facing.Front,
            0.034f,
            0,
            new(-0.135f, 0.26f),
            new(-0.185f, 0.2f),
            new(-0.195f, 0.27f),
            new(-0.17f, 0.33f),
            new(-0.135f, 0.3f)
        );
        // Ends at 0.24, within the outline of the head, so that it seems to hang from it.
        kit.Strut(new(-0.188f, 0.04f, 0), new(-0.188f, 0.24f, 0), 0.006f, Palette.Chrome);
        kit.Block(new(-0.188f, 0.04f, 0), new(0.028f, 0.04f, 0.028f), Brass, 0);
    }

    private static void BuildCarton(ModelKit kit)
    {
        kit.Block(default, new(0.2f, 0.14f, 0.16f), Finish.Of("#BE9560"), 0.004f);
        // The tape is 0.002 higher and 0.003 deeper than the box, so it shows on the top, front
        // and back.
        kit.Block(default, new(0.04f, 0.142f, 0.163f), Palette.Cream, 0);
    }
}
