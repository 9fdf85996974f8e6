namespace Quarnby;

/// <summary>A parcel of materials that the earlier port sells for orders.</summary>
public sealed class PortOfferData
{
    public string offerId = "";
    public ResourceType resourceType;
    public int amount;
    public int orderCost;
    public float deliveryMinutes = 20;
    public int sortOrder;

    public float DeliverySeconds => Math.Max(deliveryMinutes, 0.1f) * 60;
    public int WholeMinutes => (int)MathF.Ceiling(deliveryMinutes);
}
