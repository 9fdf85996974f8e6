/*
 * Builds the canister's model from one upright plate with a cut-off corner, to which Build adds
 * crossed ribs, three handles and a neck, all measured from the foot at y = 0.
 */
namespace Quarnby.Content;

/// <summary>The fuel canister of 20 litres. It takes paint.</summary>
public static class CanisterModel
{
    public static readonly Model Model = ModelRecipe.Make("canister", Build, new() { Reach = 0.3f, DropShare = 0.5f });

    private static readonly Finish Paint = Palette.Red.Painted();

    private static void Build(ModelKit kit)
    {
        kit.Plate(
            Paint,
            Facing.Side,
            0.16f,
            0.025f,
            new(-0.17f, 0.02f),
            new(-0.17f, 0.36f),
            new(-0.13f, 0.4f),
            new(0.06f, 0.4f),
            new(0.17f, 0.32f),
            new(0.17f, 0.02f),
            new(0.15f, 0),
            new(-0.15f, 0)
        );
        // Mirrored in x: the ribs lie 1 mm outside half the plate's thickness (0.16 / 2 = 0.08),
        // and the tube makes the two outer handles.
        foreach (var _ in kit.BothSides())
        {
            kit.Line(Paint.Darker(0.8f), 0.02f, new(0.081f, 0.08f, -0.12f), new(0.081f, 0.3f, 0.12f));
            kit.Line(Paint.Darker(0.8f), 0.02f, new(0.081f, 0.3f, -0.12f), new(0.081f, 0.08f, 0.12f));
            kit.Tube(
                Paint,
                0.011f,
                6,
                new(0.05f, 0.39f, -0.12f),
                new(0.05f, 0.45f, -0.1f),
                new(0.05f, 0.45f, 0.02f),
                new(0.05f, 0.39f, 0.05f)
            );
        }
        // The middle handle is on x = 0, where mirroring would draw it twice in one spot, so it
        // stays out of the loop.
        kit.Tube(Paint, 0.011f, 6, new(0, 0.39f, -0.12f), new(0, 0.45f, -0.1f), new(0, 0.45f, 0.02f), new(0, 0.39f, 0.05f));
        // The neck begins at y = 0.35, just under the sloping corner, which is about 0.367 high at
        // z = 0.105.
        kit.Cylinder(new(0, 0.35f, 0.105f), new(0, 0.42f, 0.15f), 0.032f, Palette.DarkSteel, 10, 0.006f);
    }
}
