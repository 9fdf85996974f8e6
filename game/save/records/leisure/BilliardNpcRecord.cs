namespace Quarnby;

/// <summary>How the player has done against one opponent.</summary>
public sealed class BilliardNpcRecord
{
    public string npcId = "";
    public int wins;
    public int losses;
    public bool firstWinClaimed;
    public int hustlerSmallWins; // paid games won since the last raised one
}
