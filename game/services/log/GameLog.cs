/*
 * Passes a message and its optional context to Engine.Log.Info.
 */
namespace Quarnby;

public static class GameLog
{
    public static void Log(string message, object? context = null) => Engine.Log.Info(message, context);
}
