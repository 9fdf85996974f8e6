/*
 * A row of the ranking; GetTop numbers rank from 1.
 */
namespace Quarnby;

public readonly record struct RegionLeaderboardEntry(string name, long contribution, bool isPlayer, int rank);
