namespace Quarnby;

[Pending]
public static class VipPerks
{
    /// <summary>The reward comes without its video.</summary>
    public static bool AdSkipFor(string? placement) => false;
}
