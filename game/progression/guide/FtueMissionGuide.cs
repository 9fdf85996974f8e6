namespace Quarnby;

/// <summary>Leads through the missions of the first day.</summary>
[Pending]
public sealed class FtueMissionGuide : Manager<FtueMissionGuide>
{
    public enum Stage
    {
        None,
        AssignDriver,
    }

    public Stage CurrentStage => Stage.None;
}
