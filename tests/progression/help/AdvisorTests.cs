using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class AdvisorTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    public AdvisorTests() => Hurry();

    private static AdvisorHintManager Advisor => AdvisorHintManager.Instance!;
    private static AdvisorHintUI Card => AdvisorHintUI.Instance!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void An_idle_player_hears_each_hint_once_the_most_urgent_first()
    {
        SystemUnlockManager.Instance!.NotifyLoggingPermitBought();
        ResourceWarehouse.Instance!.AddResource(ResourceType.Wood, ResourceWarehouse.Instance.FreeSpace);
        _stage.Run(2);
        Assert.False(Card.IsShowing);
        AwaitHint("warehouse_full");
        _stage.Press(Key.Y);
        Assert.True(FullMapPanelUI.Instance!.IsOpen);
        _stage.Press(Key.M);

        _stage.Run(2);
        Assert.False(Card.IsShowing);
        AwaitHint("permit_harvest");
        _stage.Press(Key.Y);
        Assert.True(_stage.Sees(Loc.Get("faq_a_harvest_how")));

        _stage.Restart();
        Hurry();
        _stage.Run(7);
        Assert.True(ResourceWarehouse.Instance.IsFull);
        Assert.Contains("permit_harvest", Advisor.GetSaveData().shownHintIds);
        Assert.NotEqual(Loc.Get("advisor_warehouse_full"), Card.messageText.Text);
    }

    [Fact]
    public void Who_can_afford_it_and_is_not_rested_hears_of_the_motel()
    {
        var heard = AdvisorHintCatalog.Hints.Select(static hint => hint.Id).Where(static id => id != "motel");
        Advisor.LoadFromSave(new() { shownHintIds = [.. heard] });
        AwaitHint("motel");
    }

    [Fact]
    public void Who_is_stuck_in_a_mission_hears_of_the_step_that_is_next_on_the_card()
    {
        var heard = AdvisorHintCatalog.Hints.Select(static hint => hint.Id).Where(static id => id != "mission_idle");
        Advisor.LoadFromSave(new() { shownHintIds = [.. heard] });
        Advisor.missionIdleSeconds = 12;
        var missions = MissionManager.Instance!;
        missions.TrackMission(missions.GetMission("story_build_refinery"));
        SystemUnlockManager.Instance!.NotifyPermitBought(SystemUnlockManager.RefineryAccess);
        _stage.Run(10);
        RefineryController.All[0].AddCrude(8);
        _stage.Run(10);
        Assert.False(Card.IsShowing);
        _stage.RunUntil(() => Card.IsShowing, within: 9);
        Assert.Equal("A reminder of the plan: Take from the rig to the refinery: Oil ×2", Card.messageText.Text);
    }

    [Fact]
    public void Who_unloads_a_ship_is_not_reminded_of_a_mission_before_the_card_leads_on_with_it()
    {
        var heard = AdvisorHintCatalog.Hints.Select(static hint => hint.Id).Where(static id => id != "mission_idle");
        Advisor.LoadFromSave(new() { shownHintIds = [.. heard] });
        Advisor.missionIdleSeconds = 5;
        MissionManager.Instance!.TrackMission(MissionManager.Instance.GetMission("story_barrels_50"));
        PortScenes.Trade.LoadFromSave(new() { exportTrips = 5, importStock = [new() { goodId = "beer", units = 8 }] });
        PortScenes.CityOrders("beer", 8);
        _stage.Run(25);
        Assert.DoesNotContain("mission_idle", Advisor.GetSaveData().shownHintIds);
        PortScenes.Trade.LoadFromSave(new() { exportTrips = 5 });
        _stage.Load(new());
        _stage.RunUntil(() => Card.IsShowing, within: 12);
        Assert.StartsWith("A reminder of the plan: ", Card.messageText.Text);
    }

    [Fact]
    public void What_is_done_meanwhile_is_not_told_and_leaves_the_card()
    {
        var unlocks = SystemUnlockManager.Instance!;
        unlocks.DebugUnlock(SystemUnlockManager.Management);
        unlocks.DebugUnlock(SystemUnlockManager.Market);
        AwaitHint("unlock_management");
        StaffManager.Instance!.OnStaffHired.Raise(new());
        Assert.False(Card.IsShowing);
        MarketDealManager.Instance!.OnDealCompleted.Raise(ResourceType.Wood, 1, 10, true, true);
        unlocks.NotifyLoggingPermitBought();
        AwaitHint("permit_harvest");

        // Nor in a later game.
        Advisor.LoadFromSave(Advisor.GetSaveData());
        Assert.Contains("unlock_market", Advisor.GetSaveData().shownHintIds);
    }

    [Fact]
    public void The_switch_in_the_help_silences_him_and_his_card_goes_by_itself()
    {
        _stage.Press(Key.F1);
        _stage.Run(0.3);
        _stage.Tap("AdvisorHints");
        _stage.Press(Key.Escape);
        AdvisorSignals.NoteResourceShortage(ResourceType.Stone);
        _stage.Run(10);
        Assert.False(Card.IsShowing);

        AdvisorHintManager.HintsEnabled = true;
        AwaitHint("materials");
        _stage.Run(14.4);
        Assert.True(Card.IsShowing);
        _stage.Run(0.3);
        Assert.False(Card.IsShowing);
    }

    [Theory]
    [InlineData("city_orders", "City Hall")]
    [InlineData("craft_gasoline", "Refinery plant")]
    [InlineData("port_trade", "Export")]
    [InlineData("unlock_port", "Export")]
    public void The_map_shows_the_very_place_that_a_hint_talks_of(string hint, string place) =>
        Assert.Equal(place, HelpPlaces.Of(AdvisorHintCatalog.Find(hint)!)?.DisplayName);

    [Fact]
    public void He_keeps_quiet_while_a_contract_runs()
    {
        _stage.OpenContracts();
        var contracts = ContractManager.Instance!;
        Assert.True(contracts.TryAcceptOffer(contracts.Npcs.First(static npc => npc.HasOffer).Data.npcId, out _));
        AdvisorSignals.NoteResourceShortage(ResourceType.Metal);
        _stage.Run(10);
        Assert.False(Card.IsShowing);
    }

    /// <summary>His first tick may have drawn the usual ten minutes already; a load draws anew.</summary>
    private static void Hurry()
    {
        (Advisor.contractIdleMinSeconds, Advisor.contractIdleMaxSeconds) = (6, 6);
        (Advisor.startupDelaySeconds, Advisor.cooldownSeconds, Advisor.tickIntervalSeconds) = (1, 4, 0.2f);
        Advisor.LoadFromSave(Advisor.GetSaveData());
    }

    private void AwaitHint(string id)
    {
        _stage.RunUntil(() => Card.IsShowing, within: 9);
        Assert.Equal(Loc.Get("advisor_" + id), Card.messageText.Text);
    }
}
