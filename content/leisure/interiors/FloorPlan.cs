namespace Quarnby.Content;

/// <summary>
/// Rooms side by side with their doors and windows, x to the east and z to the north. It is built in two parts, below and
/// above the waist, so that the upper one can be taken off.
/// </summary>
internal sealed class FloorPlan
{
    public const float Waist = 1;

    /// <summary>How far a wall reaches into each of its rooms.</summary>
    public const float HalfWall = 0.06f;
    private const float Slab = 0.5f;

    private readonly WallOpening[] _openings;

    public FloorPlan(string name, float height, Room[] rooms, WallOpening[] openings)
    {
        (Height, Rooms, _openings) = (height, rooms, openings);
        Space = rooms.Aggregate(Bounds.None, (all, room) => all.With(room.Between(0, height)));
        var baking = new Baking
        {
            Reach = 0.8f,
            LongestEdge = Math.Clamp(Space.Size.Length() / 18, 0.6f, 1.5f),
            Levels = 1,
        };
        Lower = ModelRecipe.Make(name + " below", BuildLower, baking);
        Upper = ModelRecipe.Make(name + " above", BuildUpper, baking);
    }

    public float Height { get; }
    public Room[] Rooms { get; }

    /// <summary>Around all rooms.</summary>
    public Bounds Space { get; }
    public Model Lower { get; }
    public Model Upper { get; }

    /// <summary>Every room's side of each of its walls.</summary>
    public IEnumerable<WallSide> Sides =>
        from room in Rooms
        from side in room.Sides
        where !room.IsOpenAir || !Rooms.Any(other => other != room && other.Between(-1, 1).Contains(side.Spot.Position))
        let look = room.Walls.Accent is { } accent && side.Spot.Position.Z == room.North ? room.Walls with { Paint = accent } : room.Walls
        select new WallSide(side.Spot, side.Length, room.IsOpenAir ? Waist : Height, look, _openings);

    /// <summary>Each with its foot, facing into the room.</summary>
    public IEnumerable<(WallOpening Opening, Spot Spot)> Placed(WallOpeningKind kind) =>
        from side in Sides
        from one in side.Openings
        where one.Opening.Kind == kind
        select (one.Opening, side.Spot with { Position = new(one.Opening.X, 0, one.Opening.Z) });

    /// <summary>Returns the node of the upper part.</summary>
    public Node PutOn(Node root)
    {
        AddPart(root, Lower, 0, Waist);
        var upper = AddPart(root, Upper, Waist, Height);
        foreach (var room in Rooms)
        {
            var floor = new Node("Floor", root);
            if (room.Floor.SoundsWooden)
                floor.Tag = Flooring.WoodenTag;
            floor.Add<BoxCollider>(box => box.Fit(room.Between(-Slab, 0)));
            upper.Add<BoxCollider>(box => box.Fit(room.Between(Height, Height + Slab)));
        }
        return upper;
    }

    private Node AddPart(Node root, Model model, float low, float high)
    {
        var part = new Node(model.Name, root);
        part.Add<ModelRenderer>(renderer => (renderer.Model, renderer.CastsShadow) = (model, false));
        foreach (var solid in Sides.SelectMany(side => side.Solids(low, high)))
            part.Add<BoxCollider>(box => box.Fit(solid));
        return part;
    }

    private void BuildLower(ModelKit kit)
    {
        foreach (var room in Rooms)
            room.Floor.Lay(kit, room);
        foreach (var side in Sides)
            new WallBuilder(kit, side, 0, Waist).Build();
    }

    private void BuildUpper(ModelKit kit)
    {
        foreach (var room in Rooms.Where(static room => !room.IsOpenAir))
        {
            var ceiling = room.Between(Height, Height + 0.1f);
            kit.Box(ceiling.Centre, ceiling.Size, room.Walls.Ceiling, 0);
        }
        foreach (var side in Sides.Where(static side => side.Height > Waist))
            new WallBuilder(kit, side, Waist, Height).Build();
    }
}
