/*
 * Follows buildings from the paid start through progress, speeding up and completion to their
 * higher levels, and through kills and restarts between. Most tests bring a slot into the state
 * they need with Start or ForceComplete, put the player before it with StandAt, and then use keys
 * and buttons as a player would. Pass moves the game's clock, on which construction depends.
 * Expected sums are taken from the game's own prices before the step that spends them, where no
 * fixed number is given.
 */
using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class ConstructionTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each case, so every row of a theory gets a fresh game.
    /// </summary>
    private readonly Stage _stage = Stage.NewGame();

    /// <summary>
    /// Looked up on each use and never kept, so that after a kill or restart the tests read the
    /// manager that is there now.
    /// </summary>
    private static ConstructionManager Construction => ConstructionManager.Instance!;
    private static BuildingLevelManager Levels => BuildingLevelManager.Instance!;
    private static PlayerWallet Wallet => PlayerWallet.Instance!;
    private static ResourceWarehouse Warehouse => ResourceWarehouse.Instance!;
    private static BuildingSlot Office => Construction.GetSlotById("slot_office")!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_office_is_paid_once_and_rises_through_two_kills()
    {
        Wallet.SetMoney(100_000);
        // Both are noted before the start: the sums at the end must show one payment, although the
        // site is loaded three times.
        var (left, wood) = (
            100_000 - Construction.GetBuildingData(BuildingType.Office)!.GetAdjustedMoneyCost(),
            Warehouse.GetAmount(ResourceType.Wood)
        );
        StandAt(Office);
        _stage.Press(Key.E);
        _stage.Run(0.5);
        _stage.Tap("Build");

        // Nothing was saved by hand, so the start of a building must have been saved by itself.
        _stage.Kill();
        Assert.True(Office.IsBuilding);
        // Unsaved, the site goes back together with the clock, and stays paid.
        Pass(hours: 1);
        _stage.Kill();
        Assert.Equal((true, left), (Office.IsBuilding, Wallet.Money));
        Assert.InRange(Office.ConstructionProgress, 0, 0.1f);
        Pass(hours: 1);
        var halfway = Office.ConstructionProgress;
        SaveManager.Instance!.QuickSave();
        // Five hours away must not build anything: progress is the same as at the save, within
        // 0.03.
        _stage.Kill(away: TimeSpan.FromHours(5));
        Assert.InRange(halfway, 0.4f, 0.7f);
        Assert.Equal(halfway, Office.ConstructionProgress, 0.03f);
        Assert.False(SystemUnlockManager.IsGateOpen(SystemUnlockManager.Contracts));

        // One hour brought the site to between 0.4 and 0.7, so two more are certain to finish it.
        Pass(hours: 2);
        _stage.Kill();
        Assert.True(Construction is { IsOfficeBuilt: true, IsHiringUnlocked: true, IsMarketUnlocked: false });
        Assert.True(SystemUnlockManager.IsGateOpen(SystemUnlockManager.Contracts));
        Assert.Equal((left, wood - 30), (Wallet.Money, Warehouse.GetAmount(ResourceType.Wood)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Gems_finish_a_machine_or_come_back_when_it_finished_meanwhile(bool isLate)
    {
        var slot = Start("slot_sawmill");
        StandAt(slot);
        // The price is read while the site is still being built, as it belongs to the time that is
        // left.
        var (gems, price) = (Wallet.Gems, slot.SpeedUpGemCost);
        Assert.Empty(Scenes.FindAll<WorkstationController>());
        _stage.Press(Key.E);
        _stage.Run(0.5);
        // The building finishes behind the open question. Confirming then must take no gems, and
        // there must still be just one machine.
        if (isLate)
            Pass(hours: 2);
        _stage.Tap("Confirm");

        Assert.Equal(isLate ? gems : gems - price, Wallet.Gems);
        Assert.Single(Scenes.FindAll<WorkstationController>());
        Assert.False(slot.Get<BuildingSlotInteractable>()!.IsAvailable);
    }

    /// <summary>
    /// Three grounds for refusal at the office slot: a building that doesn't belong there, too
    /// little money, and too little metal once 9 are gone.
    /// </summary>
    [Theory]
    [InlineData(BuildingType.Market, 1_000_000, 0)]
    [InlineData(BuildingType.Office, 1_000, 0)]
    [InlineData(BuildingType.Office, 1_000_000, 9)]
    public void A_refused_start_costs_nothing(BuildingType type, int money, int metalGone)
    {
        Wallet.SetMoney(money);
        Warehouse.TrySpendResource(ResourceType.Metal, metalGone);
        // Counted after the metal was taken, so that any difference comes from the refused start.
        var stock = Warehouse.TotalAmount;
        Assert.False(Construction.StartConstruction(Office, Construction.GetBuildingData(type)));
        Assert.Equal((money, stock, true), (Wallet.Money, Warehouse.TotalAmount, Office.IsEmpty));
    }

    [Fact]
    public void The_hall_adds_room_once_and_its_window_sells_the_next_bay()
    {
        var (capacity, construction) = (Warehouse.Capacity, ConstructionManager.Instance!);
        var window = BuildingPanelUI.Instance!;
        window.Open(construction.GetSlotById("slot_warehouse"), construction.GetBuildingData(BuildingType.Warehouse));
        // The hall gives 200, and its second level 150 more, which makes the 350 expected below.
        Assert.EndsWith("+200 warehouse capacity", window.selectedBuildingDescription!.Text);
        window.Close();
        var slot = Start("slot_warehouse");
        slot.ForceComplete();
        StandAt(slot);
        _stage.Press(Key.E);
        _stage.Run(0.5);
        // Read after Start, which sets the balance and pays for the building.
        var (money, block) = (Wallet.Money, ResourceWarehousePanelUI.Instance!.upgradeBlock);
        Assert.Equal($"{capacity + 350}", block.effectNextText!.Text);
        block.upgradeButton!.Click();
        Assert.Equal(money - 86_000, Wallet.Money);

        // The metal for a third level is lacking; the refusal names the whole price.
        Assert.False(Levels.TryUpgradeBuilding(BuildingType.Warehouse, out var error));
        // The hall now has level 2, so this asks for the price of the third.
        Levels.GetUpgradeResourceCost(2, out var wood, out var stone, out var metal);
        Assert.Equal(
            (Loc.Get("mgmt_err_no_resources", $"{wood} Wood • {stone} Stone • {metal} Metal"), false),
            (error, block.upgradeButton.IsReady)
        );
        // The button must become ready from the delivery alone; no frame runs in between.
        Warehouse.AddResource(ResourceType.Metal, metal);
        Assert.True(block.upgradeButton.IsReady);
        _stage.Restart();
        // If loading added the building's room again, the capacity would be higher than 350 above
        // the first.
        Assert.Equal((2, capacity + 350, money - 86_000), (Levels.GetLevel(BuildingType.Warehouse), Warehouse.Capacity, Wallet.Money));
        var look = Scenes.FindAll<LevelledBuilding>().Single(static building => building.Type == BuildingType.Warehouse);
        Assert.Equal(2, look.Parts.Count(static part => part.IsActive));
    }

    [Theory]
    [InlineData("slot_office", Key.E)]
    [InlineData("slot_market", Key.GamepadWest)]
    public void Office_and_market_sell_their_next_level(string id, Key key)
    {
        // Stocked up beforehand, so that the upgrade doesn't fail for materials after the building
        // has used its share.
        foreach (var material in (ResourceType[])[ResourceType.Wood, ResourceType.Stone, ResourceType.Metal])
            Warehouse.AddResource(material, 20);
        var slot = Start(id);
        slot.ForceComplete();
        var type = slot.BuildingType;
        CompanyManager.Instance!.RegisterCompanyPaid("Steppe Oil", 0);
        StandAt(slot);
        var left = Wallet.Money - Levels.GetBuildingUpgradeCost(type);
        _stage.Press(key);
        _stage.Run(0.5);
        // The office has its upgrade button on the staff tab, which must be opened first; the
        // market shows it at once.
        if (type == BuildingType.Office)
            _stage.Tap(Loc.Get("mgmt_tab_staff"));
        _stage.Tap("Upgrade");
        _stage.Run(3.5);

        // Killed without saving by hand: level and payment must both have been kept.
        _stage.Kill();
        Assert.Equal((2, left), (Levels.GetLevel(type), Wallet.Money));
    }

    [Fact]
    public void The_refinery_names_the_materials_of_its_next_level_and_grows_by_it()
    {
        var look = Scenes.FindAll<LevelledBuilding>().Single(static building => building.Type == BuildingType.Refinery);
        Assert.DoesNotContain(look.Parts, static part => part.IsActive);
        Wallet.SetMoney(1_000_000);
        // The window is closed and thus inactive, and would not be found otherwise.
        var panel = Scenes.FindAll<RefineryPanelUI>(evenInactive: true).Single();
        // Lifts the refinery's access condition, so the test needn't fulfil it first.
        RefineryController.All[0].requireAccess = false;
        panel.Open(RefineryController.All[0]);
        _stage.Run(0.5);
        Assert.True(panel.buildingUpgradeBlock.costChips!.Node.IsActiveInTree);
        _stage.Tap("UpgradeBuilding");
        Assert.Single(look.Parts, static part => part.IsActive);
    }

    /// <summary>
    /// Each level above the first takes 5% off the cycle: level 3 gives 10%, a factor of 0.9. A
    /// saved 0 counts as level 1, and 9 as the highest, with 20% and no next step to show.
    /// </summary>
    [Theory]
    [InlineData(0, "0%", "-5%", 1)]
    [InlineData(3, "-10%", "-15%", 0.9f)]
    [InlineData(9, "-20%", "", 0.8f)]
    public void The_refinery_stands_from_the_start_at_its_saved_level(int saved, string current, string next, float cycle)
    {
        Levels.LoadFromSave(1, [new() { buildingTypeInt = (int)BuildingType.Refinery, level = saved }]);
        Assert.True(new BuildingLevelUpgradeSource(BuildingType.Refinery).GetEffect(out _, out var now, out var then));
        Assert.Equal((current, next), (now, then));
        Assert.Equal(cycle, Levels.GetRefineryCycleMultiplier(), 0.001f);
    }

    /// <summary>
    /// A saved slot id that the scene doesn't know must come out again with the next save and not
    /// be dropped.
    /// </summary>
    [Fact]
    public void A_record_without_a_slot_is_kept()
    {
        Construction.LoadFromSave(new() { slots = [new() { slotId = "gone", state = BuildingState.Built }] });
        Assert.Contains(Construction.GetSaveData().slots, static saved => saved.slotId == "gone");
    }

    [Fact]
    public void Nobody_is_fenced_in()
    {
        var player = PlayerInteraction.Local!.Node;
        // In the middle of the site, where the fence will rise; the start must move him out, but
        // not far away.
        player.Position = Office.visualContainer!.Position + new Vector3(0, 0.2f, 0);
        _stage.Run(0.3);
        Start("slot_office");
        _stage.Run(0.5);
        Assert.InRange(Vector3.Distance(player.Position, Office.visualContainer.Position), 10, 25);
    }

    [Fact]
    public void Board_prompt_and_running_jobs_round_half_a_percent_alike()
    {
        var slot = Start("slot_office");
        // Stops just short of 2.5%, and the one frame after it lets the texts catch up. At that
        // value the three places would differ if one rounded up to 3%.
        _stage.RunUntil(() => slot.ConstructionProgress > 0.0249f);
        _stage.RunFrames(1);
        Assert.Equal(0.025f, slot.ConstructionProgress, 0.0001f);
        Assert.Equal("2%", slot.progressUI!.progressText.Text);
        Assert.EndsWith("(2%)", slot.Get<BuildingSlotInteractable>()!.PromptText);
        Assert.Equal("2%", Scenes.FindAll<ConstructionHudEntry>().Single().progressPercentText.Text);
    }

    [Fact]
    public void A_samsa_shortens_the_building()
    {
        var slot = Start("slot_office");
        var minutes = slot.RemainingMinutes;
        PlayerInventory.Instance!.AddItem(ItemCatalog.Get("samsa"), 1);
        PlayerInventory.Instance.TryUseFromSlot(0);
        // Building goes 1.15 times as fast, so the time is divided: 115 minutes become 100, not
        // 97.75.
        Assert.Equal(minutes / 1.15f, slot.RemainingMinutes, 0.01f);
    }

    private static BuildingSlot Start(string id)
    {
        // Replaces whatever balance a test has set, so sums to compare must be read after this
        // call.
        Wallet.SetMoney(1_000_000);
        var slot = Construction.GetSlotById(id)!;
        Assert.True(Construction.StartConstruction(slot, Construction.GetBuildingData(slot.AllowedBuildingType)));
        return slot;
    }

    private void StandAt(BuildingSlot slot)
    {
        // One and a half metres out in the slot's own space, then half a second for the game to
        // notice who stands there.
        PlayerInteraction.Local!.Node.Position = slot.Node.ToWorld(new(0, 0.2f, 1.5f));
        _stage.Run(0.5);
    }

    private void Pass(int hours)
    {
        GameTimeManager.Instance!.SkipHours(hours, notifyDays: false);
        // Skipping only moves the clock; the sites take up the new time in the frames that follow.
        _stage.Run(0.1);
    }
}
