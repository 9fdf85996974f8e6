namespace Quarnby;

/// <summary>The in-game clock.</summary>
public sealed class GameTimeSaveData
{
    public int day = 1;
    public int hour = 8;
    public int minute;
    public float minuteAccumulator; // scaled real seconds accumulated towards the next game minute
}
