namespace Quarnby;

// The money. A stake is gone from the save before the other game can win it, and the two games settle whose it is.
public sealed partial class FistFightManager
{
    private bool _paid;
    private DuelStake? _atStake;

    public int Stake { get; private set; }

    /// <summary>Paid for a fight that hasn't begun. A save counts it as the player's, so that quitting now doesn't lose it.</summary>
    public int StakeUnderWay => _paid ? Stake : 0;

    public static bool CanPay(int stake) => stake <= (PlayerWallet.Instance?.Money ?? 0);

    /// <summary>Only the opponent's stake counts as earned.</summary>
    internal static void PayOut(Ending ending, int stake, string nick)
    {
        if (IsWon(ending))
        {
            PlayerWallet.Instance?.AddMoney(stake);
            GameSfx.Play2D("money_gain_small", 1, minInterval: 0.1f);
        }
        if (IsWon(ending) || ending == Ending.Draw)
            PlayerWallet.Instance?.AddMoneyUntracked(stake);
        FistFightHudUI.ShowResult(FistFightTexts.Result(ending, stake, nick), IsWon(ending));
    }

    private static bool IsWon(Ending ending) => ending is Ending.Win or Ending.OpponentForfeit or Ending.OpponentLeft;

    private bool TryPay() => Stake < 1 || (_paid = PlayerWallet.Instance?.TrySpendMoney(Stake) == true);

    private void CommitStake(bool isChallenger, int startTime)
    {
        var (own, other) = (Rooms.LocalPlayer!.ActorNumber, OpponentActor);
        var record = Settlements.RecordOf(isChallenger ? own : other, isChallenger ? other : own, EvtDuel, startTime);
        _atStake = _paid
            ? new(
                new()
                {
                    record = record,
                    stake = Stake,
                    nick = OpponentNick,
                }
            )
            : null;
        _paid = false;
        if (_atStake is not null)
            Settlements.Instance!.Open(_atStake);
    }

    /// <summary>Before the fight.</summary>
    private void Refund()
    {
        if (_paid)
            PlayerWallet.Instance?.AddMoneyUntracked(Stake);
        _paid = false;
    }

    /// <summary>Endings can cross, so the result is shown once it is common to both.</summary>
    private static void SettleStake(DuelStake atStake, Ending ending)
    {
        atStake.seen = ending;
        Settlements.Instance!.Settle(
            atStake,
            IsWon(ending) ? atStake.Saved.user
                : ending == Ending.Draw ? ""
                : atStake.Other
        );
    }
}
