namespace Quarnby;

/// <summary>On the model of a placed piece: leads from what was touched to its slot.</summary>
public sealed class FurnitureInstance : Component
{
    public FurnitureItemData? Item { get; private set; }

    /// <summary>−1 while it isn't placed.</summary>
    public int Slot { get; set; } = -1;
    public PlacedItem Placed { get; set; }

    public void Bind(FurnitureItemData item) => Item = item;
}
