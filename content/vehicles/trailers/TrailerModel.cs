namespace Quarnby.Content;

/// <summary>A trailer as its recipe knows it. Metres from a point on the ground below its middle; it is towed towards +z.</summary>
public sealed record TrailerModel
{
    public required string Name { get; init; }
    public required Model Body { get; init; }
    public required Axle[] Axles { get; init; }

    /// <summary>King pin or towing eye: what meets a vehicle's <see cref="VehicleModel.Coupling"/>.</summary>
    public required Vector3 Pin { get; init; }

    /// <summary>What it stands on while nothing holds it, the point on the ground where they do, and how wide apart.</summary>
    public required Model Legs { get; init; }
    public required Vector3 LegsAt { get; init; }
    public required float LegsWidth { get; init; }

    /// <summary>Boxes that together make the collider; the first is the floor.</summary>
    public required Bounds[] Solids { get; init; }
    public required Lamp[] Lamps { get; init; }
    public required Vector3[] CargoPlaces { get; init; }

    /// <summary>All of it in one piece, for pictures.</summary>
    public Model Whole =>
        field ??= ModelRecipe.Join(
            Name + "-whole",
            [
                (Body, default, 0),
                (Legs, LegsAt, 0),
                .. Axles.SelectMany(static a => ((Model, Vector3, float)[])[(a.Wheel.Model, a.Right, 0), (a.Wheel.Model, a.Left, 180)]),
            ]
        );
}
