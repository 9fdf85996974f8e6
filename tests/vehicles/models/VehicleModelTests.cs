using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class VehicleModelTests
{
    static VehicleModelTests() => ModelCache.Folder = Stage.SharedModels;

    public static TheoryData<string> Names => [.. All.Select(static v => v.Name)];

    private static VehicleModel[] All =>
        [
            .. VehicleCatalog.Models,
            CityCarModel.Hatchback,
            CityCarModel.Saloon,
            CityCarModel.Estate,
            CityCarModel.Van,
            CityCarModel.SmallBus,
        ];

    [Theory]
    [MemberData(nameof(Names))]
    public void Vehicles_keep_the_triangle_budgets(string name)
    {
        var vehicle = All.Single(v => v.Name == name);
        int[] budget = name.StartsWith("car-", StringComparison.Ordinal) ? [5800, 1800, 900, 300] : [12200, 4200, 2700, 960];
        for (var level = 0; level < budget.Length; level++)
        {
            Assert.InRange(vehicle.Whole.Levels[level].TriangleCount, 100, budget[level]);
            Assert.Equal(0, vehicle.Whole.Levels[level].Bounds.Min.Y, 0.05f);
        }
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void Everything_sits_where_its_vehicle_is(string name)
    {
        var vehicle = All.Single(v => v.Name == name);
        var body = vehicle.Body.Bounds;
        foreach (var solid in vehicle.Solids)
            Assert.True(body.Grown(0.05f).Contains(solid.Min) && body.Grown(0.05f).Contains(solid.Max), $"{solid} sticks out of {body}.");
        foreach (var lamp in vehicle.Lamps)
            Assert.True(body.Grown(0.05f).Contains(lamp.Position), $"{lamp} floats.");
        foreach (var type in Enum.GetValues<LightType>().Except([LightType.Headlight_HighBeam]))
            Assert.Contains(vehicle.Lamps, lamp => lamp.Type == type);
        Assert.True(
            body.Contains(vehicle.Seat) && body.Contains(vehicle.SteeringWheelAt) && !body.Contains(vehicle.Exit + new Vector3(0, 1, 0))
        );
        Assert.True(vehicle.Seat.Y + 0.88f < vehicle.Solids.Max(static s => s.Max.Y), "The driver's head is in the roof.");
        Assert.All(vehicle.Axles, axle => Assert.InRange(axle.Track + axle.Wheel.Width, 1.4f, body.Size.X + 0.2f));

        // A barrel is 0.58 m wide; each needs its own place.
        for (var i = 0; i < vehicle.CargoPlaces.Length; i++)
        for (var k = 0; k < i; k++)
            Assert.True(Vector3.Distance(vehicle.CargoPlaces[i], vehicle.CargoPlaces[k]) > 0.6f);
    }
}
