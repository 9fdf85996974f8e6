/*
 * Reasons for which SleepManager refuses a sleep; None lets it begin.
 */
namespace Quarnby;

public enum SleepDeny
{
    None = 0,
    NotHome = 1,
    NoBed = 2,
    Busy = 3,
    NoClock = 4,
    NotBooked = 5,
    BookingEnds = 6,
}
