using Quarnby.Content;

namespace Quarnby.Tests;

/// <summary>Nobody checks the catalog while the game runs, and a mistake there costs the player a vehicle that was paid for.</summary>
public sealed class VehicleCatalogTests : IDisposable
{
    private readonly Run _run = new(withGame: true);
    private readonly List<VehicleData> _catalog = Resources.Load<List<VehicleData>>("VehicleCatalog")!;

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Every_model_can_be_told_sold_and_spawned()
    {
        var texts = Resources.Load<string>("vehicles/dealer/texts.en.json");
        Assert.Equal(VehicleCatalog.Models.Select(static m => m.Name).Order(), _catalog.Select(static d => d.vehicleId).Order());
        Assert.Equal(_catalog.Count, _catalog.DistinctBy(static d => d.vehicleId).Count());
        Assert.Equal(_catalog.Count, _catalog.DistinctBy(static d => d.vehicleName).Count());
        foreach (var data in _catalog)
        {
            Assert.Matches("^[a-z0-9_]+$", data.vehicleId);
            foreach (var key in (string[])[data.NameKey, data.description])
                Assert.True(texts!.Contains($"\"{key}\""), $"{data.vehicleId} has no text {key}.");
            Assert.Equal(data.vehicleId, data.vehiclePrefab!.Get<VehicleIdentity>()!.VehicleDataId);
            Assert.True(data.IsRealMoney ? data.iapProductId.Length > 0 : data.EffectivePrice > 0, data.vehicleId);
            Assert.True(data is { fuelCapacity: > 0, maxSpeed: > 0 }, data.vehicleId);
            // Drivers carry barrels only, and a tractor nothing without its trailer.
            Assert.Equal(data.IsTanker || data.isTractor, data.cargoCapacity == 0);
        }
    }

    [Fact]
    public void The_models_that_others_count_on_are_as_they_need_them()
    {
        var truck = Find("bus_02");
        Assert.True(
            truck
                is {
                    IsReleased: true,
                    currencyType: CurrencyType.Soft,
                    requiredLevel: 0,
                    requiredUnlockId: "",
                    cargoCapacity: 8,
                    price: < 100_000
                }
        );
        Assert.Equal(4, Find("pickup").cargoCapacity);
        Assert.True(
            Find("truck_mack")
                is { isTractor: true, hitchClass: HitchClass.FifthWheel, IsRealMoney: true, bundledTrailerId: "trailer_plane" }
        );
        Assert.True(Find("truck_man") is { isTractor: true, hitchClass: HitchClass.FifthWheel });
        Assert.True(Find("truck_tank").IsTanker);
        Assert.Contains(_catalog, static d => d is { IsReleased: true, requiredUnlockId: "city_truck" });
        foreach (var currency in Enum.GetValues<CurrencyType>())
            Assert.Contains(_catalog, d => d.currencyType == currency);
    }

    private VehicleData Find(string id) => _catalog.Single(d => d.vehicleId == id);
}
