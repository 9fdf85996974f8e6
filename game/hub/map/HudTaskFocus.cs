namespace Quarnby;

/// <summary>
/// Which of the competing tasks the maps lead to, and which the HUD card names. A contract has a card of its own, so that names
/// what else is worth doing.
/// </summary>
public static class HudTaskFocus
{
    public enum PinSource
    {
        None = 0,
        Mission = 1,
        Contract = 2,

        /// <summary>The city's.</summary>
        Order = 3,
    }

    /// <summary>What the player took up last.</summary>
    public static PinSource Pin { get; private set; }

    /// <summary>
    /// The player chose the tracked mission. It stays his choice until it is done, whatever he takes up beside it, and is saved with
    /// the missions.
    /// </summary>
    public static bool IsMissionPinned { get; private set; }

    public static void PinMission() => (Pin, IsMissionPinned) = (PinSource.Mission, true);

    public static void RestoreMissionPin() => IsMissionPinned = true;

    public static void PinContract() => Pin = PinSource.Contract;

    public static void PinOrder() => Pin = PinSource.Order;

    public static void Unpin() => Pin = PinSource.None;

    [AtStart(StartStage.Earliest)]
    public static void Reset() => (Pin, IsMissionPinned) = (PinSource.None, false);

    public static void UnpinMission()
    {
        IsMissionPinned = false;
        if (Pin == PinSource.Mission)
            Unpin();
    }

    public static void UnpinContract()
    {
        if (Pin == PinSource.Contract)
            Unpin();
    }

    /// <summary>For the maps.</summary>
    public static HudTaskKind ResolveActive(out PortDeliveryTask.State port, out ContractDeliveryTask.State contract)
    {
        contract = ContractDeliveryTask.GetState();
        return Resolve(out port, contract.stage);
    }

    /// <summary>For the card.</summary>
    public static HudTaskKind ResolveCard(out PortDeliveryTask.State port) => Resolve(out port, ContractDeliveryTask.Stage.None);

    /// <summary>The player's own choice; then goods that wait or are on their way; then what can wait; at last what brings nothing now.</summary>
    /// <param name="hasGoal">A mission, or the next league.</param>
    /// <param name="isMissionChosen">By the player.</param>
    public static HudTaskKind Choose(
        bool hasGoal,
        bool isMissionChosen,
        in PortDeliveryTask.State port,
        ContractDeliveryTask.Stage contract
    )
    {
        if (Pin == PinSource.Contract && contract == ContractDeliveryTask.Stage.Tracked)
            return HudTaskKind.Contract;
        if (Pin == PinSource.Order && port is { IsCityOrder: true, IsWorthDoing: true })
            return HudTaskKind.Port;
        if (isMissionChosen)
            return HudTaskKind.Mission;
        if (port is { IsActionable: true, IsExport: false, IsWorthDoing: true })
            return HudTaskKind.Port;
        if (contract is ContractDeliveryTask.Stage.Tracked or ContractDeliveryTask.Stage.DeliverToNpc)
            return HudTaskKind.Contract;
        if (port.IsWorthDoing)
            return HudTaskKind.Port;
        return hasGoal ? HudTaskKind.Mission
            : port.stage == PortDeliveryTask.Stage.None ? HudTaskKind.None
            : HudTaskKind.Port;
    }

    private static HudTaskKind Resolve(out PortDeliveryTask.State port, ContractDeliveryTask.Stage contract)
    {
        port = PortDeliveryTask.GetHudState();
        var (missions, next) = (MissionManager.Instance, MissionManager.Instance?.NextMission);
        var hasGoal = next is not null || LeaderboardManager.Instance?.GetNextLeague() is not null;
        var isChosen = IsMissionPinned && next is not null && next == missions!.TrackedMission;
        if (next is not null && MissionManager.IsBroughtOnBy(next, port))
        {
            port.isUnpaid = false;
            isChosen &= !port.IsWorthDoing;
        }
        return Choose(hasGoal, isChosen, port, contract);
    }
}
