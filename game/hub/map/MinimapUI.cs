namespace Quarnby;

[Pending]
public sealed class MinimapUI : Manager<MinimapUI>
{
    public void SetDynamicMarker(Node? target) { }

    public void ClearDynamicMarker() { }

    public Node? GetDynamicMarkerTarget() => null;
}
