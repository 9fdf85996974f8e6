namespace Quarnby;

[Pending]
public sealed class FurnitureEditController : Manager<FurnitureEditController>
{
    public bool IsActive => false;
}
