namespace Quarnby;

/// <summary>The template of a slot, for a strip that shows whatever the player holds.</summary>
[Unplaced("The game's strip has the four fixed slots: all resources would not fit on the screen.")]
public sealed class ResourceHudSlotView : Widget
{
    public ResourceHudSlot slot = null!;

    public void Setup(ResourceData data) => slot.icon.ShowIconOf(data);

    public void SetAmount(int amount) => slot.SetAmount(amount);

    public void SetVisible(bool visible) => slot.SetVisible(visible);
}
