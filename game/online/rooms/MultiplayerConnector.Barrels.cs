namespace Quarnby;

// A barrel goes from the hands into another player's car.
public sealed partial class MultiplayerConnector
{
    /// <summary>With the deadline.</summary>
    public const byte EvtGiveBarrel = 61;

    /// <summary>With whether it was placed.</summary>
    public const byte EvtGiveBarrelAck = 62;

    private const float GiveBarrelTimeoutSeconds = 4;

    private HandOver _give = null!;

    public bool HasPendingGive => _give.IsPending;

    /// <summary>False when nothing was begun.</summary>
    public bool RequestGiveBarrel(int targetActor, string? targetNick)
    {
        if (!_give.CanBegin(targetActor) || LocalPlayerRig.Carry?.TakeCarriedBarrel() is not { } barrel)
            return false;
        var deadline = _give.Begin(barrel, targetActor, targetNick, GiveBarrelTimeoutSeconds);
        Rooms.RaiseEvent(EvtGiveBarrel, deadline, targetActor);
        Note($"Передача бочки игроку '{targetNick}' (actor {targetActor})...");
        return true;
    }

    private void HandleEvent(RoomEvent raised)
    {
        if (raised.Code == EvtGiveBarrel)
            HandleGiveBarrel(raised.Sender, deadline: raised.Content as int?);
    }

    private static void HandleGiveBarrel(int giver, int? deadline) =>
        IncomingGoods.TakeOne(
            giver,
            EvtGiveBarrel,
            ResourceType.Oil,
            deadline,
            isPlaced =>
            {
                Rooms.RaiseEvent(EvtGiveBarrelAck, isPlaced, giver);
                if (isPlaced)
                    Announce(Loc.GetOr("mp_barrel_received", "{0} положил бочку нефти в ваш кузов", NickOf(giver)));
            }
        );

    private void EndGive(object? answer) =>
        _give.Settle(
            answer,
            Loc.GetOr("mp_barrel_sent", "Бочка передана {0}", _give.Nick),
            Loc.GetOr("mp_barrel_send_fail", "Не удалось передать бочку")
        );
}
