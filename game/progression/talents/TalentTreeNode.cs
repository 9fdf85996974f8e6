namespace Quarnby;

/// <summary>A node of the tree's board, in board units from its centre, y upward. Only its kind's subject is set.</summary>
public sealed record TalentTreeNode(
    string id,
    TalentTreeNodeKind kind,
    ProfessionType profession,
    float x,
    float y,
    TalentNode? skill = null,
    TalentMilestone? milestone = null,
    int option = 0,
    TalentHybrid? hybrid = null
)
{
    public TalentMilestoneOption? Option => milestone?.Option(option);
}
