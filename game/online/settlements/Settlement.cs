namespace Quarnby;

/// <summary>Goods or a stake that this player has under way with another, until this game knows how it ended.</summary>
public sealed class Settlement
{
    /// <summary>Where the two agree on how it ended. Empty when one of them can't: then this game's own word holds.</summary>
    public string record = "";

    /// <summary>Who this player is there.</summary>
    public string user = "";

    /// <summary>What this game says there, if it is the first: the goods that have arrived, or the duel's winner.</summary>
    public string word = "";
    public int[] goods = []; // as pairs
    public int stake;

    // Not saved: what to do in place of PayPlainly, and what to say once the disk has it.
    internal Action<string>? pay;
    internal Action<string>? tell;
    internal double askAt = double.PositiveInfinity;
    internal double lapsesAt = double.PositiveInfinity;

    /// <summary>The other player's id there.</summary>
    internal string Other =>
        record.Split('/') is not [_, var first, var second, _] ? ""
        : first == user ? second
        : first;

    /// <summary>Gives the player their part. The sender of goods keeps what hasn't arrived, the receiver has nothing unless his word holds.</summary>
    internal void PayPlainly(string outcome)
    {
        if (stake > 0)
            FistFightManager.PayOut(
                outcome == user ? FistFightManager.Ending.Win
                    : outcome.Length == 0 ? FistFightManager.Ending.Draw
                    : FistFightManager.Ending.SelfForfeit,
                stake,
                nick: ""
            );
        else
            ReturnedGoods.ToVehicle(
                LocalPlayerRig.GetLastCarCargo(),
                word.Length == 0 ? PackPairs.Without(goods, PackPairs.Parse(outcome))
                    : outcome == word ? goods
                    : []
            );
    }
}
