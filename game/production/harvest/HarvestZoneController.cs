namespace Quarnby;

[Pending]
public sealed class HarvestZoneController : Component
{
    public void NotifyPackRemoved() { }
}
