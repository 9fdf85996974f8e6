namespace Quarnby;

[Pending]
public static class ContractDeliveryTask
{
    public enum Stage
    {
        None = 0,
        Tracked = 1,
        DeliverToNpc = 2,
    }

    public record struct State
    {
        public Stage stage;
    }

    public static State GetState() => default;

    public static Node? GetTarget(in State state) => null;
}
