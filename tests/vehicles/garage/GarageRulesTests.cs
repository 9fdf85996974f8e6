namespace Quarnby.Tests;

public sealed class GarageRulesTests : IDisposable
{
    private readonly Run _run = new();
    private readonly CaughtLog _log = new();
    private readonly GarageManager _garage;

    public GarageRulesTests()
    {
        var spots = Enumerable.Range(0, 5).Select(i => (Node?)new Node($"spot {i}", _run.Scene) { Position = new(i * 10, 0, 0) }).ToList();
        _run.Scene.Add("wallet").Add<PlayerWallet>();
        _run.Scene.Add("warehouse").Add<ResourceWarehouse>();
        _run.Scene.Add("conditions").Add<VehicleConditionManager>();
        _run.Scene.Add("paints").Add<VehiclePaintManager>();
        _garage = _run
            .Scene.Add("garage")
            .Add<GarageManager>(g =>
            {
                g.parkingSpots = spots;
                g.maxVehicles = 5;
                g.vehicleCatalog =
                [
                    new()
                    {
                        vehicleId = "truck",
                        vehicleName = "Truck",
                        price = 10_000,
                        vehiclePrefab = Template("truck"),
                    },
                    new()
                    {
                        vehicleId = "gold",
                        price = 100,
                        currencyType = CurrencyType.Hard,
                        vehiclePrefab = Template("gold"),
                    },
                ];
            });
        Run.Frames(2);
    }

    public void Dispose()
    {
        _log.Dispose();
        _run.Dispose();
    }

    private static Node Template(string model)
    {
        var template = new Node(model);
        template.Add<VehicleIdentity>().SetVehicleDataId(model);
        template.Add<Body>();
        template.Add<Veltra_CarController>();
        new Node("engine", template).Add<Veltra_Engine>(static e => e.maximumTorqueAsNM = 200);
        new Node("body", template).Add<ModelRenderer>(static r => r.Material = Material.Body);
        new Node("glass", template).Add<ModelRenderer>(static r => r.Material = Material.Glass);
        return template;
    }

    private Node Deliver(string model = "truck") => _garage.DeliverPaidVehicle(_garage.FindVehicleData(model), out _)!;

    [Theory]
    [InlineData("truck#1 truck#3 truck#5", "truck#6")]
    [InlineData("truck gold#7 truck#x", "truck#1")]
    public void A_new_vehicle_takes_the_next_number_of_its_model(string owned, string expected)
    {
        _garage.LoadFromSave([.. owned.Split(' ')], null);
        // One without a number got one of its own when it was parked.
        foreach (var vehicle in _garage.GetAllVehicles())
            _garage.RemoveVehicle(vehicle);
        Assert.Equal(expected, _garage.GenerateInstanceId("truck"));
    }

    [Fact]
    public void Paid_vehicles_without_a_spot_wait_and_come_after_a_sale()
    {
        var first = Deliver();
        for (var i = 0; i < 4; i++)
            Deliver(i == 0 ? "gold" : "truck");
        Assert.Null(_garage.DeliverPaidVehicle(_garage.FindVehicleData("gold"), out var waits));
        Assert.True(waits && _garage.CanFreeSpotBySelling);
        Assert.Equal((1, 6, 2), (_garage.WaitingVehicleCount, _garage.GetOwnedVehicleIds().Count, _garage.CountOwnedOfModel("gold")));

        VehicleConditionManager.Instance!.SetCondition("truck#1", 0.5f);
        VehiclePaintManager.Instance!.SetPaint("truck#1", 3, save: false);
        var money = PlayerWallet.Instance!.Money;
        Assert.True(_garage.TrySellVehicle(first, out var refund, out _));
        Assert.Equal((2500, money + 2500, 0L), (refund, PlayerWallet.Instance.Money, PlayerWallet.Instance.LifetimeEarned));
        Assert.Equal(
            (1, 0),
            (VehicleConditionManager.Instance.GetCondition("truck#1"), VehiclePaintManager.Instance.GetPaintIndex("truck#1"))
        );
        Run.Frames(3);
        Assert.Equal(0, _garage.WaitingVehicleCount);
        Assert.Equal(new(0, 0, 0), _garage.GetVehicleById("gold#2")!.Position);
        Assert.DoesNotContain("truck#1", _garage.GetOwnedVehicleIds());
    }

    [Fact]
    public void Whoever_has_more_vehicles_than_open_spots_keeps_them_and_gets_no_more()
    {
        _garage.LoadFromSave(["truck#1", "truck#2", "truck#3", "truck#4", "truck#5"], null);
        Assert.Equal((5, 3, false), (_garage.VehicleCount, _garage.UnlockedSlots, _garage.HasFreeSpot));
    }

    [Fact]
    public void What_can_not_be_sold_stays()
    {
        var only = Deliver();
        Assert.False(_garage.CanSellVehicle(only, out _));
        var gold = Deliver("gold");
        Assert.False(_garage.CanSellVehicle(gold, out _));
        Assert.Equal(0, _garage.GetSellPrice(gold));
        Assert.True(_garage.CanSellVehicle(only, out _));
        new Node("tank", only).Add<VehicleOilTank>(static t => t.capacityUnits = 10).AddOil(1);
        Assert.False(_garage.TrySellVehicle(only, out _, out _));
        Assert.False(_garage.TrySellVehicle(null, out _, out _));
        Assert.Equal(2, _garage.VehicleCount);
    }

    [Fact]
    public void A_vehicle_that_needs_a_spot_moves_the_other_one_on()
    {
        var (first, second) = (Deliver(), Deliver());
        _garage.SetActiveVehicle(first);
        var guest = _garage.FindVehicleData("truck")!.vehiclePrefab!.Copy();
        Assert.True(_garage.AddVehicleToSpot(guest, 0, setAsActive: true));
        Assert.Equal([guest, second, first], _garage.GetAllVehicles());
        Assert.Equal(new(20, 0, 0), first.Position);
        Assert.Same(guest, _garage.ActiveVehicle);
        Run.Frames(60);
        Assert.True(first.Get<Body>()!.IsAsleep);
        Assert.False(first.GetInChildren<Veltra_Engine>()!.IsEnabled);
        Assert.False(_garage.HasFreeSpot);
    }

    [Fact]
    public void What_stands_on_a_free_marker_is_not_built_into()
    {
        var left = _run.Scene.Add("left behind");
        left.Position = new(1, 1, 0);
        left.Add<Body>();
        left.Add<BoxCollider>();
        Run.Frames(1);
        Assert.Equal(new(10, 0, 0), Deliver().Position);
    }

    [Fact]
    public void Spots_cost_more_each_time_and_nothing_is_taken_for_none()
    {
        var (wallet, store) = (PlayerWallet.Instance!, ResourceWarehouse.Instance!);
        wallet.SetMoney(300_000);
        store.AddResource(ResourceType.Wood, 30);
        store.AddResource(ResourceType.Stone, 30);
        store.AddResource(ResourceType.Metal, 17);
        Assert.True(_garage.TryPurchaseNextSlot(out _));
        Assert.Equal(
            (225_000, 20, 20, 11, 4),
            (
                wallet.Money,
                store.GetAmount(ResourceType.Wood),
                store.GetAmount(ResourceType.Stone),
                store.GetAmount(ResourceType.Metal),
                _garage.UnlockedSlots
            )
        );
        Assert.False(_garage.TryPurchaseNextSlot(out var error));
        Assert.Equal("Не хватает ресурсов: 20 Wood • 20 Stone • 12 Metal", error);
        Assert.Equal((225_000, 20), (wallet.Money, store.GetAmount(ResourceType.Wood)));
        Assert.Equal(50, _garage.GetNextSlotGemsCost());
        Assert.True(_garage.TryGrantSlotFromGems(out _));
        Assert.False(_garage.TryGrantSlotFromGems(out _) || _garage.TryPurchaseNextSlot(out _));
        _garage.LoadSlotsFromSave(99);
        Assert.Equal(2, _garage.PurchasedSlots);
    }

    [Fact]
    public void Wear_comes_with_the_way_and_costs_power_until_the_repair()
    {
        var vehicle = Deliver();
        _garage.SetActiveVehicle(vehicle);
        var (conditions, engine) = (VehicleConditionManager.Instance!, vehicle.GetInChildren<Veltra_Engine>()!);
        vehicle.Get<Body>()!.IsKinematic = true;
        for (var i = 0; i <= 50; i++)
        {
            vehicle.Position = new(i * 20, 0, 0);
            Run.Frames(26);
        }
        Assert.Equal(0.98f, conditions.GetCondition("truck#1"), 0.001f);
        vehicle.Position = new(0, 0, 0);
        Run.Frames(26);
        Assert.Equal(0.98f, conditions.GetCondition("truck#1"), 0.001f);

        conditions.SetCondition("truck#1", 0.25f);
        Assert.Equal(160, engine.maximumTorqueAsNM, 0.01f);
        Assert.Equal(8625, conditions.GetRepairCost("truck#1"));
        PlayerWallet.Instance!.SetMoney(8624);
        Assert.False(conditions.TryRepairVehicle("truck#1", out _) || conditions.TryRepairVehicleWithKit("truck#1", out _));
        PlayerWallet.Instance.SetMoney(8625);
        Assert.True(conditions.TryRepairVehicle("truck#1", out _));
        Assert.Equal((0, 200), (PlayerWallet.Instance.Money, engine.maximumTorqueAsNM));
        Assert.False(conditions.RepairVehicleFree("truck#1"));
    }

    [Fact]
    public void Paint_covers_the_body_alone_and_only_real_colours_count()
    {
        var vehicle = Deliver();
        var paints = VehiclePaintManager.Instance!;
        var (body, glass) = (vehicle.Find("body")!.Get<ModelRenderer>()!, vehicle.Find("glass")!.Get<ModelRenderer>()!);
        body.OwnValues.Set("_VehicleDirt", 0.5f);
        paints.SetPaint("truck#1", 4, save: false);
        paints.SetPaint("truck#1", 13, save: false);
        Assert.Equal(
            (1, 0.5f, VehiclePaint.SwatchColor(4)),
            (body.Values!.Float("_VehiclePaintBlend"), body.Values.Float("_VehicleDirt"), body.Values.Color("_VehiclePaintColor"))
        );
        Assert.Null(glass.Values);
        paints.LoadFromSave([
            new() { vehicleId = "truck#1", paintIndex = 2 },
            new() { vehicleId = "a", paintIndex = 0 },
            new() { vehicleId = "b", paintIndex = 13 },
        ]);
        Assert.Equal("truck#1", Assert.Single(paints.GetSaveData()).vehicleId);
        paints.SetPaint("truck#1", 0, save: false);
        Assert.Empty(paints.GetSaveData());
        Assert.Equal(0, body.Values!.Float("_VehiclePaintBlend"));
    }
}
