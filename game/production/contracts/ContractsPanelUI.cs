/*
 * Answers null as its instance, and opening or toggling does nothing.
 */
namespace Quarnby;

[Pending]
public sealed class ContractsPanelUI : Component
{
    public static ContractsPanelUI? Instance => null;

    public void Open() { }

    public void Toggle() { }
}
