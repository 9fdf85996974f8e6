namespace Quarnby;

[Pending]
public static class FtueHudLock
{
    public static void Apply(Node part, bool locked) { }
}
