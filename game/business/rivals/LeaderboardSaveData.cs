namespace Quarnby;

/// <summary>Kept with the preferences, apart from the save: a new game meets the same rivals.</summary>
public sealed class LeaderboardSaveData
{
    public List<CompetitorData> competitors = [];
    public int playerRank;
    public int schemaVersion;
}
