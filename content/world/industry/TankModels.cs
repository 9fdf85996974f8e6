/*
 * Makes the upright tanks and the gas sphere. Of turns a radius, a height and a paint into a prop,
 * so the three tanks differ in numbers only and share Build and Stairs; the sphere has its own
 * build method and solid. Large has to stay above the props, because static fields are set in the
 * order in which they are written.
 */
namespace Quarnby.Content;

/// <summary>Where oil and its products wait.</summary>
internal static class TankModels
{
    private static readonly Baking Large = new()
    {
        Reach = 4,
        LongestEdge = 6,
        SwitchAt = [50, 130, 300],
        DropShare = 0.5f,
    };

    public static readonly Prop Tall = Of("storage tank", 7, 11, "#EDE6D6"),
        Wide = Of("crude tank", 10, 9, "#F2EEE4"),
        Small = Of("product tank", 3.6f, 7, "#E8A92E");

    /// <summary>Gas under pressure.</summary>
    public static readonly Prop Sphere = new(ModelRecipe.Make("gas sphere", BuildSphere, Large), Prop.Round(5.4f, 12))
    {
        Layer = "Buildings",
    };

    /// <summary>
    /// The two round solids follow the concrete foot, 0.25 m high, and the shell. Build repeats the
    /// 0.7 and the 0.25, so change them together.
    /// </summary>
    private static Prop Of(string name, float radius, float height, string paint) =>
        new(
            ModelRecipe.Make(name, kit => Build(kit, radius, height, Finish.Of(paint, 0.35f) with { Paint = 1 }), Large),
            [.. Prop.Round(radius + 0.7f, 0.25f), .. Prop.Round(radius, height)]
        )
        {
            Layer = "Buildings",
        };

    private static void Build(ModelKit kit, float radius, float height, Finish paint)
    {
        kit.Lathe(Palette.Concrete, 24, (0, -0.8f), (radius + 0.7f, -0.8f), (radius + 0.7f, 0.25f), (radius, 0.3f));
        kit.Lathe(paint, 26, (radius, 0), (radius, height - 0.15f), (radius - 0.1f, height), (0, height + (radius * 0.13f)));
        // Rings come every 2.4 m below the rim: a height of 11 gets four of them, 7 gets two.
        for (var ring = 2.4f; ring < height; ring += 2.4f)
            kit.Lathe(
                HouseParts.Shade(0.94f),
                26,
                (radius, ring),
                (radius + 0.05f, ring),
                (radius + 0.05f, ring + 0.12f),
                (radius, ring + 0.12f)
            );
        kit.Lathe(Palette.Orange, 26, (radius + 0.02f, height * 0.62f), (radius + 0.02f, (height * 0.62f) + 0.7f));
        kit.Lathe(
            Palette.Yellow,
            22,
            (radius - 0.1f, height + 0.95f),
            (radius - 0.04f, height + 0.95f),
            (radius - 0.04f, height + 1.07f),
            (radius - 0.1f, height + 1.07f)
        );
        // Posts and stairs drop out from the third level on, while the rail drawn above stays.
        if (kit.Level < 2)
        {
            foreach (var _ in kit.Round(18))
                kit.Strut(new(radius - 0.07f, height, 0), new(radius - 0.07f, height + 1, 0), 0.05f, Palette.Yellow);
            Stairs(kit, radius, height);
        }
        kit.Tube(Palette.Steel, 0.28f, 8, new(0, 0.9f, -radius + 0.1f), new(0, 0.9f, -radius - 1.4f), new(0, -0.4f, -radius - 1.4f));
        kit.Cylinder(new(0, height + (radius * 0.1f), 0), new(0, height + (radius * 0.13f) + 0.6f, 0), 0.4f, Palette.Steel, 10, 0.04f);
    }

    /// <summary>They wind up around the wall.</summary>
    private static void Stairs(ModelKit kit, float radius, float height)
    {
        // A step rises about 0.25 m, or 0.75 m on the second level: 11 m gives 44 steps or 14.
        var steps = (int)(height / (kit.Level == 0 ? 0.25f : 0.75f));
        for (var i = 0; i < steps; i++)
        {
            // The way around the wall is 1.25 times the height, whatever the number of steps, so
            // the stairs wind alike on both levels. Radius 7 and height 11 make just under 113
            // degrees in all. The turn is counted from the first step, since each step's shift is
            // undone before the next.
            var turn = i * height * 1.25f / (radius * steps) * Maths.ToDegrees;
            using (kit.At(0, (i + 0.5f) * height / steps, 0, yaw: turn))
            {
                kit.Box(new(0, 0, radius + 0.45f), new(height * 1.3f / steps, 0.06f, 0.8f), Palette.Steel, 0);
                kit.Box(new(0, 1, radius + 0.83f), new(height * 1.5f / steps, 0.07f, 0.05f), Palette.Yellow, 0);
            }
        }
    }

    private static void BuildSphere(ModelKit kit)
    {
        // The ball reaches from 1.8 m to 12.2 m above the ground.
        const float radius = 5.2f,
            middle = 7;
        kit.Ball(new(0, middle, 0), new Vector3(radius), Finish.Of("#F2EEE4", 0.4f), 16);
        kit.Lathe(Palette.Teal, 24, (radius + 0.03f, middle - 0.3f), (radius + 0.03f, middle + 0.3f));
        foreach (var _ in kit.Round(8))
        {
            kit.Block(new(0, -0.5f, radius - 0.1f), new(0.5f, middle + 0.5f, 0.5f), Palette.Cream, 0.03f);
            // Eight legs stand 45 degrees apart, and the brace turns its upper end by 45 to meet
            // the next leg. If the count changes, the angle has to change too.
            kit.Strut(new(0, 0.5f, radius), Vector3.Transform(new(0, middle - 1, radius), Maths.Yaw(45)), 0.12f, Palette.Steel);
        }
        kit.Lathe(
            Palette.Yellow,
            12,
            (1.3f, middle + radius + 0.9f),
            (1.4f, middle + radius + 0.9f),
            (1.4f, middle + radius + 1),
            (1.3f, middle + radius + 1)
        );
        kit.Cylinder(new(0, middle + radius - 0.2f, 0), new(0, middle + radius + 0.5f, 0), 0.6f, Palette.Steel, 10);
        kit.Block(new(0, -1, 0), new(12.4f, 1.15f, 12.4f), Palette.Concrete, 0.05f);
    }
}
