/*
 * Tests that goods handed between players are neither lost nor doubled. Full games, run through Do
 * and Ask, cover the normal path, while scripted players send raw events or stay silent to provoke
 * refusals, late answers and lapses. Stock sets up the load, and CountGoods before and after a
 * hand-over is the main measure. Goods leave the giver as soon as they are offered, so each test
 * also follows them while they are under way and checks where they end up.
 */
using Quarnby.Staging;
using static Quarnby.Staging.ExchangeTrial;

namespace Quarnby.Tests;

public sealed class HandOverTests : IDisposable
{
    /// <summary>
    /// Kept as integers because requests and events carry loads as flat arrays of type and amount,
    /// such as Oil, 2, Wood, 2.
    /// </summary>
    private const int Oil = (int)ResourceType.Oil,
        Wood = (int)ResourceType.Wood,
        Beer = (int)ResourceType.Beer;

    private readonly Stage _stage = Stage.NewGame(online: true).InRoom();

    private static Node Truck => CarEnterExit.All[0].Node;
    private static VehicleCargo Cargo => Truck.GetInChildren<VehicleCargo>()!;
    private static CargoTransferManager Transfers => CargoTransferManager.Instance!;

    public void Dispose() => _stage.Dispose();

    /// <summary>Drives a few lengths ahead and gets out.</summary>
    internal static void PullAhead(Stage stage)
    {
        var start = Truck.Position;
        stage.GetIn(Truck);
        // Short bursts of throttle, measured after each one, stop the drive soon after 3.5 units
        // whatever the acceleration; the brake then brings the truck to rest before getting out.
        while (Vector3.Distance(start, Truck.Position) < 3.5f)
            stage.Hold(Key.W, 0.1f);
        stage.Hold(Key.Space, 2);
        stage.GetOut();
        stage.Run(2);
    }

    [Fact]
    public void Three_players_meet_and_one_gives_a_barrel_and_offers_a_load_by_keys_and_gamepad()
    {
        var (vera, third) = (_stage.Meet("Vera"), _stage.Meet("Third"));
        // Do and Ask run their delegate inside the other game, so Truck and Cargo mean Vera's
        // there. Her truck moves off first to make room.
        vera.Do(PullAhead);
        vera.Do(static () => Stock());
        var beside = vera.Ask(static () => Truck.ToWorld(new(2.4f, 0, -1)));
        Stock(Oil, 2, Wood, 2);
        PutIntoHands(ResourceType.Oil);
        _stage.WalkTo(beside.X, beside.Z);
        _stage.Run(0.5);
        Assert.True(_stage.Sees(Loc.Get("mp_give_barrel", "Vera")));
        _stage.Press(Key.E);
        _stage.Run(1.2);
        // Two oil, two wood and the barrel in hand make five; one has gone to Vera, whose own
        // stock was empty.
        Assert.Equal((4, 1), (CountGoods(), vera.Ask(CountGoods)));
        Assert.Equal(1, third.Ask(static () => Rooms.Others[1].Properties[MultiplayerProps.Cargo]));

        OfferEverything();
        vera.Do(static stage => stage.Press(Key.N));
        _stage.Run(0.3);
        Assert.True(_stage.Sees(Loc.Get("mp_transfer_declined", "Vera")));

        OfferEverything();
        // The offer is addressed to Vera alone, so the third game must not see it.
        Assert.False(third.Ask(static () => Transfers.HasIncoming));
        vera.Do(static stage => stage.OpenApp("Strip mp_transfer_accept", byGamepad: true));
        _stage.Run(0.3);
        _stage.Kill();
        vera.Do(static stage => stage.Kill());
        // Both games are killed first, so these figures must survive that. Two barrels and one
        // wood went over: one of the four packs stays here, and Vera's single barrel becomes
        // three.
        Assert.Equal((1, 3, 1), (Cargo.CountPacks(ResourceType.Wood), vera.Ask(static () => Cargo.TotalOilAmount), Cargo.CurrentCount));
        Assert.Equal(4, vera.Ask(CountGoods));

        void OfferEverything()
        {
            _stage.Run(0.6);
            _stage.Press(Key.E);
            _stage.Run(0.4);
            // The second row is raised once by mouse and then by key, so both ways of input are
            // covered.
            var more = CargoTransferPanelUI.Instance!.rows[1].plusButton.Node.Rect.ScreenArea.Centre;
            _stage.Click(more);
            _stage.Press(Key.Equal);
            _stage.Tap("SendCargo");
            _stage.Run(0.3);
        }
    }

    [Fact]
    public void Lag_stalls_cuts_and_kills_keep_the_sum_of_goods()
    {
        var trial = new ExchangeTrial(_stage, _stage.Meet("Vera"), seed: 3);
        // Each mishap is played twice, striking first the giver and then the receiver. The list is
        // built at once, as both checks below walk through it and must not play the trials again.
        var outcomes = Enum.GetValues<Mishap>()
            .SelectMany(mishap =>
                (ExchangeTrial.Outcome[])[trial.Play(mishap, strikesReceiver: false), trial.Play(mishap, strikesReceiver: true)]
            )
            .ToList();
        Assert.All(outcomes, static outcome => Assert.True(outcome.Gain == 0, $"{outcome}"));
        // Without this, trials in which nothing ever moved would pass as well.
        Assert.Contains(outcomes, static outcome => outcome.Moved > 0);
    }

    [Fact]
    public void A_forger_gets_nothing_and_plants_nothing()
    {
        Stock(Oil, 2);
        // Near stands at the truck, so its messages have to fail by their content; Far is 70 units
        // off and has to fail by distance.
        var (near, far) = (_stage.MeetScripted("Near", Truck.Position), _stage.MeetScripted("Far", Truck.Position + new Vector3(70, 0, 0)));
        var (me, past) = (Rooms.LocalPlayer!.ActorNumber, Rooms.ServerTimestamp - 1);
        (ScriptedPlayer From, byte Code, object? Content)[] forged =
        [
            (far, 61, null),
            (far, 67, new[] { Wood, 1 }),
            (far, 69, new[] { Wood, 1 }),
            (near, 61, past),
            (near, 67, new[] { Wood, 1, past }),
            (near, 67, new[] { 999, 1 }),
            (near, 67, new[] { (int)ResourceType.GoldOre, 1 }),
            (near, 67, "wood"),
            (near, 69, new[] { Wood, 1, past }),
            (near, 69, new[] { Wood, 201 }),
            (near, 69, new[] { Wood, -1 }),
            (near, 69, new[] { Wood, 1, Wood, 1 }),
        ];
        foreach (var (from, code, content) in forged)
        {
            from.Raise(code, content, me);
            _stage.RunFrames(2);
            // Each forgery must get exactly one answer, and that a refusal: false, or an empty
            // list of accepted goods.
            Assert.True(Assert.Single(from.TakeEvents()).Content is false or int[] { Length: 0 }, $"{code}, {content}");
        }

        Transfers.RequestTransfer(near.ActorNumber, "Near", Cargo, [Oil, 5], out _);
        // Far was not asked, so its answer must leave the request to Near open.
        far.Raise(70, new[] { Oil, 2 }, me);
        _stage.RunFrames(2);
        Assert.True(Transfers.HasPendingTransfer);
        // The absurd amounts must settle the request with nothing taken. Had it stayed open, the
        // valid answer after it would take both barrels and the count would fall to 0.
        near.Raise(70, new[] { Oil, int.MinValue, Wood, -3 }, me);
        near.Raise(70, new[] { Oil, 2 }, me);
        _stage.RunFrames(2);
        Assert.Equal((2, false), (CountGoods(), Transfers.HasIncoming));
    }

    [Fact]
    public void A_late_answer_settles_its_own_give_and_not_the_next()
    {
        Stock();
        var slow = _stage.MeetScripted("Slow", Truck.Position);
        var (connector, me) = (MultiplayerConnector.Instance!, Rooms.LocalPlayer!.ActorNumber);
        PutIntoHands(ResourceType.Oil);
        foreach (var late in (bool[])[false, true])
        {
            Assert.True(connector.RequestGiveBarrel(slow.ActorNumber, "Slow"));
            _stage.Run(4.5);
            // By now the unanswered give has been undone. A missing barrel would yield null and
            // fail here too, so this also checks that it is back in hand.
            Assert.Equal(HaulExpStage.None, LocalPlayerRig.Carry!.CarriedBarrel?.PaidStages);
            if (!late)
                connector.RequestGiveBarrel(slow.ActorNumber, "Slow");
            slow.Raise(62, late, me);
            _stage.RunFrames(2);
            // In the first round a second give is already open when the answer to the first
            // arrives, and it must stay open. In the second round there is no new give, so nothing
            // may be pending.
            Assert.Equal((!late, 0), (connector.HasPendingGive, CountGoods()));
            // Declines the second give of the first round, so that the barrel is back for the next
            // round's request.
            slow.Raise(62, false, me);
            _stage.RunFrames(2);
        }
    }

    [Fact]
    public void Goods_under_way_outlast_quitting_and_a_full_vehicle_and_an_unanswered_offer_lapses()
    {
        Stock(Beer, 2, Wood, 2);
        var silent = _stage.MeetScripted("Silent", Truck.Position);
        // With both windows destroyed, the offer and the later Open have to bring up new ones.
        CargoTransferPanelUI.Instance!.Node.Destroy();
        CargoTransferPopupUI.Instance!.Node.Destroy();
        silent.Raise(69, new[] { Oil, 1 }, Rooms.LocalPlayer!.ActorNumber);
        _stage.Run(1.3);
        // The timer reads 14 after 1.3 s. At 15.3 s the offer must have lapsed and been answered
        // with an empty list, meaning nothing was taken.
        Assert.True(_stage.Sees(Loc.Get("party_accept_timer", 14)));
        _stage.Run(14);
        Assert.Equal([], (int[])Assert.Single(silent.TakeEvents()).Content!);
        Assert.False(CargoTransferPopupUI.Instance.IsOpen);

        CargoTransferPanelUI.Open(silent.ActorNumber, "Silent", Cargo);
        _stage.Run(0.2);
        _stage.Tap("Send");
        // Half of the four packs are under way, and the restart has to bring them back.
        Assert.Equal(2, CountGoods());
        _stage.Restart();
        Assert.Equal(4, CountGoods());

        Stock(Beer, 2, Wood, 2);
        _stage.InRoom();
        Transfers.RequestTransfer(silent.ActorNumber, "Silent", Cargo, [Beer, 2, Wood, 2], out _);
        // Fills the places that the offered goods left free, so the refund finds no room. All four
        // must still turn up, the two wood in the warehouse.
        while (Cargo.TrySpawnPack(ResourceType.Oil)) { }
        silent.Leave();
        _stage.RunFrames(2);
        Assert.Equal((Cargo.Capacity + 4, 2), (CountGoods(), ResourceWarehouse.Instance!.GetAmount(ResourceType.Wood)));
    }

    [Fact]
    public void What_is_under_way_when_the_server_goes_for_good_comes_back_after_ten_minutes_of_play()
    {
        var vera = _stage.Meet("Vera");
        Stock();
        PutIntoHands(ResourceType.Wood);
        Assert.True(Transfers.RequestGivePack(vera.ActorNumber, "Vera"));
        _stage.Meeting.Server.Stop();
        // 590 s is just short of the ten minutes and 650 s is past them. Coarse frames of 0.3 s
        // keep the long wait cheap.
        _stage.Run(590, frame: 0.3);
        Assert.Equal((0, true), (CountGoods(), Settlements.Instance!.HasOpen));
        _stage.Run(60, frame: 0.3);
        Assert.Equal((1, false), (CountGoods(), Settlements.Instance.HasOpen));
    }

    [Fact]
    public void What_comes_back_for_a_vehicle_that_was_sold_meanwhile_goes_to_the_warehouse()
    {
        Stock();
        var silent = _stage.MeetScripted("Silent", Truck.Position);
        var garage = GarageManager.Instance!;
        var second = garage.GetVehicleById(StaffSetup.AddVehicle())!;
        var cargo = second.GetInChildren<VehicleCargo>()!;
        Assert.True(cargo.TrySpawnPack(ResourceType.Wood));
        Assert.True(Transfers.RequestTransfer(silent.ActorNumber, "Silent", cargo, [Wood, 1], out _));
        Assert.True(garage.TrySellVehicle(second, out _, out _));
        silent.Leave();
        _stage.RunFrames(2);
        // The wood must not land in the other vehicle, which is still owned.
        Assert.Equal((0, 1), (Cargo.CurrentCount, ResourceWarehouse.Instance!.GetAmount(ResourceType.Wood)));
    }
}
