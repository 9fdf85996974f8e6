namespace Quarnby;

[Pending]
public sealed class FtueTargetMarker : Manager<FtueTargetMarker>
{
    public void Hide() { }
}
