/*
 * Holds one workstation's queued input, its buffer, the batch in progress and the output.
 */
namespace Quarnby;

public sealed class WorkstationSaveData
{
    public string? workstationId;
    public string recipeId = "";
    public int inputQueued;
    public List<int> inputTypes = []; // front first
    /// <summary>
    /// Parallel to bufferCounts: the same index gives a type and its amount, so both lists must
    /// change together.
    /// </summary>
    public List<int> bufferTypes = [];
    public List<int> bufferCounts = [];
    public bool isProcessing;
    public float processElapsed;
    public int pendingEmit;
    public int outputReady;
    public long lastSaveUnixTime;
    public WorkstationSlotSaveData active = new(); // always written empty
}
