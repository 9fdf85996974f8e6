/*
 * Describes the penthouse for FlatScene: five rooms indoors and a terrace along the south side.
 * The terrace is marked as open air, so FlatScene gives it a furniture grid of its own and hangs
 * no lamps there. Panelled and GlassWall keep the repeated wall and window settings in one place,
 * and Decorate hangs pieces at coordinates that depend on Layout's walls and openings.
 */
using static Quarnby.Content.WallOpening;

namespace Quarnby.Content;

/// <summary>Marble, dark wood and brass, with a terrace behind a wall of glass.</summary>
internal sealed class Penthouse : FlatScene
{
    /// <summary>
    /// Layout reads these finishes and the floors below, partly through Panelled, while static
    /// fields are being set in text order, so they must stay above it.
    /// </summary>
    private static readonly Finish DarkWood = Finish.Of("#5A3D2E", 0.3f),
        Brass = Finish.Of("#C9A24B", 0.5f),
        Wine = Finish.Of("#8A3B45", 0),
        Sand = Finish.Of("#D8C39A", 0);
    private static readonly Flooring Marble = Flooring.Tiles(Finish.Of("#E4D9C3", 0.35f), Finish.Of("#CBBB9F", 0.35f), 1),
        Chequer = Flooring.Tiles(Finish.Of("#ECE7DC", 0.45f), Finish.Of("#4A4D52", 0.45f)),
        Walnut = Flooring.Boards(Finish.Of("#8A6044", 0.3f), 0.25f, 2.5f),
        Deck = Flooring.Boards(Finish.Of("#B8946A"), 0.25f, 3);
    /// <summary>
    /// Keep an indoor room first: FlatScene numbers its grids by first appearance and names grid 0
    /// as the flat, any other as the terrace. The terrace's cells -6 to -1 span z from -3 to 0, so
    /// it ends on the line of the glass walls. Those cover x from 4.5 to 9.7 and from 11.8 to 17.6,
    /// leaving the terrace doorway at 10.75 in the middle of the gap.
    /// </summary>
    private static readonly FloorPlan Layout = new(
        "penthouse",
        Height,
        [
            Cells((0, 7), (0, 9), Chequer, Panelled("#E9DFC9")),
            Cells((0, 7), (10, 23), Marble, Panelled("#ECE9E0") with { Dado = Finish.Of("#4F7A6E", 0.5f) }),
            Cells((8, 35), (0, 13), Marble, Panelled("#EFDDB9") with { Accent = Finish.Of("#3F6660", 0) }),
            Cells((8, 23), (14, 23), Walnut, Panelled("#DCCBC0") with { Accent = Finish.Of("#44587A", 0) }),
            Cells((24, 35), (14, 23), Walnut, Panelled("#5F806C")),
            Cells((0, 35), (-6, -1), Deck, new(Finish.Of("#E4DED0")) { Trim = Brass }) with
            {
                IsOpenAir = true,
            },
        ],
        [
            Exit(0, 2.25f, DarkWood, 1.5f),
            Doorway(2.25f, 5),
            Doorway(4, 2.25f),
            Doorway(5.25f, 7),
            Doorway(13.25f, 7),
            Doorway(10.75f, 0),
            GlassWall(7.1f, 5.2f),
            GlassWall(14.7f, 5.8f),
            Window(18, 3.5f, 3.2f, Sand),
            Window(5.6f, 12, 1.6f, Wine),
            Window(10.4f, 12, 1.6f, Wine),
            Window(15, 12, 2.4f, Sand),
            Window(0, 9, 2.4f) with
            {
                Bottom = 1.2f,
            },
        ]
    );

    public override string Name => "Apaertment_3";
    protected override FloorPlan Plan => Layout;
    protected override float AboveStreet => 11;
    /// <summary>
    /// FlatScene hangs one for each full 4.4 of a room's width and at least one, so the room 14
    /// wide gets three.
    /// </summary>
    protected override Prop CeilingLamp => FlatFittings.Chandelier;
    protected override Spot Mailbox => new(new(2.2f, 0, Wall), 0);

    protected override void Decorate(Node below, Node above)
    {
        FlatFittings.Triptych.PutInside(above, 9.2f, 7 - Wall, 180, y: 2.25f);
        MotelFurniture.Painting.PutInside(above, 16, 7 - Wall, 180, y: 2.25f);
        // Centred between the two windows at 5.6 and 10.4 on the same wall.
        MotelFurniture.Mirror.PutInside(above, 8, 12 - Wall, 180, y: 2.4f);
        FlatFittings.Clock.PutInside(above, 4 + Wall, 5, 90, y: 2.35f);
        FlatFittings.Photos.PutInside(above, 18 - Wall, 9.5f, -90, y: 2.25f);
    }

    private static Walls Panelled(string paint) => new(Finish.Of(paint, 0)) { Dado = DarkWood.Darker(1.25f), Trim = DarkWood };

    /// <summary>
    /// Reaches from just above the floor to 0.3 below the ceiling, so a strip of wall remains over
    /// the glass.
    /// </summary>
    private static WallOpening GlassWall(float x, float width) => Window(x, 0, width) with { Bottom = 0.14f, Top = 2.7f };
}
