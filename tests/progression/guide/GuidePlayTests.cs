/*
 * Plays the guide and the missions of the first day from the intro and checks what the player is
 * shown, where he is led and what he is paid. A test either lets a Newcomer play up to a step, or
 * presses Enter, skips the guide and goes on with the missions behind it. It then disturbs
 * something, lets the stage run for a moment and reads the step, the day's task, the marker or the
 * HUD from the game's singletons. Loops over turns are bounded, so that a guide which gets stuck
 * ends in a failed assertion.
 */
using Quarnby.Content;
using Quarnby.Staging;
using static Quarnby.FtueManager.Step;
using static Quarnby.Tests.Newcomer;
using Task = Quarnby.FtueMissionGuide.Stage;

namespace Quarnby.Tests;

public sealed class GuidePlayTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test case, so every case starts at its own
    /// intro and disposes of its stage afterwards.
    /// </summary>
    private readonly Stage _stage = Stage.AtIntro();

    private static FtueManager Guide => FtueManager.Instance!;
    private static int Money => PlayerWallet.Instance!.Money;
    /// <summary>
    /// Claimed is required, so a mission that is done but not yet collected doesn't end the day. A
    /// mission that can't be found also counts as not over.
    /// </summary>
    private static bool IsDayOver => MissionManager.Instance!.GetMission(FtueMissionGuide.M4Contract)?.Status == MissionStatus.Claimed;

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_newcomer_sees_every_step_sells_within_8_minutes_and_ends_the_day_within_35(bool byGamepad)
    {
        var newcomer = Newcomer.With(_stage, byGamepad ? Hands.Gamepad : Hands.Keyboard);
        var (steps, tasks) = (new List<FtueManager.Step>(), new List<Task>());
        // Both lists are joined before the first move, so they hold each change in order. The step
        // the game starts on is no change and never gets in.
        FtueManager.OnStepChanged.Join(() => steps.Add(Step));
        FtueMissionGuide.OnStageChanged.Join(() => tasks.Add(DayOne));

        newcomer.PlayUntil(Handoff);
        Assert.Equal((true, false), (_stage.Sees("Gain money"), _stage.Sees("RankChip")));
        var firstSale = Guide.ElapsedSeconds;
        for (var turns = 0; turns < 60 && !IsDayOver; turns++)
        {
            // Taken before the turn and compared after it: once the guide is done and the
            // invitation answered, a turn may not bring the rivals' news, unless that turn ends
            // the day.
            var (isOnMissions, areRivalsKnown) = (Step == Done && !MissionHudWidget.IsInvitePending, AreRivalsKnown());
            newcomer.DoNext();
            Assert.True(!isOnMissions || IsDayOver || AreRivalsKnown() == areRivalsKnown);
        }

        TestContext.Current.TestOutputHelper!.WriteLine(
            $"First sale after {firstSale:0} s, first day over after {Guide.ElapsedSeconds:0} s."
        );
        Assert.True(IsDayOver, $"Stuck at {Step}, {DayOne}.");
        // The order counts here as well: a step left out, repeated or out of turn fails. The first
        // value is cut off because the game starts on it.
        Assert.Equal(Enum.GetValues<FtueManager.Step>()[1..], steps);
        // Except ignores order and repeats, so this says that one task alone was never shown. A
        // driver without a vehicle has a test of its own below.
        Assert.Equal([Task.BuyDriverVehicle], Enum.GetValues<Task>().Except(tasks));
        Assert.InRange(firstSale, 0, 8 * 60);
        Assert.InRange(Guide.ElapsedSeconds, 0, 35 * 60);
        Assert.Equal(byGamepad ? InputDevice.Gamepad : InputDevice.KeyboardAndMouse, Input.Device);
        // The rank chip was absent at the handoff and has to appear once the tutorial has stopped
        // running.
        _stage.RunUntil(static () => !FtueGates.IsTutorialRunning, within: 8);
        _stage.RunUntil(() => _stage.Sees("RankChip"), within: 60);
        var feed = NewsFeedManager.Instance!;
        Assert.DoesNotContain(feed.Items.Where(feed.IsUnread), static item => item.Category is NewsCategory.Mission or NewsCategory.Rival);
        Assert.InRange(feed.UnreadCount, 0, 10);

        static bool AreRivalsKnown() =>
            NewsFeedManager.Instance!.Items.Any(static item => item.title == Loc.Get("news_intro_overview_title"));
    }

    [Fact]
    public void After_a_kill_at_any_step_the_same_step_comes_back_and_nothing_is_paid_twice()
    {
        var newcomer = Newcomer.With(_stage, Hands.Keyboard);
        HashSet<(FtueManager.Step, Task)> killedAt = [];
        for (var turns = 0; turns < 110 && !IsDayOver; turns++)
        {
            _stage.Run(0.6);
            // Add is true only for a pair not seen before, so each combination of step and task is
            // killed once, however many turns it lasts.
            if (killedAt.Add((Step, DayOne)))
                KillAndCompare();
            newcomer.DoNext();
        }
        Assert.True(IsDayOver, $"Stuck at {Step}, {DayOne}.");
        // Once more with the day over, since the loop ends before it could kill in that state.
        KillAndCompare();
        // The first kill comes before the first move, so here the starting step belongs to the
        // list too, unlike in the test above.
        Assert.Equal(Enum.GetValues<FtueManager.Step>(), killedAt.Select(static at => at.Item1).Distinct());
        Assert.Equal([Task.BuyDriverVehicle], Enum.GetValues<Task>().Except(killedAt.Select(static at => at.Item2)));

        void KillAndCompare()
        {
            // The state is read just before the kill and again a second after it. A reward paid
            // again on loading would show as a difference in money or gems.
            _stage.Run(3.3);
            var before = State();
            _stage.Kill();
            _stage.Run(1);
            Assert.Equal(before, State());
        }

        // The tuple is boxed, but still compares value by value, so Assert.Equal checks all five
        // at once.
        static object State() => (Step, DayOne, Money, PlayerWallet.Instance!.Gems, MissionHudWidget.IsInvitePending);
    }

    [Fact]
    public void A_stopped_rig_and_an_emptied_bed_lead_back_to_the_step_that_mends_them()
    {
        var newcomer = Newcomer.With(_stage, Hands.Keyboard);
        newcomer.PlayUntil(WaitBarrel);
        newcomer.OpenRigPanel();
        // Stopping the rig while waiting for the barrel has to take the guide back a step; the
        // next PlayUntil then shows that a player can get on from there.
        _stage.Tap("StartStop");
        _stage.Run(1.2);
        Assert.Equal(StartRig, Step);

        newcomer.PlayUntil(Sell);
        _stage.GetOut();
        // The goal is in the vehicle's own space, 3.4 along its negative z on the centre line,
        // where the prompt to take a barrel is expected.
        _stage.WalkAroundVehicleTo(Vehicle.ToWorld(new(0, 0, -3.4f)));
        _stage.Run(0.5);
        // The plate of a tool, above the button that takes a barrel.
        Assert.Equal((true, false), (_stage.Sees(Loc.Get("trunk_take_barrel")), _stage.Sees("Durability")));
        // The cargo is taken out directly, without a sale, so the guide has to notice the empty
        // bed by itself and point at a barrel again.
        Vehicle.GetInChildren<VehicleCargo>()!.RemoveUnits(ResourceType.Oil, 4);
        _stage.Run(1.2);
        Assert.Equal(LoadBarrels, Step);
        Assert.NotNull(FtueTargetMarker.Instance!.GetCurrentTarget()!.Get<OilBarrel>());
    }

    [Fact]
    public void Who_stops_right_beside_the_rig_is_not_sent_back_into_the_cab()
    {
        Newcomer.With(_stage, Hands.Keyboard).PlayUntil(ToRig);
        _stage.RunUntil(static () => !Input.IsHeldBack);
        // Sets the vehicle down 7 to the side of the rig with the player still on the way there.
        // The step must change within a second, without any further driving.
        Veltra.Transport(Vehicle.Get<Veltra_CarController>()!, Guide.GetFtueRig()!.Node.ToWorld(new(-7, 0.5f, 1)), Vehicle.Rotation);
        _stage.RunUntil(static () => Step == OpenRig, within: 1);
    }

    [Fact]
    public void A_camera_shot_closes_the_chat_that_would_cover_it()
    {
        Newcomer.With(_stage, Hands.Keyboard).PlayUntil(ToCar);
        _stage.RunUntil(static () => !Input.IsHeldBack);
        ChatPanelUI.Instance!.Open();
        _stage.Run(0.3);
        // The chat is opened first, because the shot that follows the skipped step is what has to
        // close it.
        Guide.SkipCurrentStep();
        _stage.RunUntil(static () => FtueCutscene.Instance!.IsPlaying, within: 1);
        Assert.False(ChatPanelUI.Instance.IsOpen);
    }

    [Theory]
    [InlineData("ObjectiveCard")]
    [InlineData("OnlineCount")]
    public void The_marker_hangs_below_what_would_hide_it(string name)
    {
        Newcomer.With(_stage, Hands.Keyboard).PlayUntil(WalkToPoint);
        var (card, marker) = (Scenes.FindNamed(name, evenInactive: true)!, FtueTargetMarker.Instance!);
        card.IsActive = true;
        _stage.RunFrames(1);
        // Put 30 in front of the camera, right behind the centre of the card, so that a marker
        // drawn at the target's own place would lie on the card.
        var target = new Node("Target") { Position = Camera.Main!.ToWorld(card.Rect.ScreenArea.Centre, 30) };
        marker.Show(target, Scenes.FindTagged("Player")!);
        _stage.RunFrames(2);
        var metres = marker.distanceText!.Node.Rect.ScreenArea;
        Assert.True(marker.markerRect!.Node.IsActiveInTree);
        // Screen Y grows upwards: the card's lower edge minus the upper edge of the distance text
        // is the gap. Below 0 they overlap, above 40 the marker hangs too far down.
        Assert.InRange(card.Rect.ScreenArea.Y - metres.Max.Y, 0, 40);
    }

    [Fact]
    public void With_a_dry_tank_the_mentor_says_to_skip_the_steps_and_help_comes_after_them()
    {
        var newcomer = Newcomer.With(_stage, Hands.Gamepad);
        newcomer.PlayUntil(ToFuelStation);
        // Emptied on the way to the fuel station, so that driving can't finish the step and
        // skipping is the way left.
        Vehicle.GetInChildren<Veltra_FuelTank>()!.SetFuelLiters(0);
        _stage.RunUntil(() => _stage.Sees(Loc.Get("ftue_help_dry")) && _stage.Sees(Loc.Get("ftue_keys_dry")), within: 10);
        for (var skips = 0; skips < 12 && Step != Done; skips++)
        {
            _stage.RunUntil(static () => !Input.IsHeldBack);
            _stage.PressAll(Key.GamepadStart);
            _stage.Choose(Scenes.FindNamed("Strip ftue_skip_step")!.Get<Button>()!, Hands.Gamepad);
        }
        // The panel for the empty tank is awaited only after the last step, when buying a canister
        // has to be allowed as well.
        _stage.RunUntil(static () => Scenes.Find<EmptyTankPanelUI>()!.panelRoot!.IsActive, within: 5);
        Assert.True(MissionHudWidget.IsInvitePending && FtueGates.CanisterPurchaseAllowed);
    }

    [Fact]
    public void The_mentor_praises_nothing_that_was_skipped()
    {
        HashSet<string?> said = [];
        _stage.PressAll(Key.Enter);
        while (Step != Done)
        {
            Guide.SkipCurrentStep();
            // Listens eight times, a quarter of a second apart, so each skipped step gets two
            // seconds in which a line could show up.
            for (var quarters = 0; quarters < 8; quarters++)
            {
                _stage.Run(0.25);
                said.Add(FtueSubtitles.Instance!.CurrentLineId);
            }
        }
        _stage.RunUntil(static () => FtueSubtitles.Instance!.CurrentLineId == "ftue_sub_skipped", within: 3);
        // Proves that the sampling hears lines at all; without it the two checks below would also
        // pass on a silent mentor.
        Assert.Contains("ftue6_cut_rig", said);
        Assert.DoesNotContain("ftue6_sub_wait_barrel", said);
        Assert.DoesNotContain("ftue6_sub_load", said);
    }

    [Fact]
    public void Rivals_and_rewards_come_also_to_who_never_opens_the_journal()
    {
        _stage.PressAll(Key.Enter);
        _stage.SkipTheGuide();
        // Neither J nor anything else is pressed after the skip, so the introduction has to come
        // with time alone while the invitation is still pending.
        _stage.RunUntil(static () => NewsFeedManager.Instance!.CompetitorsIntroduced, within: 10);
        Assert.True(MissionHudWidget.IsInvitePending && Scenes.Find<DailyRewardHudButton>()!.chip.Node.IsActive);
    }

    [Fact]
    public void Who_drives_on_in_the_pick_up_is_led_to_the_notary_without_the_new_truck()
    {
        _stage.PressAll(Key.Enter);
        _stage.SkipTheGuide();
        _stage.PressAll(Key.J, Key.Enter, Key.Escape);
        // The vehicle is kept before the turns that lead to the new truck, so that the newcomer
        // can be put back into the old one later.
        var (newcomer, pickUp) = (Newcomer.With(_stage, Hands.Keyboard), Vehicle);
        for (var turns = 0; turns < 12 && DayOne != Task.EnterTruck; turns++)
            newcomer.DoNext();
        // Closes whatever windows are still open, four at most, before he walks to the pick-up.
        for (var tries = 0; tries < 4 && Modal.Topmost is not null; tries++)
            _stage.PressAll(Key.Enter);
        newcomer.GetIn(pickUp);
        _stage.DriveTo(779, 297);
        _stage.RunUntil(static () => DayOne == Task.RegisterCompany, within: 1);
        Assert.Same(Guide.RegistrationPoint, FtueTargetMarker.Instance!.GetCurrentTarget());
    }

    [Fact]
    public void Who_chooses_the_office_before_he_has_a_company_is_led_to_the_notary_as_the_card_says()
    {
        _stage.PressAll(Key.Enter);
        _stage.SkipTheGuide();
        _stage.PressAll(Key.J, Key.Enter, Key.Escape);
        // Follows the office mission while no company exists. Card, task and marker must all name
        // the missing condition instead of the mission chosen.
        _stage.Follow(FtueMissionGuide.M2Office);
        _stage.Run(1.1);
        Assert.Contains("Register your company", TaskCard.Line);
        Assert.Equal((Task.RegisterCompany, Guide.RegistrationPoint), (DayOne, FtueTargetMarker.Instance!.GetCurrentTarget()));

        // Registered directly and at no cost; the same followed mission now has to lead on to the
        // office without being chosen again.
        CompanyManager.Instance!.RegisterCompanyPaid("Steppe Oil", 0);
        _stage.Run(1.1);
        Assert.Equal((Task.BuildOffice, Guide.OfficePoint), (DayOne, FtueTargetMarker.Instance.GetCurrentTarget()));
    }

    [Fact]
    public void A_truck_bought_from_the_cab_of_the_pick_up_lets_it_drive_on()
    {
        _stage.PressAll(Key.Enter);
        _stage.SkipTheGuide();
        _stage.PressAll(Key.J, Key.Enter, Key.Escape);
        var pickUp = Vehicle;
        Newcomer.With(_stage, Hands.Keyboard).GetIn(pickUp);
        var dealer = WorldMap.Plan.PlaceOf("dealership").Stop.Position;
        _stage.DriveTo(dealer.X, dealer.Z);
        _stage.PressAll(Key.E);
        _stage.Run(1);
        _stage.PressAll(Key.Enter);
        _stage.RunUntil(() => _stage.Sees("Continue"));
        _stage.PressAll(Key.Enter);
        _stage.Run(1);
        Assert.Equal(Task.EnterTruck, DayOne);

        // Buying must not hold the vehicle he sits in: two seconds of W have to bring it above a
        // speed of 3. Space then brings it down before he gets out.
        _stage.Hold(Key.W, 2);
        Assert.True(pickUp.Get<Body>()!.Velocity.Length() > 3);
        _stage.Hold(Key.Space, 3);
        _stage.GetOut();
        // The new truck is the active vehicle although he drove the old one, and the hints for
        // entering it don't offer F.
        Assert.NotSame(pickUp, GarageManager.Instance!.ActiveVehicle);
        Assert.DoesNotContain(FtueKeys.For(Task.EnterTruck), static hint => hint.Cap == "F");
    }

    [Fact]
    public void A_driver_without_a_vehicle_leads_to_the_dealer_and_back()
    {
        _stage.PressAll(Key.Enter);
        _stage.SkipTheGuide();
        _stage.PressAll(Key.J, Key.Enter, Key.Escape);
        ManagementSetup.FoundCompany(_stage, boughtSeats: 0);
        // Where is lazy, so each status is read only after the mission before it was completed.
        // One that becomes active through that is therefore completed too.
        foreach (
            var id in FtueMissionGuide
                .DayOneMissionIds[..3]
                .Where(static id => MissionManager.Instance!.GetMission(id)!.Status == MissionStatus.Active)
        )
            MissionManager.Instance!.DebugCompleteMission(id);
        var newcomer = Newcomer.With(_stage, Hands.Keyboard);
        _stage.RunUntil(static () => DayOne == Task.HireLandman, within: 5);
        for (var turns = 0; turns < 12 && DayOne != Task.BuyDriverVehicle; turns++)
            newcomer.DoNext();
        _stage.Run(1);
        Assert.Contains(HintPlay.Pulses, static pulse => pulse.Id == FtueHighlightId.MgmtTabVehicles);
        _stage.PressAll(Key.Enter, Key.Enter);
        for (var tries = 0; tries < 4 && Modal.Topmost is not null; tries++)
            _stage.PressAll(Key.Escape);
        _stage.RunUntil(static () => FtueSubtitles.Instance!.CurrentLineId == "ftue6_guide_driver_vehicle", within: 15);
        _stage.RunUntil(static () => FtueTargetMarker.Instance!.GetCurrentTarget() == Guide.DealershipPoint, within: 1);
        // With a vehicle added, the task must move from buying to assigning within a second, which
        // is the way back.
        StaffSetup.AddVehicle();
        _stage.RunUntil(static () => DayOne == Task.AssignDriver, within: 1);
    }

    [Fact]
    public void For_the_first_contract_card_marker_and_map_lead_to_the_rig_and_with_a_full_bed_to_the_customer()
    {
        LeaveOfDayOne(missions: 1);
        _stage.RunUntil(static () => DayOne == Task.TakeContract, within: 30);
        ResourceWarehouse.Instance!.AddResource(ResourceType.Oil, 40);
        var customer = ContractManager.Instance!.Npcs.First(static one => one.HasOffer);
        // The largest offer is chosen so that it exceeds the bed, as asserted below. A full bed
        // then has to lead to the customer although it can't cover the whole contract.
        var offer = customer.Offers.MaxBy(static one => one.TotalRequiredUnits)!;
        Assert.True(ContractManager.Instance.TryAcceptOffer(customer.Data.npcId, offer.contractId, out _));
        _stage.Run(1.2);
        Assert.Equal((Task.GatherCargo, HaulPlace.Rig), (DayOne, HudTaskFocus.Now.Haul.From));
        ExpectAll(Guide.GetFtueRig()!.Node);

        var bed = Vehicle.GetInChildren<VehicleCargo>()!;
        Assert.True(bed.Capacity < offer.TotalRequiredUnits);
        while (bed.HasFreeSlot)
            bed.TrySpawnPack(ResourceType.Oil);
        _stage.Run(1.2);
        ExpectAll(ContractNPC.FindByNpcId(customer.Data.npcId)!.Node);

        // The HUD's target, the marker and the minimap may point at different nodes, but each has
        // to lie within 30 of the place on the ground. A missing target fails as well.
        static void ExpectAll(Node place)
        {
            foreach (
                var voice in (Node?[])
                    [HudTaskFocus.Now.Target, FtueTargetMarker.Instance!.GetCurrentTarget(), MinimapUI.Instance!.GetDynamicMarkerTarget()]
            )
                Assert.InRange(Maths.FlatDistance(place.Position, voice!.Position), 0, 30);
        }
    }

    [Fact]
    public void Whoever_takes_a_contract_before_his_first_delivery_is_led_for_that_alone()
    {
        LeaveOfDayOne(missions: 2);
        // The marker first has to stand at the office; only then does its disappearance show that
        // the contract took over.
        _stage.RunUntil(static () => FtueTargetMarker.Instance!.GetCurrentTarget() == Guide.OfficePoint, within: 30);
        Assert.True(ContractManager.Instance!.TryAcceptOffer(ContractPlay.Buyer, out _));
        _stage.Run(1.5);
        Assert.Equal(HudTaskKind.Contract, HudTaskFocus.Now.Kind);
        Assert.Null(FtueTargetMarker.Instance!.GetCurrentTarget());
        Assert.NotNull(MinimapUI.Instance!.GetDynamicMarkerTarget());
        Assert.Same(HudTaskFocus.Now.Target, MinimapUI.Instance.GetDynamicMarkerTarget());
    }

    [Fact]
    public void One_press_only_asks_and_a_skipped_step_stays_skipped_after_a_restart()
    {
        // On the intro neither key may move the guide on; only Enter starts it.
        _stage.PressAll(Key.Escape, Key.Backspace);
        Assert.Equal(Intro, Step);
        _stage.PressAll(Key.Enter, Key.Backspace);
        Assert.True(_stage.Sees(Loc.Get("ftue5_task_skip_confirm")));
        // After three seconds the question has lapsed, so the next Backspace asks again and the
        // step stays. Two presses in quick succession would skip it.
        _stage.Run(3);
        _stage.PressAll(Key.Backspace);
        Assert.Equal(WalkToPoint, Step);

        // Steps are compared by their enum values, so this relies on their being declared in the
        // order of play.
        while (Step < WaitBarrel)
            Guide.SkipCurrentStep();
        _stage.Restart();
        _stage.Run(2);
        Assert.Equal(WaitBarrel, Step);
        Assert.False(Input.IsHeldBack);
    }

    [Fact]
    public void Who_has_been_through_it_may_skip_it_all_with_full_tanks()
    {
        // The setting has to be there before the restart. After it a single Backspace on the intro
        // skips everything, where a newcomer's does nothing.
        Prefs.SetInt(FtueManager.PrefsCompletedOnce, 1);
        _stage.Restart();
        _stage.PressAll(Key.Backspace);
        _stage.Run(0.6);
        Assert.Equal((Done, false, false), (Step, FtueGates.IsTutorialRunning, MissionHudWidget.IsInvitePending));
        Assert.True(_stage.Sees("MissionCard"));
        Assert.Equal((1, 1), (Vehicle.GetInChildren<Veltra_FuelTank>()!.FuelNormalized, Guide.GetFtueRig()!.FuelNormalized));
    }

    /// <summary>With a company, and all but the last missions of the first day done.</summary>
    private void LeaveOfDayOne(int missions)
    {
        _stage.PressAll(Key.Enter);
        _stage.SkipTheGuide();
        _stage.PressAll(Key.J, Key.Enter, Key.Escape);
        ManagementSetup.FoundCompany(_stage);
        // Cuts the given number off the end: 1 leaves the last mission open, 2 the last two.
        // Missions that are missing or not active are passed over.
        foreach (var id in FtueMissionGuide.DayOneMissionIds[..^missions])
            if (MissionManager.Instance!.GetMission(id) is { Status: MissionStatus.Active })
                MissionManager.Instance.DebugCompleteMission(id);
    }
}
