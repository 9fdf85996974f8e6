namespace Quarnby;

[Pending]
public sealed class LeaderboardManager : Manager<LeaderboardManager>
{
    public int PlayerRank => 10000;

    /// <summary>The old one and the new one.</summary>
    public event Action<LeagueType, LeagueType>? OnLeagueChanged
    {
        add { }
        remove { }
    }

    public LeagueType PlayerLeague => LeagueType.GarageStartups;
    public LeagueInfo? CurrentLeagueInfo => null;

    public LeagueInfo? GetLeagueInfo(LeagueType league) => null;

    public void RecalculatePlayerNetWorth() { }
}
