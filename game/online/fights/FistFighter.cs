namespace Quarnby;

[Pending]
public sealed class FistFighter : Component
{
    public static bool LocalFighting => false;
    public static bool LocalBlocking => false;
    public static bool LocalBlockLow => false;
    public static float LocalStamina01 => 0;
}
