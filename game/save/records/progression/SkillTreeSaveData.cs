namespace Quarnby;

/// <summary>The skill tree of earlier versions: always written empty, read by nothing.</summary>
public sealed class SkillTreeSaveData
{
    public List<string> unlockedNodeIds = [];
}
