using Quarnby.Content;
using Quarnby.Staging;
using static Quarnby.WorkstationController;

namespace Quarnby.Tests;

public sealed class WorkstationTests : IDisposable
{
    private const ResourceType Timber = ResourceType.Log;

    private readonly Stage _stage = Stage.NewGame();

    private static WorkstationController Sawmill => MachineWithId("workstation_sawmill_main");
    private static WorkstationController Smelter => MachineWithId("workstation_smelter_main");
    private static Vector3 Lane => Smelter.Node.ToWorld(new(4, 0.3f, 5));
    private static PlayerCarry Hands => PlayerInteraction.FindLocalCarry()!;
    private static ResourceWarehouse Warehouse => ResourceWarehouse.Instance!;
    private static int WoodExp => ProfessionManager.Instance!.GetTotalExp(ProfessionType.Wood);

    public WorkstationTests()
    {
        var construction = ConstructionManager.Instance!;
        foreach (var slot in construction.GetEmptySlots().Where(static slot => slot.builtVisual is not null))
            slot.SetBuilt(construction.GetBuildingData(slot.AllowedBuildingType));
        _stage.RunFrames(2);
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Ore_from_the_pickup_becomes_the_metal_in_the_warehouse_that_a_rigs_tank_takes()
    {
        var pickup = GarageManager.Instance!.GetAllVehicles()[0];
        var cargo = pickup.GetInChildren<VehicleCargo>()!;
        cargo.TrySpawnPack(ResourceType.Ore);
        cargo.TrySpawnPack(ResourceType.Ore);
        Park(pickup, Lane, 90);
        for (var i = 0; i < 2; i++)
        {
            UseTrunk(pickup);
            WalkToBelt(Smelter.StartPos);
            _stage.RunUntil(() => _stage.Sees("Put on the belt: Ore"));
            _stage.Press(Key.E);
        }
        _stage.RunUntil(() => Smelter.OutputCount == 10, within: 60);

        while (Smelter.OutputCount > 0)
        {
            WalkToBelt(Smelter.EndPos);
            _stage.Press(Key.E);
            Assert.Equal(ResourceType.Metal, Hands.CarriedPack?.CargoType);
            UseTrunk(pickup);
            if (!cargo.HasFreeSlot || Smelter.OutputCount == 0)
                Deliver(pickup);
        }

        var rig = OilRigController.All[0];
        rig.LoadFromSave(new() { rigTier = 3 });
        PlayerWallet.Instance!.SetMoney(GameBalanceConfig.Instance.rigTankBuildCost);
        Assert.True(rig.TryBuildTank(out var error), error);
        Assert.Equal(0, Warehouse.GetAmount(ResourceType.Metal));
    }

    [Fact]
    public void The_belt_says_what_it_takes_and_when_to_wait_and_the_label_what_goes_on()
    {
        var point = Sawmill.Node.GetInChildren<ConveyorInputPoint>()!;
        var label = Sawmill.Node.GetInChildren<WorkstationWorldStatusUI>()!;
        label.visibleDistance = float.MaxValue;
        Hold(ResourceType.Ore);
        _stage.Run(0.6);
        Assert.Equal(("Goes here: Log", "Waiting for: Log"), (point.PromptText, label.statusText!.Text));
        Assert.False(Sawmill.TryPutFromHands(Hands));

        Lay(Sawmill, Timber);
        Hold(Timber);
        _stage.Run(0.1);
        Assert.Equal(
            ("The belt is busy — please wait", "Sawing…", "Queue: 1"),
            (point.PromptText, label.statusText.Text, label.countersText!.Text)
        );

        _stage.RunUntil(() => Sawmill.IsProcessing);
        Assert.Equal("Put on the belt: Log", point.PromptText);
        _stage.RunUntil(() => !Sawmill.IsAwake);
        Assert.Equal(("Done — take it from the belt", "Done: 5"), (label.statusText.Text, label.countersText.Text));
    }

    [Fact]
    public void A_full_belt_stops_the_machine_until_a_plank_is_taken()
    {
        Sawmill.LoadFromSave(
            new()
            {
                recipeId = "sawmill_wood",
                outputReady = 12,
                bufferTypes = [(int)Timber],
                bufferCounts = [1],
            }
        );
        _stage.Run(1);
        Assert.Equal((true, false, 10, 2), (Sawmill.IsOutputBlocked, Sawmill.IsAwake, Sawmill.OutputCount, Sawmill.PendingOutputCount));
        List<ManagementAttention.Item> problems = [];
        ManagementAttention.Collect(problems);
        Assert.Contains(problems, static problem => problem.Works == Sawmill);
        Hold(Timber);
        Assert.Equal("Output full — take the products", Sawmill.Node.GetInChildren<ConveyorInputPoint>()!.PromptText);
        Hands.TakeCarriedPack()!.Node.Destroy();

        Assert.True(Sawmill.TryTakeOutputToHands(Hands));
        Assert.False(Sawmill.TryTakeOutputToHands(Hands));
        _stage.RunUntil(() => !Sawmill.IsAwake);
        Assert.Equal((10, 1, 1), (Sawmill.OutputCount, Sawmill.PendingOutputCount, Sawmill.GetBufferCount(Timber)));
    }

    [Theory]
    [InlineData(1, 0)] // on the belt
    [InlineData(6, 2)] // being sawn
    [InlineData(13, 0)] // planks are coming out
    [InlineData(13, 3600)]
    [InlineData(1, 3600)]
    public void One_log_gives_five_planks_and_their_experience_once_whenever_the_power_fails(float after, int secondsAway)
    {
        Lay(Sawmill, Timber);
        var forLaying = WoodExp;
        _stage.Run(after);
        SaveManager.Instance!.QuickSave();

        _stage.Kill(TimeSpan.FromSeconds(secondsAway));
        _stage.Kill();
        _stage.Run(0.1);
        Assert.True(secondsAway < 60 || Sawmill.OutputCount == 5);
        _stage.Restart();
        _stage.RunUntil(() => !Sawmill.IsAwake);

        Assert.Equal(5, Sawmill.OutputCount);
        Assert.Equal(5, Scenes.FindAll<CargoPack>().Count(static pack => pack.CargoType is ResourceType.Wood or Timber));
        Assert.Equal(5 * (int)MathF.Round(ProfessionManager.GetExpMultiplier(ProfessionType.Wood)), WoodExp - forLaying);
    }

    [Fact]
    public void Time_away_fills_the_belt_and_no_more_and_a_save_before_the_first_frame_keeps_it()
    {
        var left = GameClock.UtcNowUnix - 3600;
        var made = 0;
        OnResourceProduced.Join((_, units) => made += units);
        Sawmill.LoadFromSave(
            new()
            {
                recipeId = "sawmill_wood",
                inputQueued = 4,
                lastSaveUnixTime = left,
            }
        );
        Assert.Equal((left, 0), (Sawmill.GetSaveData().lastSaveUnixTime, made));

        _stage.RunFrames(1);

        Assert.Equal((10, 10, 5, 1), (made, Sawmill.OutputCount, Sawmill.PendingOutputCount, Sawmill.GetBufferCount(Timber)));
    }

    [Fact]
    public void A_machine_that_is_switched_on_after_the_load_finds_its_record_which_saves_have_kept()
    {
        var (machine, data) = (Sawmill, SaveManager.Instance!.CurrentData!);
        var late = Machines.Build(machine.Node.Parent!, BuildingType.Sawmill);
        late.IsActive = false;
        late.Get<WorkstationIdentity>()!.SetWorkstationId("late");
        data.workstations.Add(
            new()
            {
                workstationId = "late",
                recipeId = "sawmill_wood",
                outputReady = 3,
            }
        );
        SaveManager.Instance.QuickSave();

        late.IsActive = true;
        SaveManager.Instance.QuickSave();
        _stage.Run(0.1);

        Assert.Equal(3, late.Get<WorkstationController>()!.OutputCount);
    }

    [Fact]
    public void Another_recipe_gives_back_what_it_does_not_need_also_when_the_warehouse_is_full()
    {
        Lab.KnowEverything();
        var (frames, blocks) = (RecipePicker.Frames, Machines.RecipeOf(BuildingType.StoneCrusher));
        Sawmill.recipeCatalog = [frames, null, blocks];
        Lay(Sawmill, ResourceType.Wood);
        Assert.False(Sawmill.TrySelectRecipe(blocks, out _));
        _stage.Run(3);
        Lay(Sawmill, ResourceType.Wood);
        _stage.Run(3);
        Hold(ResourceType.Boulder);
        Assert.Equal(InputState.WrongCargo, Sawmill.EvaluateInput(Hands, out _));
        Warehouse.AddResource(ResourceType.Stone, Warehouse.FreeSpace - 1);
        var (wood, exp) = (Warehouse.GetAmount(ResourceType.Wood), WoodExp);

        Hands.TakeCarriedPack()!.Node.Destroy();
        WalkToBelt(Sawmill.StartPos);
        _stage.Press(Key.E);
        _stage.Run(0.4);
        WorkstationRecipePanelUI.Instance!.rows[1].select.Click();

        Assert.Equal((blocks, wood + 1), (Sawmill.SelectedRecipe, Warehouse.GetAmount(ResourceType.Wood)));
        Assert.Single(Scenes.FindAll<CargoPack>(), static pack => pack is { CargoType: ResourceType.Wood, IsLoaded: false });
        Lay(Sawmill, ResourceType.Wood);
        Assert.Equal(exp, WoodExp);
    }

    [Fact]
    public void A_locked_recipe_says_why()
    {
        var book = RecipeBookManager.Instance!;
        WorkstationRecipe steel = new() { bookRecipeId = "steel", requiredPlayerLevel = 999 };
        Assert.Equal(LockKind.Book, GetLockKind(steel));
        book.Grant("steel", "test");
        Assert.Equal(LockKind.ProfessionLevel, GetLockKind(steel));
        ProfessionManager.Instance!.DebugSetLevel(ProfessionType.Mine, 25);

        Sawmill.recipeCatalog = [steel];
        Hold(Timber);

        Assert.False(Sawmill.TryPutFromHands(Hands));
        Assert.Equal(Loc.Get("conveyor_locked_prompt", 999), Sawmill.Node.GetInChildren<ConveyorInputPoint>()!.PromptText);
    }

    private static WorkstationController MachineWithId(string id) =>
        All.Single(machine => machine.Get<WorkstationIdentity>()!.WorkstationId == id);

    private static void Hold(ResourceType type)
    {
        Hands.TakeCarriedPack()?.Node.Destroy();
        Assert.True(Hands.TryPickUpPack(CargoPackCatalog.Instance.GetPrefab(type)!.Copy(position: Hands.Node.Position).Get<CargoPack>()));
    }

    private static void Lay(WorkstationController machine, ResourceType type)
    {
        Hold(type);
        Assert.True(machine.TryPutFromHands(Hands));
    }

    private void Park(Node vehicle, Vector3 at, float heading)
    {
        Veltra.Transport(vehicle.Get<Veltra_CarController>(), at, Maths.Yaw(heading));
        _stage.Run(1.5);
    }

    private void WalkToBelt(Vector3 end)
    {
        _stage.WalkTo(end.X, end.Z + 1.4f);
        _stage.Run(0.3);
    }

    private void UseTrunk(Node vehicle)
    {
        var trunk = vehicle.GetInChildren<VehicleTrunkInteractable>()!.Node.Position;
        _stage.WalkTo(trunk.X - 1, trunk.Z - 1.4f);
        _stage.Run(0.3);
        _stage.Press(Key.E);
    }

    private void Deliver(Node pickup)
    {
        var bay = WarehouseTransferZone.FindNearestStorageZone(pickup.Position)!.Node.Position;
        _stage.GetIn(pickup);
        _stage.DriveTo(bay.X, bay.Z);
        _stage.Press(Key.E);
        _stage.Run(0.4);
        _stage.Tap("UnloadAll");
        _stage.Press(Key.Escape);
        _stage.Run(0.4);
        Park(pickup, Lane, 90);
        _stage.GetOut();
    }
}
