using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class CrashTests
{
    private static Node Pickup => GarageManager.Instance!.GetAllVehicles()[0];
    private static Veltra_CarController Car => Pickup.Get<Veltra_CarController>()!;
    private static float DentsShown => Pickup.FindDeep("Shell")!.Get<ModelRenderer>()!.Values!.Float("_DentCount");

    [Fact]
    public void A_wall_at_50_dents_breaks_and_tears_and_the_paid_repair_mends_it_all_from_afar()
    {
        using var stage = Stage.NewGame();
        stage.GetIn(Pickup);
        var (bumper, bonnet) = (Pickup.FindDeep("Bumper_F")!, Car.Damage!.parts[0]);
        var place = bumper.LocalPosition;
        HitWall(stage, 50);
        Assert.InRange(DentsShown, 1, 3);
        Assert.Null(bumper.Parent);
        Assert.False(Pickup.FindDeep("Bumper_R")!.Get<VehicleDetachablePart>()!.IsDetached);
        Assert.InRange(Maths.DeltaAngle(0, bonnet.Node.LocalAngles.X), -32, -16);
        Assert.Contains(
            Car.Lights!.lights,
            static l => l is { lightType: LightType.Headlight_LowBeam, broken: true, shards.IsEnabled: true }
        );
        Assert.DoesNotContain(Car.Lights.lights, static l => l is { lightType: LightType.Taillight, broken: true });

        stage.GetOut();
        stage.Run(10);
        Assert.False(bumper.IsActive);
        Assert.True(Car.Rigid!.IsAsleep);
        Car.LOD!.forceToLatestLevel = true;
        stage.Run(0.1);
        Assert.True(VehicleConditionManager.Instance!.TryRepairVehicle(VehicleIdentity.IdOf(Pickup), out _));
        stage.Run(0.1);
        Assert.Equal(0, DentsShown);
        Assert.True(bumper is { IsActive: true } && bumper.IsBelow(Pickup) && bumper.LocalPosition == place && bumper.Get<Body>() is null);
        Assert.Equal(0, Maths.DeltaAngle(0, bonnet.Node.LocalAngles.X), 0.5f);
        Assert.DoesNotContain(Car.Lights.lights, static l => l.broken);
    }

    [Fact]
    public void Dents_outlast_a_restart_and_a_nudge_leaves_none()
    {
        using var stage = Stage.NewGame();
        stage.GetIn(Pickup);
        HitWall(stage, 8);
        Assert.Equal(0, DentsShown);
        HitWall(stage, 50);
        var dents = Assert.Single(VehicleDamageManager.Instance!.GetSaveData());
        stage.Restart();
        stage.Run(0.1);
        Assert.Equal(dents.posRadius, VehicleDamageManager.Instance!.GetSaveData()[0].posRadius);
        Assert.Equal(dents.posRadius.Count, DentsShown);
    }

    [Fact]
    public void What_is_pressed_from_both_ends_isnt_worn_by_it()
    {
        using var stage = Stage.NewGame();
        stage.GetIn(Pickup);
        foreach (var side in (float[])[-1, 1])
        {
            var wall = Scenes.Active.Add("wall");
            wall.SetPlace(Pickup.ToWorld(new(0, 1, side * 2.9f)), Pickup.Rotation);
            wall.Add<BoxCollider>(static b => b.Size = new(6, 4, 1));
        }
        stage.Hold(Key.W, 5);
        Assert.InRange(VehicleConditionManager.Instance!.GetCondition(VehicleIdentity.IdOf(Pickup)), 0.98f, 1);
    }

    [Fact]
    public void Dents_point_inward_merge_when_near_and_the_seventeenth_replaces_the_shallowest()
    {
        using var stage = Stage.NewGame();
        var damage = VehicleDamageManager.Instance!;
        var root = Scenes.Active.Add("vehicle");
        void Dent(float z, float impulse) => damage.AddDent("id", root, new(1, 0, z), Vector3.UnitX, impulse);

        Dent(0, 2);
        var first = damage.GetSaveData()[0];
        Assert.Equal(0.694f, first.posRadius[0].W, 0.001f);
        Assert.True(Vector4.Distance(new(-1, 0, 0, 0.0975f), first.dirDepth[0]) < 1e-4f);
        Dent(0.2f, 4);
        Dent(0.2f, 4);
        Assert.Equal([new(1, 0, 0, 1.1f)], damage.GetSaveData()[0].posRadius);
        Assert.Equal(0.25f, damage.GetSaveData()[0].dirDepth[0].W);

        for (var i = 1; i <= 16; i++)
            Dent(i, i == 7 ? 1 : 3);
        var places = damage.GetSaveData()[0].posRadius;
        Assert.Equal((16, 16f), (places.Count, places[7].Z));
    }

    [Fact]
    public void A_damaged_record_loads_as_far_as_it_goes()
    {
        using var stage = Stage.NewGame();
        static VehicleDentsSaveData Record(string? id, int places, int pushes) =>
            new()
            {
                vehicleId = id,
                posRadius = [.. new Vector4[places]],
                dirDepth = [.. new Vector4[pushes]],
            };
        VehicleDamageManager.Instance!.LoadFromSave([Record("a", 20, 20), Record("b", 5, 4), Record(null, 1, 1), Record("c", 0, 0)]);
        Assert.Equal([16, 4], VehicleDamageManager.Instance.GetSaveData().Select(static d => d.posRadius.Count));
    }

    private static void HitWall(Stage stage, float kmh)
    {
        var wall = Scenes.Active.Add("wall");
        wall.SetPlace(Pickup.ToWorld(new(0, 1, 3.6f)), Pickup.Rotation);
        wall.Add<BoxCollider>(static b => b.Size = new(6, 4, 1));
        Car.Rigid!.Velocity = Pickup.Forward * (kmh / 3.6f);
        stage.Run(2);
        wall.DestroyNow();
    }
}
