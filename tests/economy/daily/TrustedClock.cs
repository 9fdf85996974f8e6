using Quarnby.Staging;

namespace Quarnby.Tests;

internal static class TrustedClock
{
    /// <summary>A server says that the device's clock is right.</summary>
    public static void ConfirmClock(this Stage stage)
    {
        GameClock.AskForDate = _ => Task.FromResult<string?>($"{stage.Now:r}");
        GameClock.RequestSync();
        stage.RunUntil(static () => GameClock.IsVerified);
    }
}
