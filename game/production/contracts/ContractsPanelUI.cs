namespace Quarnby;

[Pending]
public sealed class ContractsPanelUI : Component
{
    public void Toggle() { }
}
