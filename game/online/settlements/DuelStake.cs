using static Quarnby.FistFightManager;

namespace Quarnby;

/// <summary>Money that lies on a duel.</summary>
public sealed class DuelStake(SettlementSaveData saved) : Settlement(saved)
{
    /// <summary>What this player saw of the end; none for one who was torn away, be it by a lost link or a restart.</summary>
    internal Ending? seen;

    /// <summary>The opponent's user id.</summary>
    internal string Other =>
        Saved.record.Split('/') is not [_, var first, var second, _] ? ""
        : first == Saved.user ? second
        : first;

    internal override float LeadSeconds => 20;

    internal override void Pay(string outcome) => PayOut(EndingBy(outcome), Saved.stake, Saved.nick);

    /// <summary>Nobody who stayed loses by the other's word alone: he would know.</summary>
    private Ending EndingBy(string outcome) =>
        seen is { } ending && outcome == Saved.word ? ending
        : outcome == Saved.user ? Ending.Win
        : outcome.Length == 0 || seen is not null ? Ending.Draw
        : Ending.SelfForfeit;
}
