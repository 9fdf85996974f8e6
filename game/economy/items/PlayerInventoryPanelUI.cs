/*
 * Takes a request to open by harvest tool kind and changes nothing.
 */
namespace Quarnby;

[Pending]
public sealed class PlayerInventoryPanelUI : Manager<PlayerInventoryPanelUI>
{
    public void OpenTools(HarvestToolKind kind) { }
}
