using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class InventoryTests
{
    private static PlayerInventory Bag => PlayerInventory.Instance!;
    private static ItemData Beer => ItemCatalog.Get("beer");
    private static ItemData Toy => ItemCatalog.Get("toy_pumpjack");

    private static int[] Counts() =>
        [.. Enumerable.Range(0, Bag.SlotCount).Select(static i => Bag.TryGetSlot(i, out _, out var n) ? n : -1)];

    [Fact]
    public void Stacks_are_topped_up_first_and_emptied_from_the_end()
    {
        using var stage = Stage.NewGame();
        var full = 0;
        Bag.OnInventoryFull.Join(() => full++);
        Bag.AddItem(Beer, 8);
        Bag.SwapSlots(0, 3);
        Bag.AddItem(Beer, 7);
        Assert.Equal([5, 0, 0, 10, 0, 0], Counts());

        Assert.False(Bag.TryRemoveItem(Beer, 16));
        Assert.True(Bag.TryRemoveItem(Beer, 3));
        Assert.True(Bag.SwapSlots(0, 3));
        Assert.Equal([2, 0, 0, 10, 0, 0], Counts());
        Assert.Equal(4, Bag.SetSlotCount(1));

        Assert.Equal((28, 1), (Bag.AddItem(Beer, 100), full));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_item_in_the_hands_survives_quitting_once(bool isBagFull)
    {
        using var stage = Stage.NewGame();
        Bag.AddItem(Beer, 1);
        Assert.True(Bag.TryHoldFromSlot(0));
        if (isBagFull)
            Bag.AddItem(Toy, 6);

        for (var i = 0; i < 2; i++)
        {
            stage.Restart();
            stage.Run(0.2);
            Assert.Equal(isBagFull ? (0, Beer) : (1, null), (Bag.GetCount(Beer), Bag.HeldItem));
        }
    }

    [Fact]
    public void What_is_dropped_can_be_picked_up_as_far_as_it_fits()
    {
        using var stage = Stage.NewGame();
        Bag.AddItem(Beer, 10);
        Assert.True(Bag.TryDropFromSlot(0, int.MaxValue));
        Bag.AddItem(Toy, 5);
        Bag.AddItem(Beer, 4);
        stage.Run(2);

        stage.Press(Key.E);
        var lying = Assert.Single(Scenes.FindAll<ItemPickup>());
        Assert.Equal((10, 4), (Bag.GetCount(Beer), lying.Count));
        Assert.InRange(lying.Node.Position.Y - LocalPlayerRig.PlayerTransform!.Position.Y, -0.5f, 0.5f);
    }

    [Fact]
    public void A_damaged_record_loads_as_far_as_it_can()
    {
        using var stage = Stage.NewGame();
        InventorySlotSaveData Entry(int index, string id, int count) =>
            new()
            {
                index = index,
                itemId = id,
                count = count,
            };

        Bag.LoadFromSave(
            new()
            {
                slotCount = 2,
                gemSlotsBought = -3,
                slots = [Entry(1, "beer", 25), Entry(1, "cigar", 2), Entry(2, "gone", 1), Entry(50, "cigar", 4)],
            }
        );

        Assert.Equal([5, 10, 1, 0, 0, 0], Counts());
    }

    [Fact]
    public void Levels_bring_slots_and_tell_of_them_once()
    {
        using var stage = Stage.NewGame();
        Assert.Equal("5, 10, 15", Bag.FormatUpcomingLevelSlots());
        LocalizationManager.Instance!.SetLanguage("ru");

        PlayerLevelSystem.Instance!.DebugRaiseTo(5);
        Assert.Equal((7, 10), (Bag.SlotCount, Bag.NextLevelSlotLevel));
        Assert.Equal("Уровень 5: в инвентаре теперь 7 ячеек.", Assert.Single(Notices()).body);

        stage.Restart();
        stage.Run(0.2);
        Assert.Equal(7, Bag.SlotCount);
        Assert.Single(Notices());

        static IEnumerable<NewsItem> Notices() =>
            NewsFeedManager.Instance!.GetSaveData().items.Where(static news => news.title == Loc.Get("inv_slot_buy_title"));
    }

    [Fact]
    public void Every_item_has_its_own_id_model_and_words()
    {
        using var stage = Stage.NewGame();
        var registry = ItemRegistry.Instance!;
        Assert.Distinct(registry.items.Select(static item => item.itemId));
        Assert.Distinct(
            registry.items.Select(static item => ConsumePropUtil.FindVisualChild(item.worldPrefab!.Node)!.Get<ModelRenderer>()!.Model)
        );
        Assert.All(
            registry.items,
            item =>
            {
                Assert.True(Loc.Has(item.nameLocKey) && Loc.Has(item.descriptionLocKey));
                Assert.True(!item.canUse || (Loc.Has(item.useLocKey) && GameSfx.GetClip(item.useSound) is not null));
                Assert.Same(item, registry.FromNetCode(registry.NetCodeOf(item)));
            }
        );
    }
}
