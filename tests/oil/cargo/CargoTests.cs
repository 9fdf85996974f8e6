using Quarnby.Content;

namespace Quarnby.Tests;

public sealed class CargoTests : IDisposable
{
    private readonly Run _run = new(withGame: true);
    private readonly VehicleCargo _cargo;
    private readonly PlayerCarry _hands;
    private readonly List<string> _heard = [];

    public CargoTests()
    {
        var scene = _run.Scene;
        scene.Add("Warehouse").Add<ResourceWarehouse>();
        var player = scene.Add("Player");
        player.Tag = "Player";
        _hands = player.Add<PlayerCarry>(h => (h.carrySocket, h.animator) = (new Node("Socket", player), player.Add<Animator>()));
        _cargo = CargoBed.AddTo(scene.Add("Truck"), [new(0, 1, 0), new(1, 1, 0), new(0, 1, -1), new(1, 1, -1)]);
        _cargo.OnCargoChanged.Join((count, capacity) => _heard.Add($"{count}/{capacity}"));
    }

    public void Dispose() => _run.Dispose();

    private static OilBarrel NewBarrel() => Resources.Load<Node>("Cargo/Barrel")!.Copy().Get<OilBarrel>()!;

    private void AddTrailer(int places) =>
        _cargo.AttachTrailerSlots([.. Enumerable.Range(0, places).Select(i => Scenes.Active.Add($"Trailer{i}"))], null);

    [Fact]
    public void Barrels_go_from_hands_to_places_and_back()
    {
        Assert.False(_cargo.TryLoadBarrelFromHands(_hands));
        var (first, second) = (NewBarrel(), NewBarrel());
        foreach (var barrel in (OilBarrel[])[first, second])
        {
            Assert.True(_hands.TryPickUpPack(barrel));
            Assert.False(_hands.TryPickUpBarrel(NewBarrel()));
            Assert.True(_cargo.TryLoadBarrelFromHands(_hands));
        }
        Assert.Equal(_cargo.barrelSlots[1].Position, second.Node.Position);
        Assert.False(second.Get<Body>()!.IsEnabled);

        Assert.True(_cargo.TryTakeBarrelToHands(_hands));
        Assert.Same(second, _hands.CarriedBarrel);
        Assert.False(_cargo.TryTakeBarrelToHands(_hands));
        Assert.Equal(["1/4", "2/4", "1/4"], _heard);
    }

    [Fact]
    public void Hands_without_a_socket_leave_the_barrel_on_the_ground()
    {
        _cargo.TrySpawnPack(ResourceType.Oil);
        _hands.SetCarrySocket(null);
        Assert.True(_cargo.TryTakeBarrelToHands(_hands));
        Assert.Equal((false, 0), (_hands.HasCargo, _cargo.CurrentCount));
        var barrel = Scenes.Find<OilBarrel>()!;
        Assert.True(barrel.Get<Body>()!.IsEnabled);
        Assert.False(barrel.IsLoaded);
    }

    [Fact]
    public void A_trailer_is_filled_last_emptied_first_and_saves_its_own_part()
    {
        AddTrailer(2);
        for (var i = 0; i < 4; i++)
            _cargo.TrySpawnPack(i == 1 ? ResourceType.Wood : ResourceType.Oil);
        Assert.True(_cargo.TrySpawnPack(ResourceType.Stone, out var stone));
        Assert.Equal("Trailer0", stone!.Node.Parent!.Name);
        Assert.Equal([(0, 3), (1, 1)], _cargo.BuildSaveData().Select(p => (p.resourceTypeInt, p.packCount)));
        Assert.True(_cargo.TryTakeNonOilPackToHands(_hands));
        Assert.Same(stone, _hands.CarriedPack);
        _cargo.DetachTrailerSlots();
        Assert.Equal((4, 4, false), (_cargo.CurrentCount, _cargo.Capacity, _cargo.HasTrailerSlots));
    }

    [Fact]
    public void Only_whole_packs_are_removed()
    {
        foreach (var units in (int[])[3, 3, 2])
        {
            _cargo.TrySpawnPack(ResourceType.Metal, out var pack);
            pack!.unitsInPack = units;
        }
        Assert.Equal(5, _cargo.CountRemovableUnits(ResourceType.Metal, 5));
        Assert.Equal(5, _cargo.RemoveUnits(ResourceType.Metal, 5));
        Assert.Equal(3, _cargo.CountUnits(ResourceType.Metal));
        _heard.Clear();
        Assert.Equal(0, _cargo.RemoveUnits(ResourceType.Metal, 0));
        Assert.Empty(_heard);
    }

    [Fact]
    public void Barrels_are_sold_one_by_one()
    {
        var (sold, log) = (0, new List<string>());
        for (var i = 0; i < 3; i++)
            _cargo.TrySpawnPack(ResourceType.Oil);
        _cargo.TrySpawnPack(ResourceType.Wood);
        _cargo.OnBarrelSelling.Join(_ => log.Add($"{Time.Now:0.0}"));
        _cargo.SellAllAnimated(0.5f, units => sold = units);
        Run.Frames(76);
        Assert.Equal(["0.0", "0.5", "1.0"], log);
        Assert.Equal((3, 1), (sold, _cargo.CurrentCount));
    }

    [Fact]
    public void What_finds_no_place_after_a_load_goes_to_the_warehouse()
    {
        using var log = new CaughtLog();
        _cargo.LoadFromSave([
            new() { resourceTypeInt = 77, packCount = 2 },
            new() { resourceTypeInt = 0, packCount = 3 },
            new() { resourceTypeInt = 1, packCount = 3 },
            new() { resourceTypeInt = 2, packCount = -5 },
        ]);
        Assert.Equal((4, 3, 1), (_cargo.CurrentCount, _cargo.CountPacks(ResourceType.Oil), _cargo.CountPacks(ResourceType.Wood)));
        Assert.Equal(2, ResourceWarehouse.Instance!.GetAmount(ResourceType.Wood));
        Assert.Contains("77", Assert.Single(log.Warnings));
        Assert.False(_cargo.GetBarrels()[0].TryClaimHaulExp(HaulExpStage.Unload));
    }

    [Fact]
    public void Canisters_come_back_before_the_vehicle_is_awake()
    {
        var vehicle = new Node("Truck") { IsActive = false };
        CargoBed.AddTo(vehicle, [new(0, 1, 0), new(1, 1, 0)]);
        vehicle.MoveToScene(Scenes.Active);
        var canisters = vehicle.GetInChildren<VehicleFuelCargo>(evenInactive: true)!;
        canisters.LoadFromSave(5);
        vehicle.IsActive = true;
        Assert.Equal(2, canisters.CurrentCount);
        Assert.True(canisters.TryTakeCanisterToHands(_hands));
        Assert.True(canisters.TryLoadCanisterFromHands(_hands));
    }

    [Fact]
    public void A_tank_holds_one_liquid_at_a_time()
    {
        var tank = Resources.Load<Node>("vehicles/truck_tank_small")!.Copy().Get<VehicleOilTank>()!;
        tank.LoadFromSave(10, (int)ResourceType.Gasoline);
        Assert.Equal((5, 0, 0), (tank.AddUnits(ResourceType.Gasoline, 8), tank.AddUnits(ResourceType.Diesel, 1), tank.RemoveOil(5)));
        Assert.Equal(15, tank.RemoveUnits(20));
        Assert.Equal(3, tank.AddUnits(ResourceType.Diesel, 3));
        Assert.Equal((ResourceType.Diesel, 3), (tank.Product, tank.CurrentUnits));
        tank.LoadFromSave(40, 99);
        Assert.Equal((ResourceType.Oil, 15), (tank.Product, tank.CurrentUnits));
    }

    [Fact]
    public void Every_pack_of_the_catalog_carries_what_it_says()
    {
        foreach (var entry in CargoPackCatalog.Instance.Entries)
        {
            var pack = entry.packPrefab!.Get<CargoPack>()!;
            Assert.Equal((entry.resourceType, entry.unitsPerPack), (pack.CargoType, pack.Units));
            Assert.Equal(entry.resourceType == ResourceType.Oil, pack is OilBarrel);
            Assert.NotNull(entry.packPrefab.Get<Collider>());
        }
    }
}
