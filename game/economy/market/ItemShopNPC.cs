/*
 * Lists no shop characters: All returns an empty list, never null.
 */
namespace Quarnby;

[Pending]
public sealed class ItemShopNPC : Component
{
    public ItemShopCatalog? catalog;

    public static IReadOnlyList<ItemShopNPC> All => [];
}
