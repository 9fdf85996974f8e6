namespace Quarnby;

/// <summary>The motel room that the player is in. The loader fills and empties it.</summary>
public static class MotelSession
{
    public static Signal OnChanged { get; } = new();

    public static bool IsInside { get; private set; }
    public static string MotelId { get; private set; } = "";
    public static int Room { get; private set; }
    public static string SceneName { get; private set; } = "";

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics()
    {
        Clear();
    }

    public static void Enter(string? motelId, int room, string? sceneName) => Set(inside: true, motelId, room, sceneName);

    public static void Clear()
    {
        if (IsInside)
            Set(inside: false, null, 0, null);
    }

    private static void Set(bool inside, string? motelId, int room, string? sceneName)
    {
        IsInside = inside;
        MotelId = motelId ?? "";
        Room = room;
        SceneName = sceneName ?? "";
        OnChanged.Raise();
    }
}
