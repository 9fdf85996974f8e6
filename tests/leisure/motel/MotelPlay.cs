using Quarnby.Staging;

namespace Quarnby.Tests;

internal static class MotelPlay
{
    /// <summary>Into a free room, from wherever the player is.</summary>
    public static void CheckIn(this Stage stage, int room = 3)
    {
        Assert.Equal(MotelManager.BookResult.Ok, MotelManager.Instance!.TryBook(room, free: true));
        Assert.True(MotelManager.Instance.EnterRoom());
        stage.PassDoor();
    }

    public static void PassDoor(this Stage stage)
    {
        Assert.True(ApartmentInteriorLoader.Instance!.IsBusy);
        stage.RunUntil(static () => !ApartmentInteriorLoader.Instance.IsBusy, within: 1.5);
    }

    public static void Sleep(this Stage stage, int hours, bool force = false)
    {
        Assert.True(SleepManager.Instance!.StartSleep(hours, force));
        stage.WakeUp();
    }

    public static void WakeUp(this Stage stage)
    {
        Assert.True(SleepManager.Instance!.IsSleeping);
        stage.RunUntil(static () => !SleepManager.Instance.IsSleeping, within: 5);
    }

    public static void SetClock(int day, int hour, int minute) =>
        GameTimeManager.Instance!.LoadFromSave(
            new()
            {
                day = day,
                hour = hour,
                minute = minute,
            }
        );
}
