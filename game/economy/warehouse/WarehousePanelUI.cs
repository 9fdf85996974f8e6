namespace Quarnby;

[Pending]
public sealed class WarehousePanelUI : Component
{
    public void Open() { }
}
