namespace Quarnby;

/// <summary>The map of the whole world.</summary>
[Pending]
public sealed class FullMapPanelUI : Component
{
    public static FullMapPanelUI? Instance => null;

    public void Open() { }

    public void OpenFocusedOn(Vector3 position, float zoom) { }
}
