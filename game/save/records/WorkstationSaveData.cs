/*
 * Holds one machine's conveyor state; MigrateWorkstationsToConveyor56 credits the batch in
 * `active`, then resets the machine to idle.
 */
namespace Quarnby;

[Pending]
public sealed class WorkstationSaveData : KeptRecord
{
    public string? workstationId;
    public string recipeId = "";
    public int inputQueued;
    public bool isProcessing;
    public float processElapsed;
    public int pendingEmit;
    public int outputReady;
    public WorkstationSlotSaveData active = new(); // always written empty
}
