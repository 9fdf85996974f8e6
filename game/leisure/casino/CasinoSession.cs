namespace Quarnby;

[Pending]
public static class CasinoSession
{
    public static bool IsInside => false;

    public static void Enter(string casinoId, string sceneName) { }

    public static void Clear() { }
}
