namespace Quarnby.Content;

/// <summary>
/// A flat: rooms on the cells of the furniture's grids, which are measured from its plan. Saved layouts name these cells, so a
/// wall or door that moves sends furniture to the storage.
/// </summary>
internal abstract class FlatScene : InteriorScene
{
    private const float MailboxHeight = 1.3f;

    protected const float Height = 3,
        Wall = FloorPlan.HalfWall;
    private const float Cell = FurnitureItemData.CellSize,
        ClearBeforeExit = 2.5f;

    /// <summary>For who chooses one: a look into it from above.</summary>
    public FlatPreview Preview =>
        new(
            () =>
                Pictures.Of(
                    Plan.Lower,
                    new(720, 480)
                    {
                        Turn = 155,
                        Above = 48,
                        Icon = "home",
                    }
                ),
            Maths.Round(Plan.Rooms.Sum(static room => (room.East - room.West) * (room.North - room.South)))
        );

    protected abstract Prop CeilingLamp { get; }

    /// <summary>On a wall of the hall, facing into it.</summary>
    protected abstract Spot Mailbox { get; }

    /// <summary>From the first to the last cell of each axis.</summary>
    protected static Room Cells((int First, int Last) x, (int First, int Last) z, Flooring floor, Walls walls) =>
        new(x.First * Cell, z.First * Cell, (x.Last + 1) * Cell, (z.Last + 1) * Cell, floor, walls);

    protected sealed override void Furnish(ApartmentInteriorRoot root)
    {
        var areas = Plan.Rooms.GroupBy(static room => room.IsOpenAir).Select((rooms, index) => AddGrid(root.Node, index, rooms));
        root.BindFurniture([.. areas], cameraAnchor: null);
        foreach (var room in Plan.Rooms.Where(static room => !room.IsOpenAir))
            Light(root, room);
        var box = FlatFittings.Mailbox.PutInside(root.upperPart!, Mailbox.Position.X, Mailbox.Position.Z, y: MailboxHeight);
        box.LocalRotation = Mailbox.Rotation;
        // Reach is measured from the feet: up on the wall it would lose against the door.
        var foot = new Node("Mailbox", box) { LocalPosition = new(0, -MailboxHeight, 0) };
        foot.AddBoxTrigger(new(0.3f));
        root.mailbox = foot.Add<ApartmentMailboxInteractable>();
        root.editBackdrop = FlatFittings.Backdrop.PutInside(root.Node, Plan.Space.Centre.X, Plan.Space.Centre.Z, y: -0.2f);
        root.editBackdrop.IsActive = false;
        Decorate(root.Node, root.upperPart!);
    }

    /// <param name="above">Takes what hangs above the waist.</param>
    protected abstract void Decorate(Node below, Node above);

    /// <summary>The light stays when the lamp is taken off with the ceiling.</summary>
    private void Light(ApartmentInteriorRoot root, Room room)
    {
        var (width, depth) = (room.East - room.West, room.North - room.South);
        var count = Math.Max(1, (int)(width / 4.4f));
        var light = RoomLamps.Warm(Height - 0.5f, MathF.Min(4.2f, (MathF.Max(width / count, depth) / 2) + 1.2f), 0.7f);
        for (var i = 0; i < count; i++)
        {
            var x = room.West + (width * (i + 0.5f) / count);
            CeilingLamp.PutInside(root.upperPart!, x, room.Middle.Z, y: Height);
            new Node("Light", root.Node) { LocalPosition = light.Position + room.Middle with { X = x } }.Add<LampSource>(lamp =>
            {
                lamp.Light = light with { Height = light.Position.Y };
                lamp.Strength = 1;
            });
        }
    }

    private FurnitureGrid AddGrid(Node root, int index, IEnumerable<Room> rooms)
    {
        var area = rooms.Aggregate(Bounds.None, static (all, room) => all.With(room.Between(0, 0)));
        var grid = new Node($"Grid{index}", root) { LocalPosition = area.Min }.Add<FurnitureGrid>();
        grid.Configure(index, Maths.Round(area.Size.X / Cell), Maths.Round(area.Size.Z / Cell), Cell, index == 0 ? "Квартира" : "Терраса");
        grid.wallGap = 0.025f;
        Bounds[] walls = [.. Plan.Sides.SelectMany(static side => side.Solids(0, FloorPlan.Waist))];
        Bounds[] ways = [.. WaysBefore(WallOpeningKind.Doorway, Cell), .. WaysBefore(WallOpeningKind.Exit, ClearBeforeExit)];
        for (var z = 0; z < grid.SizeZ; z++)
        for (var x = 0; x < grid.SizeX; x++)
        {
            var middle = area.Min + (new Vector3(x + 0.5f, 1, z + 0.5f) * Cell);
            grid.SetBlocked(x, z, Holds(ways, middle));
            // Only walls on a cell's own border: one farther off would draw a piece into its neighbour.
            foreach (var (dir, step) in Steps)
                if (Holds(walls, middle + (step * Cell / 2)))
                    grid.SetClearance(x, z, dir, (Cell / 2) - Wall);
        }
        return grid;
    }

    private static (int Dir, Vector3 Step)[] Steps { get; } =
    [
        (FurnitureGrid.DirMinusX, -Vector3.UnitX),
        (FurnitureGrid.DirPlusX, Vector3.UnitX),
        (FurnitureGrid.DirMinusZ, -Vector3.UnitZ),
        (FurnitureGrid.DirPlusZ, Vector3.UnitZ),
    ];

    private static bool Holds(Bounds[] boxes, Vector3 point)
    {
        foreach (var box in boxes)
            if (box.Contains(point))
                return true;
        return false;
    }

    private IEnumerable<Bounds> WaysBefore(WallOpeningKind kind, float depth) =>
        from door in Plan.Placed(kind)
        let half = MathF.Max(door.Opening.Width / 2, 1.5f * Cell)
        let place = Matrix4x4.CreateFromQuaternion(door.Spot.Rotation) * Matrix4x4.CreateTranslation(door.Spot.Position)
        select new Bounds(new(-half, 0, -Cell), new(half, Height, depth)).Through(place);
}
