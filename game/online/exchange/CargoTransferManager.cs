namespace Quarnby;

/// <summary>
/// Puts packs into another player's vehicle: the one in the hands unasked, or a load from an own vehicle as an offer. They leave
/// when the request is sent; the receiver places what fits and says so, and the rest comes back.
/// </summary>
public sealed partial class CargoTransferManager : Manager<CargoTransferManager>
{
    /// <summary>How far an own vehicle may stand from the receiver's.</summary>
    public const float TransferRadius = 14;

    /// <summary>With resource, units and deadline.</summary>
    public const byte EvtGivePack = 67;

    /// <summary>With whether it was placed.</summary>
    public const byte EvtGivePackAck = 68;

    /// <summary>With <see cref="PackPairs"/>: those offered, and those placed.</summary>
    public const byte EvtTransfer = 69,
        EvtTransferAck = 70;

    private const float GiveTimeoutSeconds = 4;
    private const float NearProbePeriod = 0.5f,
        NearProbeDrift = 2;

    private HandOver _give = null!;
    private VehicleCargo? _nearCargo;
    private Vector3 _nearProbePos;
    private double _nearProbeTime = -10;

    public bool HasPendingGive => _give.IsPending;

    protected override void Created()
    {
        _give = HandOver.AddTo(Node, EvtGivePack, EvtGivePackAck, EndGive);
        _transfer = HandOver.AddTo(Node, EvtTransfer, EvtTransferAck, EndTransfer);
        Listen(Rooms.EventReceived, HandleEvent);
        Listen(Rooms.PlayerLeft, HandlePlayerLeft);
        Listen(Rooms.LeftRoom, CloseIncoming);
        Listen(Rooms.Disconnected, HandleDisconnected);
    }

    protected override void Frame() => DeclineLapsedOffer();

    public static string DescribePairs(int[]? pairs) =>
        Loc.List(PackPairs.Read(pairs).Select(static pair => Loc.Line($"{ResourceWarehouse.NameOf(pair.Type)}\u00A0×{pair.Count}")));

    public static int CountInPairs(int[]? pairs, int type) => PackPairs.Read(pairs).FirstOrDefault(pair => (int)pair.Type == type).Count;

    public static string NickOf(int actor) => MultiplayerConnector.NickOf(actor);

    public static void Toast(string? message) => MultiplayerConnector.ShowToast(message);

    /// <summary>False, without a word, when nothing was begun.</summary>
    public bool RequestGivePack(int targetActor, string? targetNick)
    {
        if (!_give.CanBegin(targetActor) || LocalPlayerRig.Carry?.TakeCarriedPack() is not { } pack)
            return false;
        var (type, units) = ((int)pack.CargoType, pack.Units);
        var deadline = _give.Begin(pack, targetActor, targetNick, GiveTimeoutSeconds);
        Rooms.RaiseEvent(EvtGivePack, new[] { type, units, deadline }, targetActor);
        return true;
    }

    /// <summary>Of the nearest own vehicle. Prompts ask all the time, so a search serves for a while.</summary>
    public VehicleCargo? FindOwnCargoNear(Vector3 position, float radius, bool requirePacks)
    {
        if (Time.RealNow - _nearProbeTime > NearProbePeriod || Vector3.Distance(position, _nearProbePos) > NearProbeDrift)
        {
            (_nearProbeTime, _nearProbePos) = (Time.RealNow, position);
            _nearCargo = GarageManager.Instance?.FindNearestCargo(position, radius);
        }
        return _nearCargo.Live is { } cargo && (!requirePacks || cargo.CurrentCount > 0) ? cargo : null;
    }

    private void HandleEvent(RoomEvent raised)
    {
        switch (raised.Code)
        {
            case EvtGivePack:
                HandleGivePack(raised.Sender, raised.Content as int[] ?? []);
                break;
            case EvtTransfer:
                HandleTransfer(raised.Sender, raised.Content as int[] ?? []);
                break;
        }
    }

    private static void HandleGivePack(int giver, int[] content)
    {
        if (content.Length == 0)
            Answer(false);
        else
            IncomingGoods.TakeOne(giver, EvtGivePack, (ResourceType)content[0], content.Length > 2 ? content[2] : null, Answer);

        void Answer(bool isPlaced)
        {
            Rooms.RaiseEvent(EvtGivePackAck, isPlaced, giver);
            if (isPlaced)
                MultiplayerConnector.Announce(
                    Loc.GetOr(
                        "mp_pack_received_one",
                        "{0} положил в ваш кузов: {1}",
                        NickOf(giver),
                        ResourceWarehouse.NameOf((ResourceType)content[0])
                    )
                );
        }
    }

    private void EndGive(object? answer) =>
        _give.Settle(
            answer,
            Loc.GetOr("mp_pack_sent", "Груз передан {0}", _give.Nick),
            Rooms.InRoom ? Loc.GetOr("mp_pack_send_fail", "Не удалось передать груз") : ""
        );

    private void HandlePlayerLeft(RoomPlayer player)
    {
        if (Incoming.fromActor == player.ActorNumber)
            CloseIncoming();
    }

    private void HandleDisconnected(DisconnectCause cause) => CloseIncoming();
}
