namespace Quarnby;

/// <summary>Which of the competing tasks the HUD card shows and the maps lead to. The pin outlives scenes, but is never saved.</summary>
public static class HudTaskFocus
{
    public enum PinSource
    {
        None = 0,
        Mission = 1,
        Contract = 2,
    }

    public static PinSource Pin { get; private set; }

    public static void PinMission() => Pin = PinSource.Mission;

    public static void PinContract() => Pin = PinSource.Contract;

    public static void Unpin() => Pin = PinSource.None;

    [AtStart(StartStage.Earliest)]
    public static void Reset() => Unpin();

    public static void UnpinMission()
    {
        if (Pin == PinSource.Mission)
            Unpin();
    }

    public static void UnpinContract()
    {
        if (Pin == PinSource.Contract)
            Unpin();
    }

    public static HudTaskKind ResolveActive(out PortDeliveryTask.State port, out ContractDeliveryTask.State contract)
    {
        port = PortDeliveryTask.GetHudState();
        contract = ContractDeliveryTask.GetState();
        return Choose(MissionManager.Instance?.NextMission is not null, port, contract.stage);
    }

    /// <summary>The player's own choice; then goods that wait or are on their way; then what can wait.</summary>
    public static HudTaskKind Choose(bool isMissionTracked, in PortDeliveryTask.State port, ContractDeliveryTask.Stage contract)
    {
        if (Pin == PinSource.Mission && isMissionTracked)
            return HudTaskKind.Mission;
        if (Pin == PinSource.Contract && contract == ContractDeliveryTask.Stage.Tracked)
            return HudTaskKind.Contract;
        if (port.IsActionable && !port.IsExport)
            return HudTaskKind.Port;
        if (contract is ContractDeliveryTask.Stage.Tracked or ContractDeliveryTask.Stage.DeliverToNpc)
            return HudTaskKind.Contract;
        if (port.IsExport || port.IsPassiveImport || port.IsMadeForCity)
            return HudTaskKind.Port;
        return isMissionTracked ? HudTaskKind.Mission : HudTaskKind.None;
    }
}
