/*
 * Holds finished research, the active target with its end time, and the queue; product, unlock and
 * recipe targets have separate fields.
 */
namespace Quarnby;

public sealed class ResearchSaveData
{
    public List<int> researchedInts = [];
    public int activeTargetInt = -1; // -1: no product target
    public string activeUnlockId = "";
    public long endUnix;
    public string activeRecipeId = "";
    public List<string> queueIds = [];
}
