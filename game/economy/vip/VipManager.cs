namespace Quarnby;

[Pending]
public sealed class VipManager : Manager<VipManager>, ISparedByHardReset
{
    public static event Action? OnVipChanged
    {
        add { }
        remove { }
    }

    public static bool CanPurchase => false;

    public static void OpenPanel(string source) { }
}
