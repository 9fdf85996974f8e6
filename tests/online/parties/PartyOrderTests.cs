using Quarnby.Content;
using Quarnby.Staging;
using static Quarnby.PartyOrderManager;
using static Quarnby.Staging.ExchangeTrial;
using static Quarnby.Staging.PartyTrial;
using static Quarnby.Tests.PartyPlay;

namespace Quarnby.Tests;

public sealed class PartyOrderTests
{
    private static int Delivered => Orders.Active!.DeliveredTotal;
    private static int Pool => PoolOf(Foreman.Data!.contracts[0]).money;

    [Fact]
    public void Three_players_form_a_party_and_fill_an_order_by_keys_and_gamepad_and_are_paid_once()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var (vera, third) = (stage.Meet("Vera"), stage.Meet("Third"));
        vera.Do(static hers => ComeToForeman(hers, -10.5f));
        ComeToForeman(stage, 10.5f);
        stage.Run(1);
        stage.Press(Key.C);
        stage.Run(0.3);
        vera.Do(static hers => hers.Press(Key.Y));
        stage.Run(0.3);
        stage.OpenApp("Strip hud_players");
        stage.Click(RoomPlayersPanelUI.Instance!.rows[2].invite!.Button.Node.Rect.ScreenArea.Centre);
        stage.Press(Key.Escape);
        third.Do(static theirs => theirs.OpenApp("Strip party_invite_join", byGamepad: true));
        Assert.Equal((3, Party.LocalActor), (Party.MemberCount, third.Ask(static () => Party.LeaderActor)));

        stage.Press(Key.E);
        stage.Run(0.4);
        stage.Press(Key.Enter);
        vera.Do(static hers => hers.Press(Key.GamepadWest));
        var (own, hers, theirs) = (Money, vera.Ask(static () => Money), third.Ask(static () => Money));
        for (var round = 0; round < 2; round++)
        {
            Stock(Oil, 3);
            vera.Do(static () => Stock(Oil, 4));
            vera.Do(static () => PutIntoHands(ResourceType.Oil));
            stage.Run(0.4);
            stage.Press(Key.Enter);
            vera.Do(static game => game.Press(Key.GamepadSouth));
            stage.Run(0.2);
            Assert.Equal((8 * (round + 1), 0, 0), (Delivered, CountGoods(), vera.Ask(CountGoods)));
            if (round == 0)
                stage.Tap(Loc.Get("party_order_cancel"));
            Assert.Equal(round == 0, stage.Sees(Loc.Get("party_order_cancel_again")));
        }

        var (order, bonus) = (Orders.Active!, CharacterBonusManager.GetMult(CharacterBonusType.ContractMoney));
        var paid = Array.ConvertAll([Party.LocalActor, vera.ActorNumber], actor => ComputeShare(order, actor).money);
        Assert.Equal(Pool, paid.Sum());
        vera.Do(static () => ServerLink.Faults.Cut());
        stage.Run(5);
        Assert.False(Orders.HasActive || third.Ask(static () => Orders.HasActive));
        Assert.True(stage.Sees(Loc.Get("party_order_cooldown")));
        stage.Kill();
        vera.Do(static game => game.Kill());
        Assert.Equal(
            (own + Maths.Round(paid[0] * bonus), hers + Maths.Round(paid[1] * bonus), theirs),
            (Money, vera.Ask(static () => Money), third.Ask(static () => Money))
        );
        Assert.Equal((0, 1, 0), (CountGoods(), OrdersToday, third.Ask(static () => OrdersToday)));
    }

    [Fact]
    public void Stalls_cuts_and_a_kill_keep_the_goods_the_order_and_the_shares()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var vera = stage.Meet("Vera");
        stage.Enlist(vera);
        Assert.True(Orders.TryAccept(Foreman, Foreman.Data!.contracts[0], out _));
        vera.Do(static hers => ComeToForeman(hers, -10.5f));
        ComeToForeman(stage, 10.5f);
        var money = (Own: Money, Hers: vera.Ask(static () => Money));

        HerDelivery(counts: 2, static () => { });
        HerDelivery(counts: 0, static () => ServerLink.Faults.Hold(400, incoming: false));
        HerDelivery(counts: 2, static () => ServerLink.Faults.Hold(400, outgoing: false));
        HerDelivery(counts: 2, static () => { }, isCut: true);

        // The leader's own delivery never reaches the room.
        Stock(Oil, 3);
        ServerLink.Faults.Hold(20, incoming: false);
        Assert.True(Orders.TryDeliver(Foreman, out _));
        ServerLink.Faults.Cut(30);
        AwaitParty();
        Assert.Equal((6, 3, true), (Delivered, CountGoods(), Party.IsLeader));
        Assert.True(Orders.TryDeliver(Foreman, out _));
        stage.Run(0.2);

        stage.Kill();
        stage.AwaitRoomWith(vera);
        var me = Party.LocalActor;
        vera.Do(() => Party.TryInvite(me, out _));
        stage.Run(0.2);
        stage.Press(Key.Y);
        stage.Run(0.2);
        Assert.Equal((9, 0), (Delivered, CountGoods()));
        Assert.True(Party.IsLeader);
        Orders.DebugComplete();
        stage.Run(0.2);
        var bonus = CharacterBonusManager.GetMult(CharacterBonusType.ContractMoney);
        Assert.Equal(Pool * bonus, Money - money.Own + vera.Ask(static () => Money) - money.Hers, 1.5);
        Assert.True(Money > money.Own);

        // The leader goes before he has cleared it.
        Party.Leave();
        stage.Run(5);
        Assert.Equal((false, 0), vera.Ask(static () => (Orders.HasActive, CountGoods())));

        void HerDelivery(int counts, Action mishap, bool isCut = false)
        {
            var before = Delivered;
            vera.Do(static () => Stock(Oil, 1));
            vera.Do(static () => PutIntoHands(ResourceType.Oil));
            vera.Do(mishap);
            Assert.True(vera.Ask(static () => Orders.TryDeliver(Foreman, out _)));
            if (isCut)
            {
                vera.Do(static () => ServerLink.Faults.Hold(10, outgoing: false));
                stage.RunFrames(5);
                vera.Do(static () => ServerLink.Faults.Cut(400));
            }
            stage.Run(8.5);
            AwaitParty();
            Assert.Equal((before + counts, 2 - counts), (Delivered, vera.Ask(CountGoods)));
        }

        void AwaitParty()
        {
            stage.Run(0.2);
            stage.AwaitRoomWith(vera);
            Assert.True(Party.IsInParty && vera.Ask(static () => Orders.HasActive));
        }
    }

    [Fact]
    public void Of_deliveries_at_the_same_moment_only_what_is_needed_is_taken_and_a_cancelled_order_takes_nothing_and_stays_away()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var (vera, third) = (stage.Meet("Vera"), stage.Meet("Third"));
        foreach (var member in (OtherPlayer[])[vera, third])
        {
            stage.Enlist(member);
            member.Do(static theirs => ComeToForeman(theirs, -10.5f));
        }
        ComeToForeman(stage, 10.5f);
        // The leader has her request after two frames, and the server's word on it after three.
        (int Frames, Action Meanwhile, int Delivered, int Left)[] cases =
        [
            (0, () => third.Do(static () => Orders.TryDeliver(Foreman, out _)), 16, 8),
            (2, static () => Orders.TryDeliver(Foreman, out _), 16, 8),
            (2, static () => Orders.Cancel(), 0, 12),
        ];
        foreach (var (frames, meanwhile, delivered, left) in cases)
        {
            TakeOrder();
            Orders.DebugAddUnits(Party.LocalActor, "", 12);
            stage.Run(0.2);
            Stock(Oil, 4);
            vera.Do(static () => Stock(Oil, 4));
            third.Do(static () => Stock(Oil, 4));
            vera.Do(static () => Orders.TryDeliver(Foreman, out _));
            stage.RunFrames(frames);
            meanwhile();
            stage.Run(0.3);
            Assert.Equal(
                (delivered, left),
                (Orders.Active?.DeliveredTotal ?? 0, CountGoods() + vera.Ask(CountGoods) + third.Ask(CountGoods))
            );
            Assert.Equal((4, 4), (CountGoods(), third.Ask(CountGoods)));
            stage.Run(5);
        }

        // The room still tells of what was just written when the order is cancelled.
        TakeOrder();
        Assert.True(Orders.Cancel());
        stage.Run(0.3);
        Assert.False(Orders.HasActive || vera.Ask(static () => Orders.HasActive));

        static void TakeOrder()
        {
            Orders.DebugResetLimits();
            Assert.True(Orders.TryAccept(Foreman, Foreman.Data!.contracts[0], out _));
        }
    }

    /// <summary>For longer than a party without others lasts.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void When_all_are_cut_off_party_and_order_are_there_again_and_the_founder_leads(bool restarts)
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var (vera, third) = (stage.Meet("Vera"), stage.Meet("Third"));
        if (restarts)
            MoveToFriendsRoom();
        var room = Rooms.CurrentRoom!.Name;
        stage.Enlist(vera);
        stage.Enlist(third);
        Assert.True(Orders.TryAccept(Foreman, Foreman.Data!.contracts[0], out _));
        vera.Do(static hers => ComeToForeman(hers, -10.5f));
        vera.Do(static () => Stock(Oil, 4));
        Assert.True(vera.Ask(static () => Orders.TryDeliver(Foreman, out _)));
        stage.Run(0.3);
        Orders.DebugAddUnits(Party.LocalActor, "", 2);
        stage.Run(0.3);

        if (restarts)
            stage.Meeting.Server.Stop();
        // She is back long before the founder.
        ServerLink.Faults.Cut(1500);
        third.Do(static () => ServerLink.Faults.Cut(900));
        vera.Do(static () => ServerLink.Faults.Cut(400));
        stage.Run(5);
        stage.Meeting.Server.Start();
        stage.Run(11);
        Assert.Equal((6, true), vera.Ask(static () => (Delivered, Party.IsLeader)));
        stage.RunUntil(static () => Party.IsInParty && Orders.HasActive, within: 60);
        stage.RunUntil(() => third.Ask(static () => Party.MemberCount) == 3, within: 60);
        stage.Run(0.2);
        Assert.Equal((6, true, 3, room), (Delivered, Orders.IsAuthority, Party.MemberCount, Rooms.CurrentRoom!.Name));
        Assert.True(Orders.Cancel());
        stage.Run(0.2);
        Assert.False(vera.Ask(static () => Orders.HasActive) || third.Ask(static () => Orders.HasActive));

        void MoveToFriendsRoom()
        {
            PrivateRoomSession.StartHosting("Host");
            MultiplayerConnector.Instance!.SwitchRoom();
            stage.Run(0.5);
            var name = PrivateRoomSession.RoomName;
            foreach (var guest in (OtherPlayer[])[vera, third])
                guest.Do(() =>
                {
                    PrivateRoomSession.JoinAsGuest(name, "Host");
                    MultiplayerConnector.Instance!.SwitchRoom();
                });
            stage.Run(0.5);
        }
    }

    [Fact]
    public void When_the_party_is_not_to_be_found_again_everybody_gets_back_what_they_brought()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var vera = stage.Meet("Vera");
        stage.Enlist(vera);
        Assert.True(Orders.TryAccept(Foreman, Foreman.Data!.contracts[0], out _));
        vera.Do(static hers => ComeToForeman(hers, -10.5f));
        ComeToForeman(stage, 10.5f);
        Deliver();

        // Longer than anybody waits.
        stage.Meeting.Server.Stop();
        stage.Run(181);
        stage.Meeting.Server.Start();
        stage.RunUntil(() => vera.Ask(CountGoods) > 0, within: 90);
        stage.AwaitRoomWith(vera);
        stage.Run(6);
        Assert.Equal((3, 4, false), (CountGoods(), vera.Ask(CountGoods), Orders.HasActive));

        stage.Enlist(vera);
        Assert.True(Orders.TryAccept(Foreman, Foreman.Data!.contracts[0], out _));
        stage.Run(0.2);
        Deliver();
        // Whoever leaves by choice leaves the goods to the others.
        vera.Do(static () => PrivateRoomSession.SetCasino("", 0));
        vera.Do(static () => MultiplayerConnector.Instance!.SwitchRoom());
        stage.Run(8);
        Assert.Equal((0, 7), (vera.Ask(CountGoods), Delivered));
        vera.Dispose();
        stage.Run(8);
        Assert.True(stage.Sees("7/16") && stage.Sees(Loc.Get("party_hud_invite_slot")));
        stage.Run(174);
        Assert.Equal((3, false), (CountGoods(), Orders.HasActive));
        Assert.False(PartyHudColumnUI.Instance!.visualRoot.Node.IsActive);

        void Deliver()
        {
            Stock(Oil, 3);
            vera.Do(static () => Stock(Oil, 4));
            Assert.True(Orders.TryDeliver(Foreman, out _) && vera.Ask(static () => Orders.TryDeliver(Foreman, out _)));
            stage.Run(0.3);
            Assert.Equal((0, 0, 7), (CountGoods(), vera.Ask(CountGoods), Delivered));
        }
    }

    [Fact]
    public void Whatever_happens_during_a_delivery_the_sum_of_goods_holds()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var vera = stage.Meet("Vera");
        ComeToForeman(stage, 10.5f);
        vera.Do(static hers => ComeToForeman(hers, -10.5f));
        var trial = new PartyTrial(stage, vera, seed: 5);
        var outcomes = Enum.GetValues<Mishap>().Select(trial.Play).ToList();
        Assert.All(outcomes, static outcome => Assert.True(outcome.Gain == 0, $"{outcome}"));
        Assert.Contains(outcomes, static outcome => outcome.Delivered > 0);
    }

    [Fact]
    public void A_member_who_is_away_when_the_order_is_completed_finds_the_share_on_return()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var vera = stage.Meet("Vera");
        stage.Enlist(vera);
        Assert.True(Orders.TryAccept(Foreman, Foreman.Data!.contracts[0], out _));
        stage.Run(0.2);
        vera.Do(static () => PutIntoHands(ResourceType.Oil));
        Assert.True(vera.Ask(static () => Orders.TryDeliver(Foreman, out _)));
        stage.Run(0.2);
        var (actor, money) = (vera.ActorNumber, vera.Ask(static () => Money));

        vera.Do(static () => ServerLink.Faults.Cut(300));
        stage.RunFrames(2);
        Orders.DebugComplete();
        var share = ComputeShare(Orders.Active, actor).money;
        stage.Run(5);
        Assert.False(Orders.HasActive);
        vera.Do(static game => game.Restart());
        stage.AwaitRoomWith(vera);
        var bonus = vera.Ask(static () => CharacterBonusManager.GetMult(CharacterBonusType.ContractMoney));
        Assert.Equal(money + Maths.Round(share * bonus), vera.Ask(static () => Money));
    }

    [Fact]
    public void A_member_who_brings_the_last_goods_and_quits_finds_the_share_on_return()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var vera = stage.Meet("Vera");
        stage.Enlist(vera);
        Assert.True(Orders.TryAccept(Foreman, Foreman.Data!.contracts[0], out _));
        Orders.DebugAddUnits(Party.LocalActor, "", 15);
        stage.Run(0.2);
        var money = vera.Ask(static () => Money);
        vera.Do(static () => PutIntoHands(ResourceType.Oil));
        Assert.True(vera.Ask(static () => Orders.TryDeliver(Foreman, out _)));
        stage.RunFrames(1);
        // Before the leader has the server's word that it is his to count.
        vera.Do(static game => game.Restart());
        stage.AwaitRoomWith(vera);
        Assert.True(vera.Ask(static () => Money) > money);
    }

    [Fact]
    public void Who_leaves_the_party_and_joins_it_again_has_left_the_goods_to_the_order()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var vera = stage.Meet("Vera");
        stage.Enlist(vera);
        Assert.True(Orders.TryAccept(Foreman, Foreman.Data!.contracts[0], out _));
        vera.Do(static hers => ComeToForeman(hers, -10.5f));
        vera.Do(static () => Stock(Oil, 4));
        Assert.True(vera.Ask(static () => Orders.TryDeliver(Foreman, out _)));
        stage.Run(0.3);
        vera.Do(static () => Party.Leave());
        stage.Run(0.3);
        stage.Enlist(vera);
        stage.Run(1);
        Assert.Equal((4, 0, true), (Delivered, vera.Ask(CountGoods), vera.Ask(static () => Orders.HasActive)));

        // The last one has nobody to leave them to.
        Party.Leave();
        stage.Run(0.3);
        Assert.Equal(0, vera.Ask(CountGoods));
        vera.Do(static () => Stock(Oil, 2));
        Assert.True(vera.Ask(static () => Orders.TryDeliver(Foreman, out _)));
        stage.Run(0.3);
        vera.Do(static () => Party.Leave());
        stage.Run(0.3);
        Assert.Equal((2, false), vera.Ask(static () => (CountGoods(), Orders.HasActive)));
    }

    [Theory]
    [InlineData(0, 3, 0)]
    [InlineData(1, 0, 3)]
    public void A_leader_who_is_killed_after_his_own_delivery_has_the_goods_or_the_order_has_them(int frames, int kept, int delivered)
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var vera = stage.Meet("Vera");
        stage.Enlist(vera);
        Assert.True(Orders.TryAccept(Foreman, Foreman.Data!.contracts[0], out _));
        ComeToForeman(stage, 10.5f);
        Stock(Oil, 3);
        Assert.True(Orders.TryDeliver(Foreman, out _));
        stage.RunFrames(frames);
        stage.Kill();
        stage.AwaitRoomWith(vera);
        stage.Run(0.5);
        Assert.Equal((kept, delivered), (CountGoods(), vera.Ask(static () => Delivered)));
    }

    [Fact]
    public void Who_is_killed_while_being_paid_for_an_order_is_paid_once()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var vera = stage.Meet("Vera");
        var money = vera.Ask(static () => Money);
        // The save, and what notes outside it that the order is done with.
        for (var files = 0; files <= 2; files++)
        {
            stage.Enlist(vera);
            Orders.DebugResetLimits();
            Assert.True(Orders.TryAccept(Foreman, Foreman.Data!.contracts[0], out _));
            stage.Run(0.2);
            vera.Do(static () => PutIntoHands(ResourceType.Oil));
            Assert.True(vera.Ask(static () => Orders.TryDeliver(Foreman, out _)));
            stage.Run(0.2);
            Orders.DebugComplete();
            var bonus = vera.Ask(static () => CharacterBonusManager.GetMult(CharacterBonusType.ContractMoney));
            money += Maths.Round(ComputeShare(Orders.Active, vera.ActorNumber).money * bonus);

            vera.Do(game => game.FailPowerAfter(files));
            stage.RunFrames(1);
            vera.Do(static game => game.Kill());
            stage.AwaitRoomWith(vera);
            Assert.Equal((files, money), (files, vera.Ask(static () => Money)));
            Orders.Cancel();
        }
        vera.Do(static game => game.Restart());
        stage.AwaitRoomWith(vera);
        Assert.Equal((money, 3), (vera.Ask(static () => Money), vera.Ask(static () => OrdersToday)));
    }

    [Fact]
    public void A_forger_gets_nothing_and_makes_nobody_pay_themselves()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var (leader, eve) = (stage.MeetPartner("Leader"), stage.MeetPartner("Eve"));
        ComeToForeman(stage, 10.5f);
        stage.JoinPartyOf(leader);
        var (me, money) = (Party.LocalActor, Money);
        object[][] nonsense =
        [
            Order(1, [16], [me, 900, 99, -884], true),
            Order(2, [16], [me, 3], true),
            Order(3, [3], [me, 3], true),
            Order(4, [-1], [], false),
            Order(5, [16], [me, 8, me, 8], true),
        ];
        foreach (var value in nonsense)
        {
            Write(leader, value);
            Assert.False(Orders.HasActive);
        }
        var saves = 0;
        SaveManager.Instance!.OnAfterSave.Join(() => saves++);
        Write(leader, Order(6, [16], [me, 16], true));
        Assert.Equal((money, "‹b›", 1), (Money, Orders.Active!.contribNicks[0], saves));

        Write(leader, Order(7, [0], [], false));
        Assert.False(eve.SetRoom(new() { [RoomPropPrefix + Party.PartyId] = null }));
        Stock(Oil, 3);
        Assert.True(Orders.TryDeliver(Foreman, out _));
        Assert.False(Orders.TryDeliver(Foreman, out _));
        stage.Send(eve, EvtDeliverAck, new[] { Oil, 3 });
        stage.Send(leader, EvtDeliverAck, new[] { Oil, int.MinValue });
        Assert.Equal(3, CountGoods());
        Orders.TryDeliver(Foreman, out _);
        stage.Send(leader, EvtDeliverAck, new[] { Oil, 1 });
        Orders.TryDeliver(Foreman, out _);
        eve.Set(MultiplayerProps.Party, Party.PartyId);
        leader.Leave();
        stage.RunFrames(2);
        // What the leader said he took and never wrote down comes back too.
        Assert.Equal((3, true), (CountGoods(), Orders.IsAuthority));

        var stranger = stage.MeetPartner("Stranger");
        Assert.False(stranger.SetRoom(new() { [RoomPropPrefix + Party.PartyId] = Order(7, [16], [me, 16], true) }));
        (ScriptedPlayer, object)[] refused =
        [
            (stranger, new[] { Oil, 16 }),
            (eve, new[] { Oil, -5, 999, 1 }),
            (eve, new[] { Oil, 1, Rooms.ServerTimestamp - 1 }),
            (eve, "oil"),
        ];
        foreach (var (from, content) in refused)
        {
            stage.Send(from, EvtDeliver, content);
            Assert.Empty((int[])Assert.Single(from.TakeEvents()).Content!);
        }
        Assert.Equal((0, money), (Delivered, Money));

        object[] Order(long at, int[] delivered, int[] pairs, bool completed) =>
            [
                $"{Party.PartyId}:party_boiler_house:{at}",
                Foreman.NpcId,
                "party_boiler_house",
                delivered,
                pairs,
                new object[] { "<b>" },
                completed,
                at,
            ];

        void Write(ScriptedPlayer writer, object[] value)
        {
            writer.SetRoom(new() { [RoomPropPrefix + Party.PartyId] = value });
            stage.RunFrames(2);
        }
    }

    [Fact]
    public void Pools_are_paid_out_whole_and_the_catalog_suits_the_protocol()
    {
        using var stage = Stage.NewGame();
        var contract = new ContractData
        {
            rewardMoney = 1000,
            rewardExp = 200,
            rewardOrders = 5,
        };
        Assert.Equal([new(676, 136, 4, 0.6f), new(403, 80, 1, 0.3f), new(221, 44, 0, 0.1f)], SharesOf((3, 6), (5, 3), (8, 1)));
        Assert.Equal([1, 4], SharesOf((4, 5), (2, 5)).Select(static share => share.orders));

        var all = PartyOrderNPC.All.SelectMany(static npc => npc.Data!.contracts).ToList();
        Assert.NotEmpty(all);
        Assert.Distinct(all.Concat(ContractCatalog.Make().SelectMany(static npc => npc.contracts)).Select(static one => one.contractId));
        foreach (var order in all)
        {
            Assert.True(Loc.Has($"contract_{order.contractId}_title") && Loc.Has($"npc_{order.npcId}_intro"));
            Assert.Distinct(order.requirements.Select(static good => good.resourceType));
            Assert.All(order.requirements, static good => Assert.Equal(1, CargoPackCatalog.Instance.UnitsPerPack(good.resourceType)));
        }

        Share[] SharesOf(params (int Actor, int Units)[] contributions)
        {
            var state = PartyOrderManager.OrderState.Begin("P3-ABCD", "npc", contract, 0);
            Array.ForEach(contributions, one => state.AddContribution(one.Actor, "", one.Units));
            return Array.ConvertAll(contributions, one => ComputeShare(state, one.Actor));
        }
    }
}
