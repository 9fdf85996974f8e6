/*
 * Describes the small flat for FlatScene, which turns the plan, lamp and mailbox spot into a
 * furnished interior. Layout sets four rooms in whole cells and the openings in plan units, which
 * match at a cell size of 0.5. Decorate adds radiators and wall pieces at fixed coordinates, so
 * they have to move along with the windows and walls.
 */
using static Quarnby.Content.WallOpening;

namespace Quarnby.Content;

/// <summary>Two rooms with painted boards, striped paper and bare bulbs.</summary>
internal sealed class SmallFlat : FlatScene
{
    /// <summary>
    /// Layout uses these floors as it is made, so they must be declared before it.
    /// </summary>
    private static readonly Flooring Boards = Flooring.Boards(Finish.Of("#B0764C", 0.15f)),
        Lino = Flooring.Tiles(Finish.Of("#E6DCC4"), Finish.Of("#B7B79A")),
        BathTiles = Flooring.Tiles(Finish.Of("#DDE6E2", 0.3f), Finish.Of("#9DBFC2", 0.3f), 0.25f);
    /// <summary>
    /// The third room spans x from 3 to 10 and its floor changes at x = 8: boards for the first 5,
    /// lino for the last 2. Divided takes its sound from the boards, as they are the west floor.
    /// </summary>
    private static readonly FloorPlan Layout = new(
        "small flat",
        Height,
        [
            Cells((0, 5), (0, 7), Boards, new(Finish.Of("#EBDDC0", 0)) { Dado = Finish.Of("#8FA37E", 0.2f) }),
            Cells((0, 5), (8, 15), BathTiles, new(Finish.Of("#EEF0E8", 0)) { Dado = Finish.Of("#8FBCC4", 0.4f) }),
            Cells((6, 19), (0, 8), FlatFloors.Divided(Boards, 8, Lino), Paper("#EFE0B8", "#E3CD9A")),
            Cells((6, 19), (9, 15), Boards, Paper("#D8E0CC", "#C2D0B4")),
        ],
        [
            Exit(1.25f, 0, Finish.Of("#8A4B38")),
            Doorway(1.25f, 4),
            Doorway(3, 2.75f),
            Doorway(4.25f, 4.5f),
            Window(5.5f, 0, 1.6f),
            Window(10, 2.25f, 1.6f),
            Window(5.5f, 8, 1.6f),
            Window(10, 6.25f, 1.6f),
            Window(1.5f, 8, 0.9f) with
            {
                Bottom = 1.6f,
            },
        ]
    );

    public override string Name => "Apaertment_1";
    protected override FloorPlan Plan => Layout;
    protected override float AboveStreet => 4;
    protected override Prop CeilingLamp => FlatFittings.Bulb;
    protected override Spot Mailbox => new(new(Wall, 0, 3.1f), 90);

    protected override void Decorate(Node below, Node above)
    {
        // The radiators stand under the windows at x = 5.5 and go into the lower part, so they
        // stay when the upper part is taken off with the ceiling.
        MotelFurniture.Radiator.PutInside(below, 5.5f, 0);
        MotelFurniture.Radiator.PutInside(below, 5.5f, 8, 180);
        MotelFurniture.Painting.PutInside(above, 7, 4.5f - Wall, 180, y: 2.3f);
        FlatFittings.Clock.PutInside(above, 8.6f, Wall, y: 2.35f);
        FlatFittings.Photos.PutInside(above, 3 + Wall, 6.4f, 90, y: 2.25f);
        // The same wall line as the photos above, but from its other side: minus Wall and -90 face
        // west into the hall, plus Wall and 90 face east.
        FlatFittings.Photos.PutInside(above, 3 - Wall, 1, -90, y: 2.2f);
    }

    private static Walls Paper(string ground, string stripes) => new(Finish.Of(ground, 0)) { Stripes = Finish.Of(stripes, 0) };
}
