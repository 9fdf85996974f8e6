using static Quarnby.CasinoManager;
using static Quarnby.RouletteRules;

namespace Quarnby;

// What is shared: the round and the last numbers as properties of the room, and each player's bets as one of their own
// (table, round, ready, then pairs of spot and amount).
public sealed partial class RouletteTable
{
    public const float PublishInterval = 0.25f;
    private const int BetsHeader = 3;

    private static readonly long NeverWritten = Pack(Phase.Idle, 0, NoResult, 0);

    private readonly List<RemoteBets> _remote = new(8);
    private readonly Stack<RemoteBets> _remotePool = new(8);
    private bool _publishDirty;
    private double _nextPublishRealtime;

    public sealed class RemoteBets
    {
        public int actor;
        public string nick = "?";
        public int roundId;
        public bool ready;
        public int total;
        public int count; // of the entries that hold bets
        public readonly int[] spotIds = new int[SpotCount],
            amounts = new int[SpotCount];
    }

    public Signal OnRemoteBetsChanged { get; } = new();

    /// <summary>The ball has landed: with another player's name, and what they won or lost.</summary>
    public Signal<string, int> OnRemoteRoundResolved { get; } = new();

    public bool IsOnline { get; private set; }
    public IReadOnlyList<RemoteBets> Remote => _remote;

    private string StateKey => field ??= $"rt{tableIndex}";
    private string HistoryKey => field ??= $"rh{tableIndex}";

    public void MarkPublishDirty() => _publishDirty = true;

    private void ListenToRoom()
    {
        WhileActive.Listen(Rooms.JoinedRoom, EnterMode);
        WhileActive.Listen(Rooms.LeftRoom, EnterMode);
        WhileActive.Listen(Rooms.Disconnected, Lost);
        WhileActive.Listen(Rooms.RoomPropertiesChanged, TakeReport);
        WhileActive.Listen(Rooms.PlayerPropertiesChanged, Changed);
        WhileActive.Listen(Rooms.PlayerLeft, Left);

        // Each vain try to connect is told too, and must not end a round that is played alone.
        void Lost(DisconnectCause _)
        {
            if (IsOnline)
                EnterMode();
        }

        void Changed(RoomPlayer player, PropertyTable changes)
        {
            if (!player.IsLocal && changes.ContainsKey(MultiplayerProps.RouletteBets))
                RebuildRemote();
        }

        void Left(RoomPlayer _) => RebuildRemote();
    }

    private void EnterMode()
    {
        RefundUnresolved();
        EndPlayedBets();
        IsOnline = Rooms.InRoom && PrivateRoomSession.IsCasino && Rooms.CurrentRoom!.Name == PrivateRoomSession.RoomName;
        _state = null;
        _history.Clear();
        var shared = IsOnline ? Rooms.CurrentRoom!.Properties : null;
        ReadHistory(shared?[HistoryKey]);
        var found = shared?[StateKey];
        // Only in place of what was found: somebody may just have begun a round.
        if (IsOnline && found is not long)
            Rooms.SetRoomProperties(new() { [StateKey] = NeverWritten }, expected: new() { [StateKey] = found });
        ApplyState(found as long? ?? NeverWritten);
        RebuildRemote();
    }

    private void Propose(long next, byte[]? history)
    {
        var changes = new PropertyTable { [StateKey] = next };
        if (history is not null)
            changes[HistoryKey] = history;
        Rooms.SetRoomProperties(changes, expected: new() { [StateKey] = _state });
    }

    private void TakeReport(PropertyTable changes)
    {
        if (!IsOnline)
            return;
        ReadHistory(changes[HistoryKey]);
        if (changes[StateKey] is long state)
            ApplyState(state);
        else if (changes.ContainsKey(HistoryKey))
            OnStateChanged.Raise();
    }

    private void PublishBetsNow(bool clear)
    {
        (_publishDirty, _nextPublishRealtime) = (false, Time.RealNow + PublishInterval);
        if (!Rooms.InRoom || (!clear && !IsOnline))
            return;
        var published = Rooms.LocalPlayer!.Properties[MultiplayerProps.RouletteBets];
        var isOfOtherTable = published is int[] and [var table, ..] && table != tableIndex;
        // A player who has gone on to another table during the spin is betting there now.
        if (isOfOtherTable && !HasOpenBets)
            return;
        if (!clear && LocalTotal > 0)
            Rooms.SetLocalProperty(MultiplayerProps.RouletteBets, PackBets());
        else if (published is not null)
            Rooms.SetLocalProperty(MultiplayerProps.RouletteBets, null);
    }

    private int[] PackBets()
    {
        List<int> packed = [tableIndex, CurrentPhase == Phase.Idle ? NextRound : RoundId, IsReady ? 1 : 0];
        for (var id = 0; id < SpotCount; id++)
            if (_bets[id] > 0)
                packed.AddRange(id, _bets[id]);
        return [.. packed];
    }

    private void RebuildRemote()
    {
        _remote.ForEach(_remotePool.Push);
        _remote.Clear();
        foreach (var player in IsOnline ? Rooms.Others : [])
            if (player.Properties[MultiplayerProps.RouletteBets] is int[] { Length: >= BetsHeader } bets && bets[0] == tableIndex)
                _remote.Add(ReadBets(player, bets));
        chips.Live?.Rebuild(this);
        OnRemoteBetsChanged.Raise();
    }

    private RemoteBets ReadBets(RoomPlayer player, int[] bets)
    {
        var record = _remotePool.TryPop(out var spare) ? spare : new();
        (record.actor, record.nick) = (player.ActorNumber, MultiplayerConnector.SanitizeNick(player.Nickname, "?"));
        (record.roundId, record.ready) = (bets[1], (bets[2] & 1) != 0);
        (record.total, record.count) = (0, 0);
        for (var i = BetsHeader; i + 1 < bets.Length && record.count < SpotCount; i += 2)
        {
            var amount = Math.Min(bets[i + 1], Config.casinoMaxRoundChips);
            if (!IsSpot(bets[i]) || amount <= 0)
                continue;
            (record.spotIds[record.count], record.amounts[record.count]) = (bets[i], amount);
            record.total = Capped((long)record.total + amount);
            record.count++;
        }
        return record;
    }

    private bool IsBettor(RemoteBets other) => other.total > 0 && other.roundId >= RoundId;

    private bool HasBettors() => HasOpenBets || _remote.Exists(IsBettor);

    private bool AreAllReady() => HasBettors() && (IsReady || !HasOpenBets) && _remote.TrueForAll(other => other.ready || !IsBettor(other));

    private void AnnounceRemoteResults(int result)
    {
        foreach (var other in _remote.FindAll(other => other.total > 0 && other.roundId == RoundId))
        {
            var net = -(long)other.total;
            for (var i = 0; i < other.count; i++)
                net += Payout(Spots[other.spotIds[i]], other.amounts[i], result, Config.rouletteLaPartage);
            OnRemoteRoundResolved.Raise(other.nick, Capped(net));
        }
    }
}
