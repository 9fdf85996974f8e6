/*
 * Holds one timed buff as plain ids and seconds, with the time left beside the full length.
 */
namespace Quarnby;

public sealed class ItemBuffSaveEntry
{
    public string buffId = "";
    public string itemId = "";
    public float secondsLeft;
    public float totalSeconds;
}
