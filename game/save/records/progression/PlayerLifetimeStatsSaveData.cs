/*
 * Keeps lifetime totals by kind, with a weekly baseline beside them, so that a week's share can be
 * told from the whole.
 */
namespace Quarnby;

public sealed class PlayerLifetimeStatsSaveData : KeptRecord
{
    public long oilExtracted;
    public long boulderMined;
    public long logMined;
    public long oreMined;
    public long woodProduced;
    public long metalProduced;
    public long stoneProduced;
    public double fuelRefueledLiters;
    public long oilSold;
    public long goldOreMined;
    public long portTrips;
    public long casinoChipsWon;
    public long weekStartUnix;
    /// <summary>
    /// The position alone tells the kind, so reordering WorldStatKind would assign saved baselines
    /// to the wrong totals.
    /// </summary>
    public long[] weekBaseline = new long[PlayerLifetimeStats.KindCount]; // in the order of WorldStatKind
}
