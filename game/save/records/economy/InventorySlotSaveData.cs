namespace Quarnby;

public sealed class InventorySlotSaveData
{
    /// <summary>−1 for the item in the hands.</summary>
    public int index;
    public string itemId = "";
    public int count;
}
