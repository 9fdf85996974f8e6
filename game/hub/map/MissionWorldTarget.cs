/*
 * Components join a static list when activated and leave it when deactivated, so a search by
 * mission id meets only the places that are active now, such as the one by which the nearest place
 * of a mission is chosen.
 */
namespace Quarnby;

/// <summary>Marks its node as the place of one or more missions.</summary>
public sealed class MissionWorldTarget : Component
{
    private static readonly List<MissionWorldTarget> Enabled = [];

    public List<string> missionIds = [];
    public string primaryMissionId = "";

    public string MissionId => primaryMissionId != "" ? primaryMissionId : missionIds.FirstOrDefault("");

    /// <summary>In the order of their enabling.</summary>
    public static IReadOnlyList<MissionWorldTarget> GetAll() => Enabled;

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => Enabled.Clear();

    protected override void Activated() => Enabled.Add(this);

    protected override void Deactivated() => Enabled.Remove(this);

    /// <summary>
    /// An empty id is turned away first, because an unset primaryMissionId is empty too and would
    /// match it.
    /// </summary>
    public bool HasMissionId(string? id) => !string.IsNullOrEmpty(id) && (primaryMissionId == id || missionIds.Contains(id));

    public void SetMissionId(string id) => primaryMissionId = id;
}
