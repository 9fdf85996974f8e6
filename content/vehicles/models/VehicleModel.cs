namespace Quarnby.Content;

/// <summary>
/// A vehicle as its recipe knows it: the models, and where everything sits that physics, driver and lights need. Metres
/// from a point on the ground in the middle of the body, x right, z forward; it steers on the left.
/// </summary>
public sealed record VehicleModel
{
    public const string HoldLayer = "Hold";

    public required string Name { get; init; }
    public required Model Body { get; init; }

    /// <summary>The body's own colour, which a coat of paint replaces.</summary>
    public Color FactoryColor { get; init; }

    /// <summary>Panes to be drawn with <see cref="Material.Glass"/>; none when the body's own windows are dark.</summary>
    public Model? Glass { get; init; }

    /// <summary>From the front to the rear.</summary>
    public required Axle[] Axles { get; init; }

    /// <summary>Boxes that together make the collider.</summary>
    public required Bounds[] Solids { get; init; }

    /// <summary>Roofed room for goods that is open behind: whoever stands before it doesn't look out of it.</summary>
    public Bounds? Hold { get; init; }
    public required Lamp[] Lamps { get; init; }

    /// <summary>Where the driver's hips are.</summary>
    public required Vector3 Seat { get; init; }

    /// <summary>Where a driver who gets out stands.</summary>
    public required Vector3 Exit { get; init; }

    public required SteeringWheelModel SteeringWheel { get; init; }
    public required Vector3 SteeringWheelAt { get; init; }

    /// <summary>Degrees by which the steering wheel's top leans away from the driver.</summary>
    public float SteeringWheelTilt { get; init; } = 25;

    /// <summary>All parts of the body that lie wholly within one of these boxes come off together.</summary>
    public Bounds[] Bumpers { get; init; } = [];
    public BonnetModel? Bonnet { get; init; }

    /// <summary>Ends of the exhaust pipes.</summary>
    public Vector3[] Exhausts { get; init; } = [];

    /// <summary>Where barrels stand, the first to be filled first.</summary>
    public Vector3[] CargoPlaces { get; init; } = [];

    /// <summary>The middle of the company's logo and name, seen from the side, where there is no tall door beside the seat.</summary>
    public Vector3? DecalAt { get; init; }

    /// <summary>Where a trailer hangs on.</summary>
    public Vector3? Coupling { get; init; }

    /// <summary>All of it in one piece, with dark windows: for pictures, parked cars and distant traffic.</summary>
    public Model Whole => field ??= Join();

    /// <summary>Above the wheel also from a low seat, and nearer to one that is far away.</summary>
    public Vector3 Eyes =>
        new(Seat.X, MathF.Max(Seat.Y + 0.62f, SteeringWheelAt.Y + 0.28f), MathF.Max(Seat.Z + 0.11f, SteeringWheelAt.Z - 0.5f));

    public float Wheelbase => Axles[0].Z - Axles[^1].Z;

    private Model Join()
    {
        var parts = new List<(Model, Vector3, float)> { (Body, default, 0) };
        if (Glass is not null)
            parts.Add((Glass, default, 0));
        foreach (var axle in Axles)
            parts.AddRange([(axle.Wheel.Model, axle.Right, 0), (axle.Wheel.Model, axle.Left, 180)]);
        return ModelRecipe.Join(Name + "-whole", [.. parts]);
    }
}
