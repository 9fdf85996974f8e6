namespace Quarnby;

[Pending]
public sealed class VehicleFuelCargo : Component
{
    public int CurrentCount => 0;
    public void LoadFromSave(int count) { }
}
