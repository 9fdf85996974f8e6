namespace Quarnby;

/// <summary>
/// What the player is led to now: the one answer that card, maps, journal, phone, windows and guide read. Both other kinds of work
/// come along, for whoever asks about them.
/// </summary>
/// <param name="Mission">None when all are done.</param>
/// <param name="Haul">The next way for the goods that it takes.</param>
/// <param name="Target">None while there is nowhere to go for it.</param>
public readonly record struct HudTask(
    HudTaskKind Kind,
    MissionRuntime? Mission,
    PortDeliveryTask.State Port,
    ContractDeliveryTask.State Contract,
    HaulStep Haul,
    Node? Target
)
{
    /// <summary>The next mission, or what comes after the last.</summary>
    public bool IsGoal => Kind is HudTaskKind.Mission or HudTaskKind.None;

    /// <summary>What to do for it.</summary>
    public string Text =>
        Kind switch
        {
            HudTaskKind.Port => PortDeliveryTask.BuildObjective(Port),
            HudTaskKind.Contract => ContractDeliveryTask.BuildObjective(Contract),
            _ => MissionManager.Instance?.NextText ?? "",
        };
}
