namespace Quarnby;

[Pending]
public sealed class BarrelWarehouse : Manager<BarrelWarehouse>
{
    public int StoredOilAmount => 0;
}
