namespace Quarnby;

[Pending]
public sealed class FtuePopupPanel : Component
{
    public bool IsOpen => false;
}
