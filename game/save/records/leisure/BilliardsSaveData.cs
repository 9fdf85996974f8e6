namespace Quarnby;

/// <summary>The games of pool against computer opponents; edited in place.</summary>
public sealed class BilliardsSaveData
{
    public int gamesPlayed;
    public int gamesWon;
    public int winStreak;
    public int bestWinStreak;
    public long moneyNet;
    public int biggestWin;
    public List<BilliardNpcRecord> npcs = [];
    public int unplayedStake; // paid, and no shot taken yet
}
