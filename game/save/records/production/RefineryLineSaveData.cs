/*
 * Holds one refinery line: its recipe, the cycle under way, and finished output both stored and
 * still waiting.
 */
namespace Quarnby;

public sealed class RefineryLineSaveData
{
    public string? recipeId;
    public bool valveOpen;
    public bool cycleActive;
    public float elapsedSeconds;
    public int stored;
    public int pendingOutput; // waits for room in the store
    public int completedCycles;
    public int padPacks;
    public bool boostPinned;
}
