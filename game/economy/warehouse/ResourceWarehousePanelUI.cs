namespace Quarnby;

[Pending]
public sealed class ResourceWarehousePanelUI : Component
{
    public void Toggle() { }
}
