namespace Quarnby;

// A barrel goes from the hands into another player's car. It waits, hidden, for the answer.
public sealed partial class MultiplayerConnector
{
    /// <summary>With the deadline.</summary>
    public const byte EvtGiveBarrel = 61;

    /// <summary>With whether it was placed.</summary>
    public const byte EvtGiveBarrelAck = 62;

    private const float GiveBarrelTimeoutSeconds = 4;

    private readonly HandGive _give = new(EvtGiveBarrel);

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
        else if (raised.Code == EvtGiveBarrelAck && _give.TakeAnswer(raised))
            EndGive(raised.Content is true, Loc.GetOr("mp_barrel_target_full", "У {0} нет места в кузове", _give.Nick));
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
                    ShowToast(Loc.GetOr("mp_barrel_received", "{0} положил бочку нефти в ваш кузов", NickOf(giver)));
            }
        );

    private void SettleOverdueGive()
    {
        if (_give.TakeTimeOut())
            FailGive();
    }

    private void FailGive() => EndGive(null, Loc.GetOr("mp_barrel_send_fail", "Не удалось передать бочку"));

    private void EndGive(bool? wasPlaced, string refused) =>
        _give.End(wasPlaced, Loc.GetOr("mp_barrel_sent", "Бочка передана {0}", _give.Nick), refused);
}
