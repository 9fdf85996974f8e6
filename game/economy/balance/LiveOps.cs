namespace Quarnby;

[Pending]
public static class LiveOps
{
    public static bool IsOn(string key, bool fallback) => fallback;

    public static float GetFloat(string key, float fallback, float min, float max) => fallback;
}
