/*
 * Checks what talents do to the rest of the game: the rig, quarry and forest, carrying, crews, the
 * truck and the statistics. Most tests call Learn first, which loads a talent save and so replaces
 * whatever was learned before, then act on a controller or run the stage and read the effect
 * there. Waits and absences are played by restarts with time away or by timestamps set in the
 * past. The static properties find their objects anew at each use, so they also serve after a
 * restart.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class TalentPlayTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    public void Dispose() => _stage.Dispose();

    private static TalentManager Talents => TalentManager.Instance!;
    private static OilRigController Rig => OilRigController.All[0];
    private static HarvestZoneController Quarry => HarvestZoneController.All.First(z => z.packResourceType == ResourceType.Boulder);
    private static HarvestZoneController Forest => HarvestZoneController.All.First(z => z.packResourceType == ResourceType.Log);

    /// <summary>Skills at their cap; "oil_100:1" fills the profession and takes that option; "oil" only fills it.</summary>
    private static void Learn(params string[] ids)
    {
        var set = new TalentSetSaveData();
        foreach (var id in ids)
        {
            // An id that is no single skill stands for a whole profession, matched by its first
            // three letters: "oil_100:1" and "oil" both take the skills whose ids begin with
            // "oil".
            var skills = TalentCatalog.GetNode(id) is { } one ? [one] : TalentCatalog.Nodes.Where(n => n.id[..3] == id[..3]).ToArray();
            set.nodeIds.AddRange(skills.Select(n => n.id));
            set.ranks.AddRange(skills.Select(n => n.cap));
            // Only an id with exactly one colon names a milestone: "oil_100:1" splits into
            // milestone "oil_100" and choice 1, while "oil" stops here.
            if (id.Split(':') is not [var milestone, var choice])
                continue;
            set.milestoneIds.Add(milestone);
            set.milestoneChoices.Add(int.Parse(choice));
        }
        // Since loading replaces everything, Learn with no ids clears the talents.
        Talents.LoadFromSave(new() { set0 = set });
    }

    /// <summary>
    /// Turns the three out values into a tuple, so that a table row can measure one of them in a
    /// lambda.
    /// </summary>
    private static (int Wood, int Stone, int Metal) TopTierMaterials()
    {
        Rig.GetTierResourceCost(OilRigController.MaxRigTier, out var wood, out var stone, out var metal);
        return (wood, stone, metal);
    }

    [Fact]
    public void Talents_change_what_they_say()
    {
        // A site with no build cost would make the plain measure zero, and the ratio below divides
        // by it.
        var site = Scenes.FindAll<DrillingSiteController>().First(s => s.EffectiveBuildCost > 0);
        // A fully worn rig gives the repair preview a price to compare.
        Rig.currentCondition = 0;
        (string Talents, Func<float> Measure, float Factor)[] table =
        [
            ("oil_speed", () => Rig.CurrentProductionInterval, 1 / 1.25f),
            ("oil_fuel", () => CharacterBonusManager.GetMult(CharacterBonusType.RigFuelConsumption), 0.8f),
            ("oil_wear", () => TalentManager.RigWearMult, 0.8f),
            ("oil_double", () => 1 + TalentManager.DoubleBarrelChance, 1.2f),
            ("oil_offline", () => OfflineIncomeManager.ComputeOfflineCapSeconds(0), 1.5f),
            ("mine_speed", () => TalentManager.HarvestSpeedMult(Quarry.packResourceType), 1.25f),
            ("wood_speed", () => TalentManager.HarvestSpeedMult(Forest.packResourceType), 1.25f),
            ("mine_wear", () => TalentManager.ToolWearMult(ProfessionType.Mine), 0.8f),
            ("wood_wear", () => TalentManager.ToolWearMult(ProfessionType.Wood), 0.8f),
            ("mine_extra", () => 1 + TalentManager.ExtraPackChance(Quarry.packResourceType), 1.2f),
            ("wood_extra", () => 1 + TalentManager.ExtraPackChance(Forest.packResourceType), 1.2f),
            ("mine_gold", () => 1 + TalentManager.NuggetChanceBonus, 1.1f),
            ("wood_onehit", () => 1 + TalentManager.OneHitChance(Forest.packResourceType), 1.1f),
            ("mine_regrow", () => Quarry.NodeRespawnSeconds, 1 / 1.2f),
            ("wood_regrow", () => Forest.NodeRespawnSeconds, 1 / 1.2f),
            ("wood farm", () => Forest.NodeRespawnSeconds, 1 / 1.38f),
            ("oil_50:0", () => site.EffectiveBuildCost, 0.8f),
            ("oil_50:0", () => site.EffectiveBuildDuration, 0.5f),
            ("oil_50:1", () => Rig.GetSpeedUpgradeCost(2), 0.8f),
            ("oil_50:1", () => TopTierMaterials().Stone, 0.7f),
            ("oil mine", () => TopTierMaterials().Metal, 0.6f),
            ("oil wood", () => TopTierMaterials().Wood, 0),
            ("oil wood", () => Rig.GetRepairCostPreview(), 0.8f),
            ("mine wood", () => TalentManager.ApplyMaterial(100, TalentManager.BuildingMaterialMult), 0.7f),
        ];
        // Each row is measured without talents and then with them, and the ratio must match the
        // factor within 0.03. A speed raised by 25% shortens an interval to 1 / 1.25 = 0.8 of it.
        // Chances that may start at zero have 1 added, so that a chance of 0.2 reads as 1.2 and
        // the division stays defined.
        Assert.All(
            table,
            row =>
            {
                Learn();
                var plain = row.Measure();
                // A row such as "oil mine" fills two professions, so an effect that needs both can
                // be measured.
                Learn(row.Talents.Split(' '));
                Assert.Equal(row.Factor, row.Measure() / plain, 0.03f);
            }
        );
    }

    [Fact]
    public void A_point_spent_in_the_list_outlives_a_kill_and_the_rig_is_faster()
    {
        var before = Rig.CurrentProductionInterval;
        PlayerLevelSystem.Instance!.AddExp(100);
        _stage.Run(0.5);
        Assert.True(_stage.Sees(Loc.Get("prof_hud_level_up")));
        TalentPanelUI.Open();
        _stage.Run(0.5);
        TalentPanelUI.Instance!.rows[0].plusButton.Click();
        // The single point is already staged in the first row, so nothing is left for the second.
        Assert.False(TalentPanelUI.Instance.rows[1].plusButton.IsUsable);
        _stage.Tap("Confirm");
        _stage.Kill();
        // One rank makes the rig 1% faster, which divides the interval by 1.01; reading it after
        // the kill proves that the point was saved.
        Assert.Equal(before / 1.01f, Rig.CurrentProductionInterval, 0.001f);
    }

    [Fact]
    public void Only_the_carrying_talent_of_the_goods_in_hand_speeds_the_walk()
    {
        var hands = PlayerInteraction.Local!.Carry!;
        Assert.True(hands.TryPickUpPack(Forest.SpawnPack(hands.Node.Position, Quaternion.Identity)!.Get<CargoPack>()));
        // The goods in hand are logs, so the carrying talents of oil and mine must leave the speed
        // at 1.
        Learn("oil_carry", "mine_carry");
        Assert.Equal(1, TalentManager.CarrySpeedMult(hands));
        Learn("wood_carry");
        Assert.Equal(1.15f, TalentManager.CarrySpeedMult(hands), 0.001f);
    }

    [Fact]
    public void Gems_paid_for_a_wait_that_ended_meanwhile_come_back()
    {
        // The last switch lies 3539 seconds back, and the 62 run below bring that to 3601, so the
        // wait ends while the question is still open.
        Talents.LoadFromSave(new() { secondSetOwned = true, lastSetSwitchUnix = GameClock.UtcNowUnix - 3539 });
        var (gems, outcome) = (PlayerWallet.Instance!.Gems, GemSkipOutcome.NotShown);
        Talents.RequestSwitchSetNowForGems(result => outcome = result);
        _stage.Run(62);
        HardCurrencyConfirmUI.Instance!.confirmButton.Click();
        // The set has been switched without the gems, so confirming reports that and leaves the
        // purse as it was.
        Assert.Equal((GemSkipOutcome.AlreadyDone, 1, gems), (outcome, Talents.ActiveSetIndex, PlayerWallet.Instance.Gems));
    }

    [Fact]
    public void The_fountain_waits_for_a_running_rig_and_ends_with_it()
    {
        Learn("oil_100:0");
        // Refused because the rig is standing still; the same call succeeds once production has
        // started.
        Assert.False(TalentMilestoneRuntime.Instance!.TriggerFountain());
        Rig.TryStartProduction();
        var before = Rig.CurrentProductionInterval;
        Assert.True(TalentMilestoneRuntime.Instance.TriggerFountain());
        Assert.Equal(before / 3, Rig.CurrentProductionInterval, 0.01f);
        Rig.StopProduction();
        _stage.Run(1.5);
        // The effect's node has to be gone soon after the rig stops.
        Assert.Null(Rig.Node.Find("Fountain"));
    }

    [Fact]
    public void The_dispatcher_buys_fuel_once_there_is_a_landman()
    {
        Learn("oil_100:1");
        StaffSetup.BuildOffice(_stage);
        // Makes room in the tank, so the refusal that follows comes from the missing landman and
        // not from a full tank.
        Rig.maxFuel += 10;
        Assert.False(Rig.TryDispatcherRefuel(1));
        StaffSetup.Hire("landman_01");
        Assert.True(Rig.TryDispatcherRefuel(1));
        Assert.Equal(Rig.MaxFuel, Rig.CurrentFuel);

        Rig.DrainFuel();
        // With the tank empty the rig can start only because the dispatcher fills it, which the
        // full tank afterwards confirms.
        Assert.True(Rig.TryStartProduction());
        _stage.Run(0.1);
        Assert.Equal((true, Rig.MaxFuel), (Rig.IsRunning, Rig.CurrentFuel));
    }

    [Fact]
    public void A_crew_brings_a_batch_for_each_order()
    {
        Learn("wood_100:1");
        ContractManager.Instance!.AddOrders(1);
        Talents.StoreCrew(isMine: false, GameClock.UtcNowUnix - 3600, batch: 0);
        // An hour of work starts a fresh batch: one order is spent and five logs come back for it.
        Assert.Equal((5, 1), (Talents.TickCrew(ProfessionType.Wood, out _, out var spent, out _), spent));
    }

    [Fact]
    public void A_crew_finishes_the_batch_that_is_paid_and_stops_without_orders()
    {
        Learn("wood_100:1");
        // Three of a batch of five are already delivered, so two paid ones are still owed although
        // there are no orders.
        Talents.StoreCrew(isMine: false, GameClock.UtcNowUnix - 3700, batch: 3);
        Assert.Equal(0, ContractManager.Instance?.Orders ?? 0);
        Assert.Equal((2, true), (Talents.TickCrew(ProfessionType.Wood, out _, out _, out var noOrders), noOrders));
        // The crew's time moves up to now and the batch is closed, so the idle hours can't be
        // claimed once orders arrive.
        Assert.Equal((GameClock.UtcNowUnix, 0), (Talents.GetSaveData().woodCrewLastUnix, Talents.GetSaveData().woodCrewBatch));
    }

    [Fact]
    public void A_crew_is_paid_once_for_the_hours_of_a_clock_set_ahead()
    {
        Learn("wood_100:1");
        _stage.ConfirmClock();
        ContractManager.Instance!.AddOrders(100);
        Talents.StoreCrew(isMine: false, GameClock.UtcNowUnix, batch: 0);
        var logs = 0;
        // Both rounds go four hours ahead and back again, over the same stretch of time. The 48
        // logs are the sum of both, so the second round must add none.
        for (var round = 0; round < 2; round++)
        {
            _stage.Restart(away: TimeSpan.FromHours(4));
            _stage.Run(6);
            logs += ResourceWarehouse.Instance!.GetAmount(ResourceType.Log);
            // Empties the warehouse, so the next round counts only what is new.
            ResourceWarehouse.Instance.TrySpendResource(ResourceType.Log, logs);
            _stage.Restart(away: TimeSpan.FromHours(-4));
            _stage.ConfirmClock();
            _stage.Run(6);
        }
        Assert.Equal((48, 0), (logs, ResourceWarehouse.Instance!.GetAmount(ResourceType.Log)));
    }

    [Fact]
    public void Load_all_moves_loose_logs_onto_the_truck_by_key()
    {
        Learn("wood_50:1");
        var truck = CarEnterExit.All[0].Node;
        // Getting in and out again leaves the player at the truck, near the packs laid beside it.
        _stage.GetIn(truck);
        _stage.GetOut();
        for (var i = 0; i < 2; i++)
            Forest.SpawnPack(truck.ToWorld(new(4, 0.5f, i * 1.5f)), Quaternion.Identity);
        _stage.Run(1);
        // The offer's text carries the number of loose packs, so it shows that both were found.
        Assert.True(_stage.Sees(Loc.Get("talent_loadall_btn", 2)));
        _stage.Press(Key.E);
        _stage.Run(1);
        Assert.Equal((2, 0), (truck.GetInChildren<VehicleCargo>()!.CountPacks(ResourceType.Log), Forest.PacksAround));
    }

    [Fact]
    public void A_blast_mines_the_veins_around_and_its_wait_outlives_a_restart()
    {
        Learn("mine_50:0");
        // The quarry needs its permit before it can be worked.
        SystemUnlockManager.Instance!.DebugUnlock(Quarry.PermitUnlockId);
        PlayerInteraction.Local!.Node.Position = Quarry.nodes[0].Node.Position + new Vector3(4, 0.5f, 0);
        _stage.Run(1);
        var whole = Quarry.CountReadyNodes();
        InteractionOffers.GetBest(InteractionSlot.Building)!.Execute();
        // The upper bound asks for at least one vein mined, without fixing how many the blast
        // reaches.
        Assert.InRange(Quarry.CountReadyNodes(), 0, whole - 1);
        _stage.Restart(away: TimeSpan.FromMinutes(5));
        // The wait must still be running after the restart; the range leaves ten seconds for the
        // run itself.
        Assert.InRange(Talents.BlastCooldownRemainingSeconds, 290, 300);
    }

    [Fact]
    public void A_series_speeds_the_axe_until_a_pause()
    {
        Learn("wood_50:0");
        Forest.NotifyNodeChopped(Forest.nodes[0]);
        // One felled tree already starts the series and cuts the time per stroke to 0.85, so the
        // speed is 1 / 0.85, about 1.18.
        Assert.Equal(1 / 0.85f, Forest.StreakSpeedMult, 0.001f);
        // One second more than the configured gap is enough to break the series.
        _stage.Run(GameBalanceConfig.Instance.talentSeriesGapSeconds + 1);
        Assert.Equal(1, Forest.StreakSpeedMult);
    }

    [Fact]
    public void The_fifth_tree_gives_three_logs_and_the_statistics_count_them()
    {
        Learn("wood_100:0");
        // Raises the zone's limit on packs lying around, so it can't cut off the logs to be
        // counted.
        Forest.maxPacksAround = 20;
        for (var tree = 0; tree < 4; tree++)
            Forest.NotifyNodeChopped(Forest.nodes[tree]);
        // Taken after four trees, so the difference shows the yield of the fifth alone.
        var before = Forest.PacksAround;
        Forest.NotifyNodeChopped(Forest.nodes[4]);
        // A full tree of talents has the chance of one more.
        Assert.InRange(Forest.PacksAround - before, 3, 4);
        // The statistic counts units and not packs, over all five trees.
        var units = Forest.PacksAround * CargoPackCatalog.Instance.UnitsPerPack(ResourceType.Log);
        Assert.Equal(units, PlayerLifetimeStats.Instance!.GetValue(WorldStatKind.LogMined));
    }

    [Fact]
    public void Lifetime_counters_keep_fractions_and_begin_each_week_anew()
    {
        Rig.TryStartProduction();
        _stage.RunUntil(static () => Rig.BarrelsAround > 0, within: 60);
        Rig.StopProduction();
        // Less than a whole unit, so it can't count yet. It has to outlive the restart, since only
        // 0.6 + 0.6 = 1.2 gives the 1 expected below.
        PlayerLifetimeStats.Instance!.HandleRefueled(null, 0.6f, 1);
        _stage.Restart(away: TimeSpan.FromDays(7));
        var stats = PlayerLifetimeStats.Instance!;
        stats.HandleRefueled(null, 0.6f, 1);
        // The barrel from a week ago stays in the lifetime count but not in the new week's.
        Assert.Equal((1, 0), (stats.GetValue(WorldStatKind.OilExtracted), stats.GetWeeklyValue(WorldStatKind.OilExtracted)));
        Assert.Equal(1, stats.GetWeeklyValue(WorldStatKind.FuelRefueled));
    }
}
