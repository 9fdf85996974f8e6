/*
 * Turns one outline into an oil barrel and adds two caps to its lid. Model bakes it for use alone,
 * while Build can also draw it into another model's kit.
 */
namespace Quarnby.Content;

/// <summary>The oil barrel, 0.58 wide and 0.88 high. It takes paint.</summary>
public static class BarrelModel
{
    public static readonly Model Model = ModelRecipe.Make("barrel", Build, new() { Reach = 0.6f, LongestEdge = 0.5f });

    /// <summary>
    /// The outline lists (radius, height) pairs from the axis below to the axis above. The bulges
    /// to 0.29 near 0.293 and 0.587 are the hoops.
    /// </summary>
    internal static void Build(ModelKit kit)
    {
        var paint = Palette.Teal.Painted();
        kit.Lathe(
            paint,
            16,
            (0, 0.02f),
            (0.262f, 0.02f),
            (0.27f, 0),
            (0.286f, 0),
            (0.29f, 0.012f),
            (0.286f, 0.028f),
            (0.276f, 0.036f),
            (0.276f, 0.275f),
            (0.29f, 0.293f),
            (0.276f, 0.311f),
            (0.276f, 0.569f),
            (0.29f, 0.587f),
            (0.276f, 0.605f),
            (0.276f, 0.844f),
            (0.286f, 0.852f),
            (0.29f, 0.868f),
            (0.286f, 0.88f),
            (0.27f, 0.88f),
            (0.262f, 0.856f),
            (0, 0.856f)
        );
        // Both caps start on the sunken lid at 0.856; the larger ends 0.002 above the rim.
        kit.Cylinder(new(0.17f, 0.856f, 0.06f), new(0.17f, 0.882f, 0.06f), 0.042f, Palette.Chrome, 8, 0.008f);
        kit.Cylinder(new(-0.19f, 0.856f, -0.04f), new(-0.19f, 0.874f, -0.04f), 0.024f, Palette.Chrome, 6, 0);
    }
}
