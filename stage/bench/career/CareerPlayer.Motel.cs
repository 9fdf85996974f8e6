namespace Quarnby.Bench;

// A night at the motel.
internal partial class CareerPlayer
{
    private const int Room = 3,
        HoursOfSleep = 6;

    protected void RentRoom()
    {
        Afford(MotelManager.Instance!.Price);
        DriveTo("motel");
        var answer = MotelManager.Instance!.TryBook(Room, free: false);
        Must(answer == MotelManager.BookResult.Ok, "rent a room", MotelManager.DenyText(answer));
    }

    protected void SleepInMotel()
    {
        if (MotelManager.Instance is { IsBooked: false })
            RentRoom();
        Must(MotelManager.Instance!.EnterRoom(), "enter the room");
        PassDoor();
        Must(SleepManager.Instance!.StartSleep(HoursOfSleep, force: false), "sleep");
        WaitFor(static () => !SleepManager.Instance!.IsSleeping, 10, "the night is over");
        // A game that is saved indoors goes on before the door.
        StayAway(60);
    }
}
