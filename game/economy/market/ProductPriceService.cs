namespace Quarnby;

/// <summary>What a unit of each good is worth now. Only crude moves so far.</summary>
[Pending]
public sealed class ProductPriceService : Manager<ProductPriceService>
{
    public event Action<ResourceType, int, PriceTrend>? OnProductPriceChanged
    {
        add { }
        remove { }
    }

    public int GetPrice(ResourceType type) =>
        (
            type == ResourceType.Oil
                ? OilPriceManager.Instance?.GetCurrentPricePerUnit()
                : ResourceWarehouse.Instance?.GetResourceData(type)?.basePrice
        ) ?? 0;
}
