namespace Quarnby;

// Goods leave the vehicle and the hands when they are sent. The leader places what is needed and says so; the rest comes back.
public sealed partial class PartyOrderManager
{
    /// <summary>With <see cref="PackPairs"/>: the units brought, and those accepted.</summary>
    public const byte EvtDeliver = 73,
        EvtDeliverAck = 74;

    private const float DeliverTimeoutSeconds = 6;

    private HandOver _delivery = null!;
    private Load? _underWay;

    public bool HasPendingDelivery => _delivery.IsPending;

    private static string NoAnswer => Loc.GetOr("party_order_deliver_fail", "Лидер не ответил — груз вернули в кузов");

    /// <summary>The server has yet to confirm that this player leads.</summary>
    private bool IsTakingOver => !IsAuthority && Party is { IsLeader: true };

    /// <summary>The units that the order needs of what is in the hands, and in the own vehicle nearest to the customer.</summary>
    public int CountDeliverable(PartyOrderNPC? npc)
    {
        if (OpenOrderAt(npc) is not { } order)
            return 0;
        var (cargo, barrels) = (FindNearbyCargo(npc!), LocalPlayerRig.Carry is { HasBarrel: true } ? 1 : 0);
        return Enumerable.Range(0, order.RequirementCount).Sum(i => Math.Min(order.GetRemaining(i), AtHand(order.GetType(i))));

        int AtHand(ResourceType type) => (cargo?.CountUnits(type) ?? 0) + (type == ResourceType.Oil ? barrels : 0);
    }

    public bool TryDeliver(PartyOrderNPC? npc, out string? error)
    {
        var order = OpenOrderAt(npc);
        error =
            order is null ? Loc.GetOr("contract_err_nothing_turnin", "Нечего сдавать")
            : HasPendingDelivery || IsTakingOver ? Loc.GetOr("party_order_deliver_pending", "Предыдущая сдача ещё в пути")
            : null;
        if (error is not null)
            return false;
        Load load;
        using (SaveManager.Instance?.HoldSaves())
            load = Collect(order!, FindNearbyCargo(npc!));
        if (load.Pairs.Length == 0)
        {
            error = Loc.GetOr("contract_err_no_cargo", "Рядом нет машины с подходящим грузом");
            return false;
        }
        GameSfx.Play2D("pack_unload", 0.9f, minInterval: 0.2f);
        if (IsAuthority)
            DeliverOwn(load);
        else
            SendToLeader(load);
        SaveManager.Instance?.QuickSave();
        return true;
    }

    private static VehicleCargo? FindNearbyCargo(PartyOrderNPC npc) =>
        GarageManager.Instance?.FindNearestCargo(npc.Node.Position, npc.DeliverRadius);

    private static int UnitsIn(int[] pairs) => PackPairs.Read(pairs).Sum(static pair => pair.Count);

    private OrderState? OpenOrderAt(PartyOrderNPC? npc) => Active is { completed: false } order && order.npcId == npc?.NpcId ? order : null;

    private Load Collect(OrderState order, VehicleCargo? cargo)
    {
        var goods = new List<(ResourceType, int)>();
        OilBarrel? fromHands = null;
        for (var i = 0; i < order.RequirementCount; i++)
        {
            var (type, needed, units) = (order.GetType(i), order.GetRemaining(i), 0);
            if (needed > 0 && type == ResourceType.Oil && LocalPlayerRig.Carry?.TakeCarriedBarrel() is { } held)
            {
                units = held.Units;
                fromHands = held;
                held.Node.Destroy();
            }
            if (needed > units && cargo is not null)
                units += cargo.RemoveUnits(type, needed - units);
            goods.Add((type, units));
        }
        return new(PackPairs.Write(goods), fromHands, cargo, order.instanceId, Party!.LeaderActor, OwnUnitsIn(order));
    }

    /// <summary>The leader took only what is needed, so all of it is accepted. The reward's message, if there is one, comes last.</summary>
    private void DeliverOwn(Load load)
    {
        var sent = UsesRoom ? SentGoods.From(load.Cargo, load.Pairs, load.FromHands) : null;
        if (sent is not null)
        {
            sent.Saved.record = Settlements.RecordOf(LocalActor, LocalActor, EvtDeliver, Rooms.ServerTimestamp);
            sent.Saved.order = load.ToSave();
            Settlements.Instance!.Open(sent);
        }
        AfterDeliveryApplied(load.Pairs);
        ApplyDelivery(LocalActor, LocalNick, load.Pairs);
        if (sent is not null)
            SettleOwn(sent, load);
    }

    /// <summary>The record leaves together with the order's state. A game that is killed before finds neither, and takes the goods back.</summary>
    private void SettleOwn(SentGoods sent, Load load)
    {
        var (record, word) = (sent.Saved.record, PackPairs.ToText(sent.Saved.goods));
        Settlements.Claim(
            record,
            word,
            _ =>
            {
                if (Settlements.Instance?.End(sent, word) == true && record.Length > 0)
                    Database.Delete(record);
                CheckGiven(load);
            }
        );
    }

    private void SendToLeader(Load load)
    {
        var (leader, nick) = (Party!.LeaderActor, Party.LeaderNick);
        NoteOwnContribution(load.InstanceId, LocalActor);
        _underWay = load;
        var deadline = _delivery.Begin(load.Pairs, load.FromHands, load.Cargo, leader, nick, DeliverTimeoutSeconds, load.ToSave());
        Rooms.RaiseEvent(EvtDeliver, (int[])[.. load.Pairs, deadline], leader);
    }

    /// <returns>The pairs that were accepted.</returns>
    private int[] ApplyDelivery(int actor, string nick, int[] pairs, Action<int[]>? beforeReward = null)
    {
        if (Active is not { completed: false } order)
            return [];
        var accepted = PackPairs.Write(PackPairs.Read(pairs).Select(pair => (pair.Type, order.Place(pair.Type, pair.Count))));
        if (accepted.Length > 0)
            order.AddContribution(NumberIn(order, actor), nick, UnitsIn(accepted));
        if (actor == LocalActor)
            NoteOwnContribution(order.instanceId, actor);
        order.completed = order.IsGoalReached;
        NoteContributors(order);
        WriteState();
        OnOrderChanged.Raise();
        beforeReward?.Invoke(accepted);
        if (order.completed)
            Complete();
        return accepted;
    }

    private void HandleEvent(RoomEvent raised)
    {
        if (raised.Code == EvtDeliver)
            HandleDeliver(raised.Sender, raised.Content as int[] ?? []);
    }

    private void HandleDeliver(int sender, int[] pairs)
    {
        var deadline = PackPairs.DeadlineOf(pairs);
        var isHeard = IsAuthority && IncomingGoods.IsInTime(deadline) && Party!.IsMember(sender);
        if (!isHeard || Active is not { completed: false } order || order.NeededOf(pairs) is not { Length: > 0 } needed)
        {
            Answer([]);
            return;
        }
        order.Promise(needed);
        // They may have quit by the time it counts.
        NoteContributor(sender);
        Settlements.Claim(
            Settlements.RecordOf(sender, LocalActor, EvtDeliver, deadline),
            PackPairs.ToText(needed),
            isOurs =>
            {
                order.Release(needed);
                // The order may have been cancelled, or passed to another leader, meanwhile.
                Answer(isOurs && order == Active ? ApplyDelivery(sender, MultiplayerConnector.NickOf(sender), needed, Tell) : []);
            }
        );

        void Answer(int[] accepted) => Rooms.RaiseEvent(EvtDeliverAck, accepted, sender);

        void Tell(int[] accepted) =>
            Announce(
                Loc.GetOr("party_order_member_delivered", "{0} сдал артели {1} шт.", MultiplayerConnector.NickOf(sender), UnitsIn(accepted))
            );
    }

    private void EndDelivery(object? answer)
    {
        var (load, isInRoom) = (_underWay!, Rooms.InRoom);
        _delivery.Settle(
            answer,
            accepted =>
            {
                CheckGiven(load);
                if (isInRoom)
                    Tell(accepted);
            }
        );

        void Tell(int[] accepted)
        {
            if (accepted.Length == 0 && answer is null)
                Toast(NoAnswer);
            // The completed order arrives before the answer, and the reward's message must stay.
            else if (accepted.Length == 0 || Active is not { completed: true })
                AfterDeliveryApplied(accepted);
        }
    }

    private static void AfterDeliveryApplied(int[] accepted) =>
        Toast(
            accepted.Length > 0
                ? Loc.GetOr("party_order_delivered", "Сдано артели: {0} шт.", UnitsIn(accepted))
                : Loc.GetOr("party_order_deliver_rejected", "Этого заказу уже не нужно — вернули в кузов")
        );

    /// <summary>What was taken for a delivery, and from where. A pack of these goods holds one unit.</summary>
    /// <param name="Leader">Who takes it for the order.</param>
    /// <param name="UnitsBefore">What the order held of this player without it.</param>
    private sealed record Load(int[] Pairs, OilBarrel? FromHands, VehicleCargo? Cargo, string InstanceId, int Leader, int UnitsBefore)
    {
        public GivenGoodsSaveData ToSave() =>
            new()
            {
                order = InstanceId,
                room = Rooms.CurrentRoom?.Name ?? "",
                heldBefore = UnitsBefore,
                vehicle = SentGoods.IdOf(Cargo),
            };
    }
}
