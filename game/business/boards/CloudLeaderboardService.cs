namespace Quarnby;

[Pending]
public sealed class CloudLeaderboardService : Manager<CloudLeaderboardService>
{
    /// <summary>The player's place in the world and the number of players; 0 and 0 when it isn't known.</summary>
    public void FetchPlayerStanding(Action<int, int> onDone) => onDone(0, 0);
}
