namespace Quarnby;

[Pending]
public sealed class LeaderboardManager : Manager<LeaderboardManager>
{
    public LeagueInfo? CurrentLeagueInfo => null;
}
