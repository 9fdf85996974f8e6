namespace Quarnby;

[Pending]
public sealed class TrailerShopPanelUI : Component
{
    public void Open() { }
}
