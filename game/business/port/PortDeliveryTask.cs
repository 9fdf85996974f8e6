namespace Quarnby;

[Pending]
public static class PortDeliveryTask
{
    public static int CountCityUnitsHeld(ResourceType type) => 0;
}
