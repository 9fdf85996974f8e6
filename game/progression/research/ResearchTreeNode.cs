namespace Quarnby;

/// <summary>A place on the board of the <see cref="ResearchTree"/>; y runs upward.</summary>
public sealed class ResearchTreeNode(
    string id,
    ResearchNodeKind kind,
    ProfessionType branch,
    string? parentId,
    string[]? requires,
    ResourceType product,
    string? unlockId,
    float x,
    float y,
    string? recipeId = null,
    bool legendary = false
)
{
    public readonly string id = id;
    public readonly ResearchNodeKind kind = kind;
    public readonly ProfessionType branch = branch;
    public readonly string? parentId = parentId;

    /// <summary>What must be researched besides the parent.</summary>
    public readonly string[] requires = requires ?? ResearchTree.NoRequires;
    public readonly float x = x;
    public readonly float y = y;
    public readonly ResourceType product = product;
    public readonly string? unlockId = unlockId;
    public readonly string? recipeId = recipeId;
    public readonly bool legendary = legendary;

    public bool IsRoot => kind == ResearchNodeKind.Root;
}
