namespace Quarnby;

[Pending]
public sealed class FtueTargetMarker : Manager<FtueTargetMarker>
{
    public Node? GetCurrentTarget() => null;

    public void Hide() { }

    public void SetCamera(Camera? camera, bool force) { }

    public void ClearForcedCamera() { }

    public void MoveUnder(Node? parent) { }

    public void RestoreParent() { }
}
