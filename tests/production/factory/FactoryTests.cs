using Quarnby.Staging;
using static Quarnby.MiniFactoryController;
using static Quarnby.ResourceType;

namespace Quarnby.Tests;

public sealed class FactoryTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static MiniFactoryController Factory => MiniFactoryController.Instance!;
    private static PlayerCarry Hands => PlayerInteraction.FindLocalCarry()!;
    private static int WoodExp => ProfessionManager.Instance!.GetTotalExp(ProfessionType.Wood);

    public FactoryTests() => Lab.KnowEverything();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_table_brings_its_nails_is_cancelled_without_loss_and_made_once_while_away()
    {
        Stock((Wood, 6), (Metal, 1));
        StandAt<MiniFactoryTerminal>();
        _stage.Press(Key.E);
        _stage.Run(0.4);
        _stage.Press(Key.Digit2);
        MiniFactoryPanelUI.Instance!.SelectRecipe(Factory.GetRecipeById("table"));
        _stage.Press(Key.Enter);
        _stage.Run(3);
        Assert.Equal(["nails", "table"], Factory.Jobs.Select(static job => job.recipe.recipeId));
        Assert.Equal(0, Factory.InputUnits(Metal));

        // A double click spares the job that moves up.
        var cancel = MiniFactoryPanelUI.Instance.jobRows[0].cancel.Node.Rect.ScreenArea.Centre;
        _stage.Click(cancel);
        _stage.Click(cancel);
        Assert.Equal("table", Factory.Jobs.Single().recipe.recipeId);
        _stage.Run(0.4);
        _stage.Click(cancel);
        Assert.Equal((0, 6, 1), (Factory.Jobs.Count, Factory.InputUnits(Wood), Factory.InputUnits(Metal)));

        var before = WoodExp;
        _stage.Tap("Order");
        _stage.Restart(TimeSpan.FromMinutes(5));
        _stage.Run(0.2);
        var after = WoodExp;
        Assert.True(after > before);
        foreach (var comeBack in (Action<TimeSpan>[])[_stage.Kill, _stage.Restart])
        {
            comeBack(TimeSpan.FromMinutes(5));
            _stage.Run(0.2);
            Assert.Equal(
                (1, 1, 0, after),
                (Factory.OutputUnits(Table), Factory.OutputTotal, Factory.InputTotal + Factory.PartsTotal, WoodExp)
            );
        }

        StandAt<MiniFactoryBeltOutputPoint>();
        _stage.Press(Key.E);
        Assert.Equal((Table, 0), (Hands.CarriedPack!.CargoType, Factory.OutputTotal));
    }

    [Fact]
    public void A_gamepad_orders_with_its_main_button_alone()
    {
        Stock((Wood, 6), (Metal, 6));
        StandAt<MiniFactoryTerminal>();
        _stage.Press(Key.GamepadWest);
        _stage.Run(0.4);
        _stage.Press(Key.GamepadSouth);
        Assert.Single(Factory.Jobs);
    }

    [Fact]
    public void The_window_opens_at_what_the_card_has_sent_for()
    {
        Stock((Wood, 6), (Metal, 6), (HeavyFuelOil, 10));
        StandAt<MiniFactoryTerminal>();
        _stage.Press(Key.E);
        _stage.Run(0.4);
        MiniFactoryPanelUI.Instance!.SelectRecipe(Factory.GetRecipeById("crate"));
        _stage.Press(Key.Escape);
        _stage.Load(new() { activeOrder = CitySetup.Order("candles", 6, crates: 2) });
        _stage.Run(0.6);

        _stage.Press(Key.E);
        _stage.Run(0.4);
        _stage.Press(Key.Enter);
        Assert.Equal("candles", Factory.Jobs.Single().recipe.recipeId);
        Assert.Equal(6, Factory.PlannedOutputUnits(Candles));
    }

    [Fact]
    public void Orders_count_on_what_the_queue_will_take_and_make()
    {
        Stock((Wood, 100), (Metal, 2));
        var (crate, plan) = (Factory.GetRecipeById("crate"), new OrderPlan());
        Assert.Equal(4, Factory.MaxOrderCycles(crate));

        Assert.True(Factory.TryEnqueueOrder(crate, 3, out _, out var partJobs, out _));
        Assert.Equal((1, 5), (partJobs, Factory.OrderBalance(Nails)));

        Assert.Equal((OrderVerdict.Ok, 0), (Factory.PlanOrder(crate, 1, plan), plan.PartJobs));
        Assert.Equal((OrderVerdict.MissingInput, Metal, 1), (Factory.PlanOrder(crate, 2, plan), plan.missingType, plan.missingUnits));
        Assert.Equal(OrderVerdict.Locked, Factory.PlanOrder(Factory.GetRecipeById("log_cabin"), 1, plan));
    }

    [Fact]
    public void An_order_that_counts_on_queued_parts_asks_for_what_was_taken_away_from_them()
    {
        Stock((Wood, 10), (Metal, 1));
        foreach (var id in (string[])["stool", "nails"])
            Assert.True(Factory.TryEnqueue(Factory.GetRecipeById(id), 1, out _, out _));
        var (crate, plan) = (Factory.GetRecipeById("crate"), new OrderPlan());
        Assert.Equal(OrderVerdict.Ok, Factory.PlanOrder(crate, 1, plan));
        Assert.True(Factory.TryTakeInputToHands(Metal, Hands, default));
        Assert.Equal((OrderVerdict.MissingInput, Metal, 1), (Factory.PlanOrder(crate, 1, plan), plan.missingType, plan.missingUnits));
    }

    [Fact]
    public void Three_canisters_fill_the_outlet_also_after_a_restart()
    {
        Stock((Gasoline, 5));
        Factory.TryEnqueue(Factory.GetRecipeById("fuel_canister"), 5, out _, out _);
        for (var i = 0; i < 2; i++)
        {
            _stage.Restart(TimeSpan.FromHours(1));
            _stage.Run(1);
            Assert.Equal(
                (3, 2, JobState.WaitingOutput),
                (Factory.CountLiveCanisters(), Factory.ActiveJob!.cyclesLeft, Factory.ActiveJob.state)
            );
        }

        Assert.True(Factory.IsHeldUpByProduct);
        Hands.TryPickUpCanister(
            Scenes.FindAll<FuelCanister>().MinBy(static one => Vector3.Distance(one.Node.Position, Factory.OutputSpawnPosition))
        );
        _stage.Run(1.2);

        Assert.Equal((true, false), (Factory.IsRunning, Factory.IsHeldUpByProduct));
    }

    [Fact]
    public void A_pack_on_the_belt_is_booked_once_and_teaches_nothing_the_second_time()
    {
        Stock((Wood, 1));
        StandAt<MiniFactoryBeltInputPoint>();
        var before = WoodExp;
        Assert.True(Factory.TryTakeInputToHands(Wood, Hands, Hands.Node.Position));
        _stage.Run(1);

        _stage.Press(Key.E);
        Assert.Equal((1, before), (Scenes.FindAll<MiniFactoryConveyor>().Single().InputOnBelt, WoodExp));
        _stage.Restart();
        _stage.Run(0.2);

        Assert.Equal(1, Factory.InputUnits(Wood));
        Assert.DoesNotContain(Scenes.FindAll<CargoPack>(), static pack => pack.CargoType == Wood);
    }

    [Fact]
    public void A_truck_is_drained_in_one_bay_and_gets_the_chosen_goods_in_the_other()
    {
        var truck = CarEnterExit.All[0].Node;
        var cargo = truck.GetInChildren<VehicleCargo>()!;
        cargo.TrySpawnPack(Wood);
        cargo.TrySpawnPack(Metal);

        Park<MiniFactoryIntakeZone>(truck);
        _stage.Press(Key.E);
        _stage.Run(0.5);
        Assert.Equal((0, 2), (cargo.CurrentCount, Factory.InputTotal));

        Park<MiniFactoryLoadingZone>(truck);
        _stage.Press(Key.E);
        _stage.Run(0.4);
        _stage.Press(Key.Digit1);
        _stage.Run(0.5);
        _stage.Kill();
        _stage.Run(0.5);
        Assert.Equal((1, 1), (CarEnterExit.All[0].Node.GetInChildren<VehicleCargo>()!.CurrentCount, Factory.InputTotal));
    }

    [Fact]
    public void Logs_for_the_sawmill_stay_on_the_truck_until_a_known_recipe_takes_them()
    {
        var truck = CarEnterExit.All[0].Node;
        var cargo = truck.GetInChildren<VehicleCargo>()!;
        cargo.TrySpawnPack(ResourceType.Log);
        cargo.TrySpawnPack(Wood);
        Assert.Equal(2, Factory.CountVehicleAccepted(cargo));

        var book = RecipeBookManager.Instance!;
        book.LoadFromSave(new() { learnedIds = [.. book.GetSaveData().learnedIds.Where(static id => id != "charcoal")] });
        Assert.Equal(1, Factory.CountVehicleAccepted(cargo));
        Park<MiniFactoryIntakeZone>(truck);
        _stage.Press(Key.E);
        _stage.Run(0.5);
        Assert.Equal((1, 1, 1), (cargo.CountUnits(ResourceType.Log), cargo.CurrentCount, Factory.InputUnits(Wood)));
    }

    [Fact]
    public void A_driver_is_offered_the_first_product_and_can_choose_another()
    {
        Factory.LoadFromSave(new() { outputTypes = [(int)Pipes, (int)Stool], outputCounts = [1, 9] });
        var truck = CarEnterExit.All[0].Node;
        var cargo = truck.GetInChildren<VehicleCargo>()!;
        Park<MiniFactoryLoadingZone>(truck);
        _stage.GetIn(truck);
        _stage.Run(0.5);

        _stage.Press(Key.H);
        _stage.Run(0.4);
        _stage.Press(Key.Digit2);
        _stage.Run(1.5);

        Assert.Equal((cargo.Capacity, 9 - cargo.Capacity), (cargo.CountPacks(Stool), Factory.OutputUnits(Stool)));
    }

    [Fact]
    public void A_tool_waits_until_its_like_breaks_and_is_forged_once()
    {
        var (tools, recipe) = (ToolManager.Instance!, Factory.Recipes.First(static recipe => recipe.outputToolId == "axe"));
        tools.DebugSetTool("axe");
        tools.GetTool(HarvestToolKind.Axe)!.durability = 1;
        Stock((Metal, 4), (Wood, 2));
        Assert.True(Factory.TryEnqueueOrder(recipe, 1, out _, out _, out _));
        Assert.Equal(OrderVerdict.ToolBlocked, Factory.PlanOrder(recipe, 1, new()));
        _stage.Run(14);
        Assert.Equal((1, 4), (tools.GetTool(HarvestToolKind.Axe)!.durability, Factory.InputUnits(Metal)));

        SystemUnlockManager.Instance!.NotifyLoggingPermitBought();
        var tree = HarvestZoneController.All.Single(static zone => zone.toolKind == HarvestToolKind.Axe).nodes[0];
        PlayerInteraction.Local!.Node.Position = tree.Node.ToWorld(new(-0.7f, 0, 1.4f));
        _stage.Run(0.6);
        _stage.Press(Key.E);
        _stage.RunUntil(static () => Factory.IsRunning, within: 12);
        _stage.RunUntil(static () => Factory.Jobs.Count == 0, within: 14);
        _stage.Kill(TimeSpan.FromMinutes(5));
        _stage.Run(0.2);

        Assert.Equal(100, ToolManager.Instance!.GetTool(HarvestToolKind.Axe)!.durability);
        Assert.Equal((0, 2), (Factory.Jobs.Count, Factory.InputUnits(Metal)));
    }

    [Fact]
    public void The_counter_gives_one_pack_to_free_hands_and_the_hopper_takes_only_what_recipes_need()
    {
        Factory.LoadFromSave(new() { outputTypes = [(int)Candles], outputCounts = [9] });
        StandAt<MiniFactoryOutputPoint>();
        _stage.Press(Key.E);
        var left = 9 - Hands.CarriedPack!.Units;
        _stage.Run(0.6);
        _stage.Press(Key.E);
        Assert.Equal((Candles, left), (Hands.CarriedPack!.CargoType, Factory.OutputUnits(Candles)));

        StandAt<MiniFactoryIntakePoint>();
        _stage.Press(Key.E);
        Assert.Equal((true, 0), (Hands.HasPack, Factory.InputTotal));

        Hands.TakeCarriedPack()!.Node.Destroy();
        Hands.TryPickUpPack(CargoPackCatalog.Instance.GetPrefab(Wood)!.Copy(position: Hands.Node.Position).Get<CargoPack>());
        _stage.Run(0.6);
        _stage.Press(Key.GamepadWest);
        _stage.Restart();
        _stage.Run(0.2);
        Assert.Equal((false, 1, left), (Hands.HasPack, Factory.InputUnits(Wood), Factory.OutputUnits(Candles)));
    }

    private void Park<T>(Node vehicle)
        where T : Component
    {
        var bay = Scenes.FindAll<T>().Single().Node.Position;
        vehicle.SetPlace(bay + new Vector3(-5, 0.3f, 0), Maths.Yaw(270));
        PlayerInteraction.Local!.Node.Position = bay + new Vector3(5, 0.2f, 0);
        _stage.Run(0.8);
    }

    private void Stock(params (ResourceType Type, int Units)[] goods)
    {
        Factory.LoadFromSave(
            new()
            {
                inputTypes = [.. goods.Select(static good => (int)good.Type)],
                inputCounts = [.. goods.Select(static good => good.Units)],
            }
        );
        _stage.Run(0.1);
    }

    private void StandAt<T>()
        where T : Component
    {
        PlayerInteraction.Local!.Node.Position = Scenes.FindAll<T>().Single().Node.Position + new Vector3(0, -0.8f, 1.4f);
        _stage.Run(0.6);
    }
}
