namespace Quarnby;

/// <summary>A line is only a foundation until its product is unlocked, unless an older save still has some of it there.</summary>
public sealed class RefineryLineVisual : RefineryVisual
{
    public ResourceType product = ResourceType.Gasoline;
    public Node? builtRoot,
        foundationRoot;

    protected override void Show(RefineryController plant)
    {
        if (plant.GetLine(product) is not { } line)
            return;
        var isBuilt = plant.IsLineUnlocked(line) || plant.HasProductToTake(line);
        builtRoot.Live?.IsActive = isBuilt;
        foundationRoot.Live?.IsActive = !isBuilt;
    }
}
