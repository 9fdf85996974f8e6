/*
 * One delivery of barrels for the activity feed, timed in Unix seconds.
 */
namespace Quarnby;

public readonly record struct RegionActivityEvent(string? playerName, long amount, long timestampUnix, bool isCurrentPlayer);
