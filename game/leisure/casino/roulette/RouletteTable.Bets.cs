using static Quarnby.CasinoManager;
using static Quarnby.RouletteRules;

namespace Quarnby;

// The player's own chips: settled when the spin begins, credited when the ball lands.
public sealed partial class RouletteTable
{
    private const float LastCallSeconds = 0.3f;

    private readonly int[] _bets = new int[SpotCount];
    private readonly Stack<BetAction> _undo = new(32);
    private int[]? _lastRoundBets;
    private int _resolvedResult = -1;
    private double? _creditAtRealtime;

    public enum PlaceResult
    {
        Ok = 0,
        BetsClosed = 1,
        SpotLimit = 2,
        Denied = 3,
    }

    public readonly record struct BetAction(int spotId, int amount);

    public Signal OnBetsChanged { get; } = new();

    /// <summary>The ball has landed: with number, stake and payout.</summary>
    public Signal<int, int, int> OnLocalRoundResolved { get; } = new();

    public int LocalTotal { get; private set; }
    public bool LocalBetsResolved { get; private set; }
    public bool IsReady { get; private set; }

    /// <summary>Both from the spin's beginning until the ball lands.</summary>
    public int LastStake { get; private set; }
    public int LastPayout { get; private set; }
    public bool HasLastRoundBets => _lastRoundBets is not null;
    public bool BetsOpen =>
        !LocalBetsResolved && (CurrentPhase == Phase.Idle || (CurrentPhase == Phase.Betting && SecondsLeft > LastCallSeconds));

    private bool HasOpenBets => LocalTotal > 0 && !LocalBetsResolved;
    private static string BetsClosedText => Loc.GetOr("roulette_bets_closed", "Ставки сделаны");

    public int GetLocalBet(int spotId) => IsSpot(spotId) ? _bets[spotId] : 0;

    public PlaceResult TryPlace(int spotId, int amount, out string? deny)
    {
        deny = null;
        return IsSpot(spotId) && amount > 0 ? Place([new(spotId, amount)], out deny) : PlaceResult.Denied;
    }

    /// <summary>All of them, by spot, or none.</summary>
    public bool PlaceBatch(int[] amounts, out string? deny) =>
        Place(
            [.. amounts.Take(SpotCount).Select(static (amount, id) => new BetAction(id, amount)).Where(static bet => bet.amount > 0)],
            out deny
        ) == PlaceResult.Ok;

    public bool Rebet(out string? deny)
    {
        deny = null;
        return _lastRoundBets is { } last && PlaceBatch(last, out deny);
    }

    public bool DoubleBets(out string? deny)
    {
        deny = null;
        return LocalTotal > 0 && PlaceBatch(_bets, out deny);
    }

    public bool Undo()
    {
        if (!BetsOpen || !_undo.TryPop(out var last))
            return false;
        _bets[last.spotId] -= last.amount;
        LocalTotal -= last.amount;
        CasinoManager.Instance?.RefundStake(last.amount);
        BetsChanged();
        return true;
    }

    public bool ClearBets() => BetsOpen && RefundUnresolved();

    /// <summary>The spin begins early once all who bet have said so.</summary>
    public void SetReady(bool ready)
    {
        if (IsReady == (ready && HasOpenBets))
            return;
        IsReady = !IsReady;
        MarkPublishDirty();
        OnBetsChanged.Raise();
    }

    private PlaceResult Place(BetAction[] bets, out string? deny)
    {
        var result = Check(bets, out deny);
        if (result != PlaceResult.Ok)
            return result;
        var sum = Capped(bets.Sum(static bet => (long)bet.amount));
        deny = StakeOrDeny(sum, LocalTotal);
        if (deny is not null)
            return PlaceResult.Denied;
        foreach (var bet in bets)
        {
            _bets[bet.spotId] += bet.amount;
            _undo.Push(bet);
        }
        LocalTotal += sum;
        TryStartBetting();
        BetsChanged();
        return PlaceResult.Ok;
    }

    private PlaceResult Check(BetAction[] bets, out string? deny)
    {
        deny = BetsOpen ? null : BetsClosedText;
        if (!BetsOpen)
            return PlaceResult.BetsClosed;
        if (CasinoManager.Instance is not { } casino)
        {
            deny = ClosedText;
            return PlaceResult.Denied;
        }
        foreach (var (spotId, amount) in bets)
        {
            var limit = Spots[spotId].inside ? casino.MaxInsideBet : casino.MaxOutsideBet;
            if ((long)_bets[spotId] + amount <= limit)
                continue;
            deny = Loc.GetOr("roulette_deny_spot_fmt", "Лимит на это поле: {0}", FormatChips(limit));
            return PlaceResult.SpotLimit;
        }
        return bets.Length > 0 ? PlaceResult.Ok : PlaceResult.Denied;
    }

    private bool RefundUnresolved()
    {
        if (!HasOpenBets)
            return false;
        CasinoManager.Instance?.RefundStake(LocalTotal);
        ClearBoard();
        return true;
    }

    /// <summary>Pays what a spin that was cut short still owes, and takes its chips off the board.</summary>
    private void EndPlayedBets()
    {
        CreditNow(silent: false);
        if (!LocalBetsResolved)
            return;
        _lastRoundBets = [.. _bets];
        ClearBoard();
    }

    private void ClearBoard()
    {
        Array.Clear(_bets);
        _undo.Clear();
        (LocalTotal, LocalBetsResolved) = (0, false);
        BetsChanged();
    }

    private void BetsChanged()
    {
        IsReady = false;
        MarkPublishDirty();
        chips.Live?.Rebuild(this);
        OnBetsChanged.Raise();
    }

    public static string Outcome(int stake, int payout) =>
        payout > stake ? Loc.GetOr("roulette_win_fmt", "Выигрыш {0}", CasinoManager.FormatChips((long)payout - stake))
        : payout > 0 ? Loc.GetOr("roulette_push_fmt", "Возврат {0}", CasinoManager.FormatChips(payout))
        : Loc.GetOr("roulette_lose_fmt", "Мимо · -{0}", CasinoManager.FormatChips(stake));

    private void SettleLocal()
    {
        _creditAtRealtime = _phaseEndRealtime;
        if (LocalBetsResolved)
            return;
        _resolvedResult = _result;
        if (LocalTotal < 1 || _result < 0)
            return;
        (LastStake, LastPayout) = (LocalTotal, TotalPayout(_bets, _result, Config.rouletteLaPartage));
        (LocalBetsResolved, IsReady) = (true, false);
        _undo.Clear();
        CasinoManager.Instance?.SettleRound(GameId, LastStake, LastPayout);
        OnBetsChanged.Raise();
    }

    private void CreditNow(bool silent)
    {
        if (_creditAtRealtime is null)
            return;
        _creditAtRealtime = null;
        if (LastStake > 0)
            CasinoManager.Instance?.CreditPending();
        if (!silent && _resolvedResult >= 0)
            AnnounceRemoteResults(_resolvedResult);
        if (!silent && LastStake > 0)
        {
            OnLocalRoundResolved.Raise(_resolvedResult, LastStake, LastPayout);
            if (!IsSeated)
                CasinoManager.Tell(Outcome(LastStake, LastPayout));
        }
        (LastStake, LastPayout) = (0, 0);
    }
}
