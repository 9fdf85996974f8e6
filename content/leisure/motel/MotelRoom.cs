/*
 * Describes the inside of a motel room as a floor plan with openings and places the furniture in
 * it. Furnish works in the plan's coordinates, counted from a corner and not from the middle of
 * the front wall as in MotelModels. Wall pieces are pushed in by Wall plus an allowance of their
 * own.
 */
namespace Quarnby.Content;

/// <summary>The room behind every door of the motel.</summary>
internal sealed class MotelRoom : InteriorScene
{
    /// <summary>
    /// Width and depth repeat those of the unit outside; nothing ties them together, so change
    /// both.
    /// </summary>
    private const float Width = 5,
        Depth = 7,
        Height = 3.2f,
        Wall = FloorPlan.HalfWall;

    private static readonly Finish Curtains = Finish.Of("#D9883B", 0);
    private static readonly Walls Wallpaper = new(Finish.Of("#EBDDC0", 0))
    {
        Dado = Finish.Of("#6F9C98", 0),
        Stripes = Finish.Of("#E2CFA9", 0),
    };
    /// <summary>
    /// Must follow Curtains and Wallpaper, which it reads while the static fields are being filled.
    /// </summary>
    private static readonly FloorPlan Layout = new(
        "motel room",
        Height,
        [new(0, 0, Width, Depth, Flooring.Carpet(Finish.Of("#9C6B4E", 0), Finish.Of("#B98A5E", 0)), Wallpaper)],
        [
            WallOpening.Exit(1.6f, 0, Palette.Teal with { Gloss = 0.1f }),
            WallOpening.Window(3.6f, 0, 1.4f, Curtains),
            WallOpening.Window(2.3f, Depth, 2.4f, Curtains),
            WallOpening.Door(0, 1.6f, Finish.Of("#EFE3C8")),
        ]
    );

    public override string Name => "MotelRoom";
    protected override FloorPlan Plan => Layout;

    /// <summary>
    /// The yaw turns a piece away from its wall: 90 on the left, -90 on the right, 180 at the rear.
    /// Television and mirror share the bed's z of 4.9 to face it, and the radiator shares the rear
    /// window's x.
    /// </summary>
    protected override void Furnish(ApartmentInteriorRoot root)
    {
        var room = root.Node;
        RoomLamps.Ceiling.PutInside(root.upperPart!, Width / 2, 3.2f, y: Height);
        AddBed(room, z: 4.9f);
        MotelFurniture.Television.PutInside(room, Wall + 0.27f, 4.9f, 90);
        MotelFurniture.Wardrobe.PutInside(room, Width - Wall - 0.31f, 1.7f, -90);
        MotelFurniture.Armchair.PutInside(room, 0.75f, 6.2f, 140);
        MotelFurniture.Plant.PutInside(room, 0.42f, 3.55f);
        MotelFurniture.Luggage.PutInside(room, Width - Wall - 0.3f, 2.8f, -90);
        MotelFurniture.Radiator.PutInside(room, 2.3f, Depth - Wall, 180);
        MotelFurniture.Mirror.PutInside(root.upperPart!, Wall, 4.9f, 90, y: 2.15f);
    }

    /// <summary>
    /// The painting and both nightstands follow z; for 4.9 the stands come to 3.7 and 6.1.
    /// </summary>
    private static void AddBed(Node room, float z)
    {
        MotelFurniture
            .Bed.PutInside(room, Width - Wall - 1.1f, z, -90)
            .Add<MotelBedInteractable>(static bed => bed.mattressTop = MotelFurniture.MattressTop);
        MotelFurniture.Painting.PutInside(room, Width - Wall, z, -90, y: 1.9f);
        foreach (var side in (ReadOnlySpan<float>)[-1.2f, 1.2f])
        {
            MotelFurniture.Nightstand.PutInside(room, Width - Wall - 0.24f, z + side, -90);
            RoomLamps.Table.PutInside(room, Width - Wall - 0.22f, z + side, y: MotelFurniture.NightstandTop);
        }
    }
}
