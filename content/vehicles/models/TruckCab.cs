namespace Quarnby.Content;

/// <summary>What every truck with the same cabin has from it. Its places are seen from the ground below the front axle.</summary>
internal sealed record TruckCab
{
    public required Panes Panes { get; init; }
    public required Vector3 Seat { get; init; }
    public Vector3? DecalAt { get; init; }
    public required Vector3 Exit { get; init; }
    public required Vector3 SteeringWheel { get; init; }
    public required float SteeringWheelTilt { get; init; }
    public required Lamp[] Lamps { get; init; }
    public required Bounds[] Solids { get; init; }
    public required Bounds Bumper { get; init; }
    public required Axle Front { get; init; }
    public required Axle Rear { get; init; }
    public Vector3[] Exhausts { get; init; } = [];

    /// <summary>The whole truck, but for what only this one has.</summary>
    /// <param name="rear">Where its frame ends.</param>
    /// <param name="load">Solids behind the cabin.</param>
    public VehicleModel Truck(
        string name,
        Action<ModelKit> build,
        Finish paint,
        float frontAxle,
        float[] rearAxles,
        float rear,
        Bounds[] load,
        Baking? baking = null
    )
    {
        var at = new Vector3(0, 0, frontAxle);
        return new()
        {
            Name = name,
            Body = ModelRecipe.Make(name, build, baking),
            FactoryColor = paint.Color,
            Glass = VehicleParts.Glass(name + "-glass", Panes, at),
            Axles = [Front with { Z = frontAxle }, .. rearAxles.Select(z => Rear with { Z = z })],
            Solids = [.. Solids.Select(s => new Bounds(s.Min + at, s.Max + at)), .. load],
            Lamps = [.. Lamps.Select(l => l with { Position = l.Position + at }), .. TruckFrame.LampsAt(rear - 0.02f)],
            Seat = Seat + at,
            DecalAt = DecalAt + at,
            Exit = Exit + at,
            SteeringWheel = SteeringWheelModel.Truck,
            SteeringWheelAt = SteeringWheel + at,
            SteeringWheelTilt = SteeringWheelTilt,
            Bumpers = [new(Bumper.Min + at, Bumper.Max + at), TruckFrame.BumperAt(rear)],
            Exhausts = [.. Exhausts.Select(e => e + at)],
        };
    }
}
