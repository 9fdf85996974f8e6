namespace Quarnby;

// The money. A stake is gone from the save before the other game can win it, and what comes back is saved at once.
public sealed partial class FistFightManager
{
    private bool _paid;

    /// <summary>The save no longer holds the stake.</summary>
    private bool _isCommitted;
    private (int Opponent, int DuelId, int Stake)? _lastLoss;

    public int Stake { get; private set; }

    /// <summary>Paid for a fight that hasn't begun. A save counts it as the player's, so that quitting now doesn't lose it.</summary>
    public int StakeUnderWay => _paid && !_isCommitted ? Stake : 0;

    public static bool CanPay(int stake) => stake <= (PlayerWallet.Instance?.Money ?? 0);

    private bool TryPay() => Stake < 1 || (_paid = PlayerWallet.Instance?.TrySpendMoney(Stake) == true);

    private bool TryCommitStake()
    {
        _isCommitted = true;
        return !_paid || SaveManager.Instance?.QuickSave() != false;
    }

    private void Refund()
    {
        if (!_paid)
            return;
        _paid = false;
        PlayerWallet.Instance?.AddMoneyUntracked(Stake);
        if (_isCommitted)
            SaveManager.Instance?.QuickSave();
    }

    /// <summary>Only the opponent's stake counts as earned.</summary>
    private void PayWin()
    {
        if (!_paid)
            return;
        using (SaveManager.Instance?.HoldSaves())
            PlayerWallet.Instance?.AddMoney(Stake);
        Refund();
    }

    private void LoseStake()
    {
        _lastLoss = _paid ? (OpponentActor, _duelId, Stake) : null;
        _paid = false;
    }

    /// <summary>Two endings have crossed, so nobody has won: the opponent lost too, or had called a draw before hearing of the win.</summary>
    private void RefundUnclaimedLoss(int sender, int duelId)
    {
        if (_lastLoss is not var (opponent, lostDuel, stake) || (opponent, lostDuel) != (sender, duelId))
            return;
        _lastLoss = null;
        PlayerWallet.Instance?.AddMoneyUntracked(stake);
        SaveManager.Instance?.QuickSave();
        FistFightHudUI.ShowResult(FistFightTexts.Result(Ending.Draw, stake, ""), win: false);
    }
}
