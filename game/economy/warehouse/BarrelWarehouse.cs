namespace Quarnby;

[Pending]
public sealed class BarrelWarehouse : Manager<BarrelWarehouse>
{
    public int StoredOilAmount => 0;

    public int BarrelCount => 0;

    public void LoadBarrelCount(int count) { }
}
