namespace Quarnby;

// Goods leave the vehicle and the hands when they are sent. The leader places what is needed and says so; the rest comes back.
public sealed partial class PartyOrderManager
{
    /// <summary>With <see cref="PackPairs"/>: the units brought, and those accepted.</summary>
    public const byte EvtDeliver = 73,
        EvtDeliverAck = 74;

    private const float DeliverTimeoutSeconds = 6;

    private readonly PendingRequest _delivery = new();
    private Load? _pendingLoad;

    public bool HasPendingDelivery => _delivery.IsPending;

    IEnumerable<ResourceType> IHasGoodsUnderWay.GoodsUnderWay => PackPairs.Unfold(_pendingLoad?.Pairs);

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
            : HasPendingDelivery ? Loc.GetOr("party_order_deliver_pending", "Предыдущая сдача ещё в пути")
            : null;
        if (error is not null)
            return false;
        using (SaveManager.Instance?.HoldSaves())
        {
            var load = Collect(order!, FindNearbyCargo(npc!));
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
        }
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
        OilBarrel? barrel = null;
        for (var i = 0; i < order.RequirementCount; i++)
        {
            var (type, needed, units) = (order.GetType(i), order.GetRemaining(i), 0);
            if (needed > 0 && type == ResourceType.Oil && LocalPlayerRig.Carry?.TakeCarriedBarrel() is { } held)
                (barrel, held.Node.IsActive, units) = (held, false, held.Units);
            if (needed > units && cargo is not null)
                units += cargo.RemoveUnits(type, needed - units);
            goods.Add((type, units));
        }
        return new(PackPairs.Write(goods), cargo, barrel, order.instanceId, LocalActor, order.UnitsOf(LocalActor));
    }

    /// <summary>The leader took only what is needed, so all of it is accepted. The reward's message, if there is one, comes last.</summary>
    private void DeliverOwn(Load load)
    {
        load.Barrel?.Node.Destroy();
        if (UsesRoom)
            _unconfirmed.Add(load with { Barrel = null });
        AfterDeliveryApplied(load.Pairs);
        ApplyDelivery(LocalActor, LocalNick, load.Pairs);
    }

    private void SendToLeader(Load load)
    {
        var (leader, nick) = (Party!.LeaderActor, Party.LeaderNick);
        NoteOwnContribution(load.InstanceId, load.Actor);
        _pendingLoad = load;
        var deadline = _delivery.Begin(
            leader,
            nick,
            DeliverTimeoutSeconds,
            late => ReturnedGoods.TakeBack(PackPairs.Within(load.Pairs, late as int[]), load.Cargo, nick)
        );
        Rooms.RaiseEvent(EvtDeliver, (int[])[.. load.Pairs, deadline], leader);
    }

    /// <returns>The pairs that were accepted.</returns>
    private int[] ApplyDelivery(int actor, string nick, int[] pairs, Action<int[]>? beforeReward = null)
    {
        if (Active is not { completed: false } order)
            return [];
        var accepted = PackPairs.Write(PackPairs.Read(pairs).Select(pair => (pair.Type, order.Place(pair.Type, pair.Count))));
        if (accepted.Length > 0)
            order.AddContribution(actor, nick, UnitsIn(accepted));
        if (actor == LocalActor)
            NoteOwnContribution(order.instanceId, actor);
        order.completed = order.IsGoalReached;
        NoteContributors(order);
        if (order.completed && UsesRoom)
            LeaveForAbsent(order);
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
            Rooms.RaiseEvent(EvtDeliverAck, HandleDeliver(raised.Sender, raised.Content as int[]), raised.Sender);
        else if (raised.Code == EvtDeliverAck && _delivery.TakeAnswer(raised))
            HandleDeliverAck(raised.Content as int[]);
    }

    private int[] HandleDeliver(int sender, int[]? pairs)
    {
        if (!IsAuthority || pairs is null || !IncomingGoods.IsInTime(PackPairs.DeadlineOf(pairs)))
            return [];
        return Party!.TryGetMember(sender, out var member) ? ApplyDelivery(sender, member.nick, pairs, Tell) : [];

        void Tell(int[] accepted)
        {
            if (accepted.Length > 0)
                Toast(Loc.GetOr("party_order_member_delivered", "{0} сдал артели {1} шт.", member.nick, UnitsIn(accepted)));
        }
    }

    private void HandleDeliverAck(int[]? answer)
    {
        var accepted = PackPairs.Within(_pendingLoad?.Pairs, answer);
        SettlePending(accepted);
        // The completed order arrives before the answer, and the reward's message must stay.
        if (accepted.Length == 0 || Active is not { completed: true })
            AfterDeliveryApplied(accepted);
    }

    private static void AfterDeliveryApplied(int[] accepted) =>
        Toast(
            accepted.Length > 0
                ? Loc.GetOr("party_order_delivered", "Сдано артели: {0} шт.", UnitsIn(accepted))
                : Loc.GetOr("party_order_deliver_rejected", "Этого заказу уже не нужно — вернули в кузов")
        );

    private void HandlePlayerLeft(RoomPlayer player)
    {
        if (_delivery.EndFor(player.ActorNumber))
            FailDelivery();
    }

    private void FailDelivery()
    {
        SettlePending(accepted: []);
        Toast(Loc.GetOr("party_order_deliver_fail", "Лидер не ответил — груз вернули в кузов"));
    }

    private void SettlePending(int[] accepted)
    {
        if (_pendingLoad is not { } load)
            return;
        _pendingLoad = null;
        RestoreUndelivered(load, accepted);
    }

    private static void RestoreUndelivered(Load load, int[] accepted)
    {
        var barrel = load.Barrel.Live;
        var returnsBarrel = barrel is not null && CargoTransferManager.CountInPairs(accepted, (int)ResourceType.Oil) == 0;
        using (SaveManager.Instance?.HoldSaves())
        {
            foreach (var (type, units) in PackPairs.Read(load.Pairs))
            {
                var missing = units - CargoTransferManager.CountInPairs(accepted, (int)type);
                ReturnedGoods.ToVehicle(load.Cargo, type, returnsBarrel && type == ResourceType.Oil ? missing - 1 : missing);
            }
            if (returnsBarrel)
                ReturnedGoods.ToPlayer(barrel!);
            else
                barrel?.Node.Destroy();
        }
        SaveManager.Instance?.QuickSave();
    }

    /// <summary>What was taken for a delivery, and from where. A pack of these goods holds one unit.</summary>
    /// <param name="Barrel">From the hands; hidden until the answer, and counted in the pairs.</param>
    /// <param name="UnitsBefore">What the order held of this actor without it.</param>
    private sealed record Load(int[] Pairs, VehicleCargo? Cargo, OilBarrel? Barrel, string InstanceId, int Actor, int UnitsBefore);
}
