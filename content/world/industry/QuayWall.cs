/*
 * Lines the water side of the port with equal wall sections, each a dark tidal foot, a lighter
 * face and a coping whose top ends level with the port's ground.
 */
namespace Quarnby.Content;

/// <summary>The upright face of the quay. It hides the slope that the ground's grid makes of that edge.</summary>
internal static class QuayWall
{
    public const float Thickness = 0.7f;
    private const float Length = 36.5f,
        Height = 3.4f,
        Coping = 0.35f,
        TideMark = 1.5f;

    private static readonly Prop Section = new(ModelRecipe.Make("quay wall", Build), Prop.Upright(Length, Height, Thickness));

    public static void Place(PropField field)
    {
        var plan = WorldMap.Plan;
        // x is the centre of a section, so the wall may end up to half a length, 18.25 m, before
        // or after PortMax.X.
        for (var x = plan.PortMin.X + (Length / 2); x < plan.PortMax.X; x += Length)
            field.Add(Section, new(x, plan.PortHeight - Height, plan.PortMax.Y + (Thickness / 2)), 0);
    }

    private static void Build(ModelKit kit)
    {
        kit.Block(default, new(Length, TideMark, Thickness), Finish.Of("#4A564E", 0.3f), 0);
        kit.Block(new(0, TideMark, 0), new(Length, Height - TideMark - Coping, Thickness), Finish.Of("#8F8C84", 0.1f), 0);
        kit.Block(new(0, Height - Coping, 0), new(Length, Coping, Thickness + 0.16f), Palette.Concrete);
    }
}
