/*
 * Furnishes the inside of the office and tells others which ground it takes up. PutInto hangs a
 * room node under the building and adds fittings, panes, walls, name, lamps and sixteen workplaces
 * to it. The workplaces go into OfficeInterior in the order of the Desks table, so that order is
 * part of the behaviour. Covers needs no building: it works from the lot's plan alone.
 */
namespace Quarnby.Content;

/// <summary>The ground floor of the office behind its glass front: sixteen desks in three rows that face the street.</summary>
internal static class OfficeRoom
{
    /// <summary>
    /// The z of the three rows, the front one nearest the street.
    /// </summary>
    private const float Front = 2.5f,
        Middle = -0.4f,
        Back = -3.3f;

    /// <summary>In the order in which they become seats: the first are those seen from the door.</summary>
    private static readonly (WorkplaceZoneType Zone, float X, float Z)[] Desks =
    [
        (WorkplaceZoneType.Admin, -2.5f, Middle),
        (WorkplaceZoneType.Driver, 2.5f, Front),
        (WorkplaceZoneType.Driver, 2.5f, Middle),
        (WorkplaceZoneType.Admin, -4.95f, Middle),
        (WorkplaceZoneType.Driver, 4.9f, Front),
        (WorkplaceZoneType.Admin, -7.4f, Middle),
        (WorkplaceZoneType.Driver, 4.9f, Middle),
        (WorkplaceZoneType.Driver, 7.3f, Front),
        (WorkplaceZoneType.Driver, 7.3f, Middle),
        (WorkplaceZoneType.Driver, 2.5f, Back),
        (WorkplaceZoneType.Driver, 4.9f, Back),
        (WorkplaceZoneType.Driver, 7.3f, Back),
        (WorkplaceZoneType.Driver, -2.5f, Back),
        (WorkplaceZoneType.Driver, -4.9f, Back),
        (WorkplaceZoneType.Driver, -7.3f, Back),
        (WorkplaceZoneType.Driver, 0, Back),
    ];

    /// <summary>
    /// Gives the lot's position and direction for turning world points into its own.
    /// </summary>
    private static readonly Place Lot = WorldMap.Plan.PlaceOf(BuildingLots.Office.Id);

    /// <summary>Where the floor lies, or will: nothing may grow there.</summary>
    public static bool Covers(float x, float z)
    {
        // Compared in the lot's own axes, so the test also holds for a lot that is turned.
        var (right, ahead) = Lot.ToLocal(x, z);
        // Half the office's size plus a margin of 0.5 on each side. A point exactly on the margin
        // is not covered.
        var (middle, reach) = (BuildingLots.Office.Middle, (OfficeModels.Size / 2) + new Vector3(0.5f));
        return MathF.Abs(right - middle.X) < reach.X && MathF.Abs(ahead - middle.Z) < reach.Z;
    }

    /// <summary>
    /// Call once for a building, as each call adds another room.
    /// </summary>
    public static void PutInto(Node building, string standInKey)
    {
        // Raised to the top of the floor, so that height 0 is the floor for what is put inside.
        var room = new Node("Interior", building) { LocalPosition = new(0, OfficeModels.FloorTop, 0) };
        OfficeFurniture.Fittings.PutOn(room);
        // A copy, so that the opacity set next is for these panes and not for the shared glass.
        var glass = Material.Glass.Copy("Office panes");
        glass.Values.Set("_Opacity", 0.25f);
        new Node("Panes", building).Add<ModelRenderer>(r => (r.Model, r.Material, r.CastsShadow) = (OfficeModels.Panes, glass, false));
        foreach (var wall in OfficeModels.ClosedWalls)
            new Node("Wall", room).Add<OpaqueBox>(opaque => opaque.Box = wall);
        CompanyDecals.PutOnWall(room, OfficeFurniture.NameAt, OfficeFurniture.NameSize, standInKey);
        foreach (var x in (float[])[-4.5f, 4.5f])
            new Node("Light", room) { LocalPosition = new(x, 3.6f, 0) }.Add<LampSource>(static lamp =>
                lamp.Light = new()
                {
                    Light = new(1.6f, 1.35f, 0.95f),
                    Height = 3.6f,
                    Radius = 9,
                }
            );
        var interior = room.Add<OfficeInterior>();
        // Adding a desk in the middle of the table shifts the seats after it.
        foreach (var (zone, x, z) in Desks)
            interior.workplaces.Add(AddDesk(room, zone, new(x, 0, z)));
    }

    /// <summary>
    /// The workplace's node stays active while the desk under it starts switched off, so an unused
    /// seat has a place but shows no furniture.
    /// </summary>
    private static OfficeWorkplace AddDesk(Node room, WorkplaceZoneType zone, Vector3 at)
    {
        var desk = new Node("Workplace", room) { LocalPosition = at }.Add<OfficeWorkplace>();
        desk.zoneType = zone;
        desk.deskRoot = (zone == WorkplaceZoneType.Admin ? OfficeFurniture.AdminDesk : OfficeFurniture.DriverDesk).PutOn(desk.Node);
        desk.deskRoot.IsActive = false;
        return desk;
    }
}
