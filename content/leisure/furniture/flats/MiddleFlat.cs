/*
 * Describes the middle flat for FlatScene, which builds the rooms, lamps, mailbox and furniture
 * grid from it. Layout gives rooms in whole cells but openings in plan units, and the two agree at
 * a cell size of 0.5. Decorate then hangs the pictures, mirror and clock on walls that Layout
 * leaves free, so moving a wall or opening means checking its coordinates too.
 */
using static Quarnby.Content.WallOpening;

namespace Quarnby.Content;

/// <summary>Three rooms and a kitchen, with parquet, curtains and one coloured wall each.</summary>
internal sealed class MiddleFlat : FlatScene
{
    /// <summary>
    /// These floors and the curtain finishes must stay above Layout: static fields are set in text
    /// order, and Layout reads them while it is being made.
    /// </summary>
    private static readonly Flooring Parquet = FlatFloors.Herringbone(Finish.Of("#C99A62", 0.25f)),
        KitchenTiles = Flooring.Tiles(Finish.Of("#EDE3CF", 0.3f), Finish.Of("#C07A58", 0.3f)),
        BathTiles = Flooring.Tiles(Finish.Of("#E8ECE8", 0.4f), Finish.Of("#CBD8D8", 0.4f));
    private static readonly Finish Ochre = Finish.Of("#D9A441", 0),
        Rose = Finish.Of("#C98A80", 0),
        Moss = Finish.Of("#6E8B62", 0);
    /// <summary>
    /// Cells 0 to 7 span 0 to 4, as the last cell counts in full. Each opening has to lie on a wall
    /// line: the doorway at (4, 2.75) joins the first room to the large one, whose west wall is x =
    /// 4.
    /// </summary>
    private static readonly FloorPlan Layout = new(
        "middle flat",
        Height,
        [
            Cells((0, 7), (0, 7), Parquet, Painted("#C9794F")),
            Cells((0, 7), (8, 13), BathTiles, Painted("#CFE0DE") with { Dado = Finish.Of("#5E9CA0", 0.4f) }),
            Cells((0, 7), (14, 19), KitchenTiles, Painted("#E6C36A") with { Dado = Finish.Of("#F4F0E4", 0.4f) }),
            Cells((8, 25), (0, 10), Parquet, Painted("#4F8A8B")),
            Cells((8, 17), (11, 19), Parquet, Painted("#7C8FB5")),
            Cells((18, 25), (11, 19), Parquet, Painted("#7F9A6E")),
        ],
        [
            Exit(1.75f, 0, Finish.Of("#5E4636")),
            Doorway(1.25f, 4),
            Doorway(4, 2.75f),
            Doorway(5.25f, 5.5f),
            Doorway(4, 7.75f),
            Doorway(11.75f, 5.5f),
            Window(6.5f, 0, 2, Ochre),
            Window(10.5f, 0, 2, Ochre),
            Window(13, 2.75f, 2, Ochre),
            Window(5.5f, 10, 1.6f, Rose),
            Window(11, 10, 1.6f, Moss),
            Window(0, 8.5f, 1.6f),
            Window(0, 5.5f, 0.9f) with
            {
                Bottom = 1.6f,
            },
        ]
    );

    public override string Name => "Apaertment_2";
    protected override FloorPlan Plan => Layout;
    protected override float AboveStreet => 8;
    protected override Prop CeilingLamp => FlatFittings.Pendant;
    /// <summary>
    /// On the west wall, turned to face +X into the hall. FlatScene takes the height from
    /// MailboxHeight and ignores the y given here.
    /// </summary>
    protected override Spot Mailbox => new(new(Wall, 0, 3.1f), 90);

    protected override void Decorate(Node below, Node above)
    {
        // Midway between the doorways at 5.25 and 11.75. Taking Wall off the wall line brings a
        // piece to the surface on this side, and 180 turns it to face south into the room.
        FlatFittings.Triptych.PutInside(above, 8.5f, 5.5f - Wall, 180, y: 2.2f);
        MotelFurniture.Painting.PutInside(above, 7.7f, 10 - Wall, 180, y: 2.2f);
        MotelFurniture.Mirror.PutInside(above, 3, 4 - Wall, 180, y: 2.2f);
        FlatFittings.Clock.PutInside(above, 2, 10 - Wall, 180, y: 2.45f);
        FlatFittings.Photos.PutInside(above, 13 - Wall, 7.8f, -90, y: 2.25f);
    }

    private static Walls Painted(string accent) => new(Finish.Of("#F3E4C8", 0)) { Accent = Finish.Of(accent, 0) };
}
