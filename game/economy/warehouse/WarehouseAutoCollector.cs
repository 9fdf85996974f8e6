namespace Quarnby;

[Pending]
public sealed class WarehouseAutoCollector : Manager<WarehouseAutoCollector>
{
    public int CurrentLevel => 0;
    public bool AutoCollectEnabled => false;

    public void LoadLevel(int level) { }

    public void LoadAutoCollectEnabled(bool enabled) { }
}
