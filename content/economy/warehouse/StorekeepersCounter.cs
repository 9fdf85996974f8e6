namespace Quarnby.Content;

/// <summary>The window of a storekeeper's hut, at which the player is served.</summary>
internal static class StorekeepersCounter
{
    public static Node AddTo(Node site, Vector3 hut)
    {
        var counter = new Node("Counter", site) { LocalPosition = hut + WarehouseModels.CounterAt };
        counter.Add<BoxCollider>(static box => (box.Centre, box.Size, box.IsTrigger) = (new(0, 1, 0), new(2.4f, 2, 0.8f), true));
        return counter;
    }
}
