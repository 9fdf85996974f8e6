namespace Quarnby.Tests;

public sealed class RigTankPumpTests : IDisposable
{
    private readonly Run _run = new();
    private readonly OilRigController _rig;
    private readonly RigTankPumpZone _zone;

    public RigTankPumpTests()
    {
        _rig = _run.Scene.Add("Rig_1").Add<OilRigController>();
        _rig.LoadFromSave(
            new()
            {
                rigTier = 3,
                tankLevel = 1,
                tankAmount = 20,
                currentFuel = 1,
                currentCondition = 1,
            }
        );
        var zone = new Node("Zone", _rig.Node);
        zone.Add<BoxCollider>(static box => (box.Size, box.IsTrigger) = (new(10), true));
        _zone = zone.Add<RigTankPumpZone>();
    }

    public void Dispose() => _run.Dispose();

    private VehicleOilTank Park(float x, int units = 0, ResourceType product = ResourceType.Oil)
    {
        var truck = _run.Scene.Add("Truck");
        truck.Position = new(x, 0, 0);
        truck.Add<Body>(static b => b.UsesGravity = false);
        truck.Add<BoxCollider>();
        new Node("Rear", truck) { LocalPosition = new(0, 0, 2) }.Add<BoxCollider>();
        var tank = truck.Add<VehicleOilTank>();
        tank.AddUnits(product, units);
        Run.Frames(4);
        return tank;
    }

    [Fact]
    public void It_fills_the_truck_by_whole_units_until_one_side_has_no_more()
    {
        var tank = Park(0, units: 8);
        _zone.OnPumpClicked();
        Run.Frames(76);
        Assert.Equal((11, 17), (tank.CurrentUnits, _rig.TankAmount));
        Run.Frames(200);
        Assert.Equal((15, 13), (tank.CurrentUnits, _rig.TankAmount));
        tank.RemoveUnits(15);
        Run.Frames(100);
        Assert.Equal((0, 13), (tank.CurrentUnits, _rig.TankAmount));
    }

    [Theory]
    [InlineData(5, ResourceType.Diesel, 5)]
    [InlineData(15, ResourceType.Oil, 15)]
    [InlineData(0, ResourceType.Diesel, 2)]
    public void Another_product_and_a_full_tank_are_refused(int held, ResourceType product, int after)
    {
        var tank = Park(0, held, product);
        _zone.OnPumpClicked();
        Run.Frames(60);
        Assert.Equal((after, 20 - after + held), (tank.CurrentUnits, _rig.TankAmount));
    }

    [Fact]
    public void A_tank_that_is_built_beside_a_waiting_truck_can_be_pumped_at_once()
    {
        _rig.LoadFromSave(new() { rigTier = 3 });
        var truck = Park(0);
        _run.Scene.Add("Player").Add<PlayerInteraction>();
        Run.Frames(2);
        Assert.Null(InteractionOffers.GetBest(InteractionSlot.Item));
        _rig.LoadFromSave(
            new()
            {
                rigTier = 3,
                tankLevel = 1,
                tankAmount = 20,
            }
        );
        Run.Frames(2);
        var offer = InteractionOffers.GetBest(InteractionSlot.Item);
        Assert.NotEqual("", offer?.Text);
        offer!.Execute();
        Run.Frames(60);
        Assert.Equal(2, truck.CurrentUnits);
    }

    [Fact]
    public void The_next_truck_waits_until_the_first_has_gone()
    {
        var (first, second) = (Park(-3), Park(3));
        _zone.OnPumpClicked();
        Run.Frames(60);
        Assert.Equal((2, 0), (first.CurrentUnits, second.CurrentUnits));
        first.Node.Destroy();
        Run.Frames(60);
        Assert.Equal((0, 18), (second.CurrentUnits, _rig.TankAmount));
        _zone.OnPumpClicked();
        Run.Frames(60);
        Assert.Equal(2, second.CurrentUnits);
        second.Get<Body>()!.Teleport(new(40, 0, 0), Quaternion.Identity);
        Run.Frames(100);
        _zone.OnPumpClicked();
        Run.Frames(60);
        Assert.Equal((2, 16), (second.CurrentUnits, _rig.TankAmount));
    }
}
