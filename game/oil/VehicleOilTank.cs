namespace Quarnby;

[Pending]
public sealed class VehicleOilTank : Component
{
    public int CurrentUnits => 0;
    public ResourceType Product => ResourceType.Oil;
    public void LoadFromSave(int units, int productInt) { }
}
