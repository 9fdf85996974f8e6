namespace Quarnby;

/// <summary>Two pairs of parallel lists.</summary>
public sealed class TalentSetSaveData
{
    public List<string> nodeIds = [];
    public List<int> ranks = [];
    public List<string> milestoneIds = [];
    public List<int> milestoneChoices = [];
}
