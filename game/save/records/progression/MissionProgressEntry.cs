/*
 * Ties a mission id to its progress and to its status, kept as an int.
 */
namespace Quarnby;

public sealed class MissionProgressEntry
{
    public string? missionId;
    public int progress;
    public int statusInt; // MissionStatus
}
