namespace Quarnby;

/// <summary>Goods or a stake that this player has under way with another, until this game knows how it ended.</summary>
public abstract class Settlement(SettlementSaveData saved)
{
    // Not saved: what to say once the disk has it.
    internal Action<string>? tell;
    internal double askAt = double.PositiveInfinity;
    internal double lapsesAt = double.PositiveInfinity;

    public SettlementSaveData Saved => saved;

    /// <summary>How long the other may be the first to say how it ended, after this player was torn away.</summary>
    internal virtual float LeadSeconds => 0;

    public static Settlement Of(SettlementSaveData saved) =>
        saved.stake > 0 ? new DuelStake(saved)
        : saved.word.Length > 0 ? new ReceivedGoods(saved)
        : new SentGoods(saved);

    /// <summary>Gives the player their part.</summary>
    /// <param name="outcome">The word that holds.</param>
    internal abstract void Pay(string outcome);
}
