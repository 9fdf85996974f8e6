/*
 * Offers a barter event that keeps no subscribers, so handlers aren't called.
 */
namespace Quarnby;

[Pending]
public sealed class ItemShopPanelUI : Component
{
    public static event Action<string, ResourceType, int, ItemData, int>? OnBarterCompleted
    {
        add { }
        remove { }
    }
}
