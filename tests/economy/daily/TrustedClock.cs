using Quarnby.Staging;

namespace Quarnby.Tests;

internal static class TrustedClock
{
    /// <summary>A server says that the device's clock is right, or so many hours ahead.</summary>
    public static void ConfirmClock(this Stage stage, double hoursAhead = 0)
    {
        GameClock.AskForDate = _ => Task.FromResult<string?>($"{stage.Now.AddHours(-hoursAhead):r}");
        GameClock.RequestSync();
        stage.RunUntil(static () => GameClock.IsVerified);
    }
}
