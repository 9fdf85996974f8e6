namespace Quarnby.Content;

// The ground floor is hollow: one sees the staff through its glass front, and walks in by the open door.
internal static partial class OfficeModels
{
    public const float FloorTop = 0.05f,
        Ceiling = 4;
    private const float Lobby = Ceiling + 0.3f,
        HalfWidth = 9,
        Wall = 0.3f,
        HalfDoor = 0.85f,
        DoorHeight = 2.6f,
        GlassTop = 3.4f,
        GlassAt = Front - 0.15f;
    private const int PanesASide = 4;

    /// <summary>Glints stand for the glass: at the door, whole panes would be blended over all of the picture.</summary>
    public static readonly Model Panes = ModelRecipe.Make(
        "office panes",
        static kit =>
        {
            var glint = Finish.Of("#DDF1F6", 1).Flat;
            var width = (HalfWidth - HalfDoor - Wall) / PanesASide;
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                for (var pane = 0; pane < PanesASide; pane++)
                {
                    using var _ = kit.At((side * (HalfDoor + ((pane + 0.5f) * width))) + 0.3f, GlassTop - 0.75f, GlassAt, roll: 40);
                    kit.Box(default, new(0.16f, 1.2f, 0.01f), glint, 0);
                    kit.Box(new(0.2f, 0, 0), new(0.05f, 0.8f, 0.01f), glint, 0);
                }
        },
        new Baking
        {
            Levels = 1,
            Reach = 0.01f,
            LongestEdge = 20,
        }
    );

    /// <summary>The three closed walls, up to the roof and down into the ground.</summary>
    public static Bounds[] ClosedWalls =>
        [
            new(new(-HalfWidth, -2, -Front), new(HalfWidth, Lobby + Storey, 0.1f - Front)),
            new(new(-HalfWidth, -2, -Front), new(0.1f - HalfWidth, Lobby + Storey, Front)),
            new(new(HalfWidth - 0.1f, -2, -Front), new(HalfWidth, Lobby + Storey, Front)),
        ];

    private static Bounds[] MainSolids =>
        [
            new(new(-HalfWidth, Ceiling, -Front), new(HalfWidth, Lobby + Storey, Front)),
            new(new(-HalfDoor, DoorHeight, Front - Wall), new(HalfDoor, Ceiling, Front)),
            new(new(-HalfWidth, -0.3f, -Front), new(HalfWidth, FloorTop, Front)),
            Prop.Standing(0, (Wall / 2) - Front, 2 * HalfWidth, Ceiling, Wall),
            .. ((int[])[-1, 1]).SelectMany(static side =>
                (Bounds[])
                    [
                        Prop.Standing(side * (HalfWidth - (Wall / 2)), 0, Wall, Ceiling, 2 * Front),
                        Prop.Standing(side * (HalfWidth + HalfDoor) / 2, GlassAt, HalfWidth - HalfDoor, Ceiling, Wall),
                    ]
            ),
        ];

    private static void GroundFloor(ModelKit kit)
    {
        var (plaster, trim) = (Plaster.Flat, Trim.Flat);
        kit.Block(new(0, -0.3f, 0), new((2 * HalfWidth) + 0.14f, 0.32f, (2 * Front) + 0.14f), Palette.Plinth, 0.02f);
        kit.Block(default, new((2 * HalfWidth) - Wall, FloorTop, (2 * Front) - 0.1f), Finish.Of("#B8834C", 0), 0);
        kit.Block(new(0, Ceiling, 0), new(2 * HalfWidth, Lobby - Ceiling, 2 * Front), Palette.White.Flat, 0);
        kit.Block(new(0, 0, (Wall / 2) - Front), new(2 * HalfWidth, Ceiling, Wall), plaster, 0);
        kit.Block(new(0, GlassTop, GlassAt), new(2 * HalfWidth, Ceiling - GlassTop, Wall), trim, 0);
        kit.Block(new(0, DoorHeight, GlassAt), new(2 * HalfDoor, 0.1f, 0.16f), trim, 0);
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new(HalfWidth - (Wall / 2), 0, 0), new(Wall, Ceiling, (2 * Front) - 0.02f), plaster, 0);
            kit.Block(
                new((HalfWidth + HalfDoor) / 2, 0, GlassAt),
                new(HalfWidth - HalfDoor - 0.04f, 0.3f, Wall + 0.06f),
                Palette.Plinth,
                0
            );
            foreach (var post in kit.Row(PanesASide, new((HalfWidth - HalfDoor - Wall) / PanesASide, 0, 0)))
                kit.Block(new(HalfDoor, 0, GlassAt), new(post == 0 ? 0.16f : 0.09f, GlassTop, 0.16f), trim, 0);
        }
    }
}
