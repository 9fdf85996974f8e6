namespace Quarnby;

/// <summary>Which hall the player is in. The interior loader sets it; all others read.</summary>
public static class CasinoSession
{
    public static Signal OnChanged { get; } = new();

    public static bool IsInside { get; private set; }
    public static string CasinoId { get; private set; } = "";
    public static string SceneName { get; private set; } = "";

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        (IsInside, CasinoId, SceneName) = (false, "", "");
    }

    public static void Enter(string? casinoId, string? sceneName)
    {
        (IsInside, CasinoId, SceneName) = (true, casinoId ?? "", sceneName ?? "");
        Log.Info($"[CasinoSession] В казино {CasinoId}, сцена {SceneName}");
        OnChanged.Raise();
    }

    public static void Clear()
    {
        if (!IsInside)
            return;
        (IsInside, CasinoId, SceneName) = (false, "", "");
        Log.Info("[CasinoSession] Вышли из казино");
        OnChanged.Raise();
    }
}
