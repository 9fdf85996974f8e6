namespace Quarnby;

[Pending]
public static class VipBadge
{
    public static bool Visible => true;
}
