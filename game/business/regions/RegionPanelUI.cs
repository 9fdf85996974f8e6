/*
 * A scene component whose Open can be called but does nothing.
 */
namespace Quarnby;

[Pending]
public sealed class RegionPanelUI : Component
{
    public void Open() { }
}
