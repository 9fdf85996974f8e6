namespace Quarnby;

public sealed class CasinoSaveData
{
    public int stakeOnTable; // chips of bets that are not settled
    public int pendingPayout; // chips won and not yet in the wallet
    public string chipsGrantDay = ""; // UTC day
    public long chipsGrantedTotal;
    public long totalWagered;
    public long totalPaid;
    public int roundsPlayed;
    public int roundsWon;
    public int biggestWin;
    public int visits;
}
