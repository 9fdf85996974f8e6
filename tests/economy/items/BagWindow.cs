using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class BagWindow : WindowSample<PlayerInventoryPanelUI>
{
    public override bool ListsFit => true;

    public override void Fill(Stage stage)
    {
        var bag = PlayerInventory.Instance!;
        bag.SetSlotCount(12);
        foreach (var item in ItemRegistry.Instance!.items)
            bag.AddItem(item, item.SafeMaxStack);
    }

    public override void Open(Stage stage)
    {
        Panel.Open();
        Panel.SelectSlot(ItemRegistry.Instance!.IndexOf(ItemCatalog.Get("cigar")));
    }
}
