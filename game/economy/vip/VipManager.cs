namespace Quarnby;

[Pending]
public sealed class VipManager : Manager<VipManager>, ISparedByHardReset
{
    public static event Action? OnVipChanged
    {
        add { }
        remove { }
    }
}
