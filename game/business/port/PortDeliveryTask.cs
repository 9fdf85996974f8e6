namespace Quarnby;

/// <summary>The next step of the player's work at the port.</summary>
[Pending]
public static class PortDeliveryTask
{
    public static State GetState() => default;

    public enum Stage
    {
        None = 0,
        OrderNeeded = 1,
        WaitingDelivery = 2,
        PickupAtPort = 3,
        DeliverToCity = 4,
        ReturnToPort = 5,
        ExportDeliver = 6,
        ExportSend = 7,
    }

    public record struct State
    {
        public Stage stage;
        public PortTradeManager.ImportOrderState orderState;

        public readonly bool IsActionable => stage >= Stage.PickupAtPort;
        public readonly bool IsPassiveImport => stage is Stage.OrderNeeded or Stage.WaitingDelivery;
        public readonly bool IsExport => stage is Stage.ExportDeliver or Stage.ExportSend;

        public readonly bool SameAs(in State other) => this == other;
    }

    public static State GetHudState() => default;

    public static Node? GetTarget(in State state) => null;

    public static int CountCityUnitsHeld(ResourceType type) => 0;
}
