using Quarnby.Staging;
using static Quarnby.Tests.StaffSetup;

namespace Quarnby.Tests;

public class SessionSummaryTests
{
    [Fact]
    public void A_minute_of_play_is_summed_up_once_without_the_load_and_without_teleports()
    {
        using var stage = Stage.NewGame();
        var start = FtueManager.Instance!.Player!.Position;
        PlayerWallet.Instance!.AddMoney(999);
        stage.Run(GameplayAnalytics.LiveFallbackSeconds + 1);
        FirstBarrelTests.LoadBarrels(stage, 1);
        stage.GetOut();
        PlayerWallet.Instance.AddMoney(40);
        PauseAndReturn();
        stage.Run(30);
        PauseAndReturn();
        stage.Run(31);
        FtueManager.Instance!.Player!.SetPlace(start + Vector3.UnitY, Quaternion.Identity);
        stage.Run(2);
        PlayerLifetimeStats.Instance!.Add(WorldStatKind.LogMined, 7);
        stage.Restart();

        var summaries = Tracked.Events("session_summary");
        Assert.Equal(2, summaries.Count);
        Assert.Equal((1, 40), ((int)summaries[0]["rig_starts"]!, (int)summaries[0]["money_earned"]!));
        Assert.InRange((double)summaries[0]["km_driven"]!, 0.05, 1);
        Assert.InRange((double)summaries[0]["km_walked"]!, 0.01, 0.2);
        Assert.Equal(7, (int)summaries[1]["logs"]!);
        Assert.Equal((63, 0, 0.0), ((int)summaries[1]["sec"]!, (int)summaries[1]["rig_starts"]!, (double)summaries[1]["km_walked"]!));
    }

    [Fact]
    public void Every_purchase_tells_its_price_and_a_load_tells_nothing()
    {
        using var stage = Stage.NewGame();
        BuildOffice(stage);
        foreach (var material in (ResourceType[])[ResourceType.Wood, ResourceType.Stone, ResourceType.Metal])
            Warehouse.AddResource(material, 100);
        stage.Run(GameplayAnalytics.LiveDelaySeconds + 1);
        (string Event, Func<bool> Buy)[] deals =
        [
            ("rig_upgrade", static () => FirstRig.TryUpgradeSpeed()),
            ("site_scout", static () => DrillingSiteController.All[0].TryStartScout()),
            ("building_upgrade", static () => BuildingLevelManager.Instance!.TryUpgradeHouse(out _)),
            ("staff_hire", static () => Staff.TryHire(Candidate("landman_01"))),
            ("garage_slot_buy", static () => GarageManager.Instance!.TryPurchaseNextSlot(out _)),
            ("trailer_acquired", static () => TrailerManager.Instance!.TryPurchase(TrailerManager.Instance.GetCatalog()[0], out _)),
            ("gas_station_buy", static () => GasStationBusinessManager.Instance!.TryPurchase(out _)),
        ];
        Assert.All(
            deals,
            deal =>
            {
                var before = Wallet.Money;
                Assert.True(deal.Buy());
                Assert.Equal($"{before - Wallet.Money}", Tracked.Values(deal.Event, "price")[^1]);
            }
        );

        var told = Tracked.Lines().Count;
        stage.Restart();
        stage.Run(GameplayAnalytics.LiveFallbackSeconds + 1);
        var events = Tracked.Lines().Skip(told).Select(line => (string?)line["event"]).ToList();
        Assert.Empty(events.Intersect(["rig_upgrade", "building_upgrade", "level_up", "system_unlocked", "mission_completed"]));
        Assert.Equal("1", (string?)Tracked.Lines().Last(line => (string?)line["property"] == "vehicles")["value"]);
    }

    private static void PauseAndReturn()
    {
        GameLoop.Pause(true);
        GameLoop.Pause(false);
    }
}
