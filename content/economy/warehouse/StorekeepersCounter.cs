namespace Quarnby.Content;

/// <summary>The window of a storekeeper's hut, at which the player is served.</summary>
internal static class StorekeepersCounter
{
    public static Node AddTo(Node site, Vector3 hut)
    {
        var counter = new Node("Counter", site) { LocalPosition = hut + WarehouseModels.CounterAt };
        counter.AddBoxTrigger(new(2.4f, 2, 0.8f), new(0, 1, 0));
        return counter;
    }
}
