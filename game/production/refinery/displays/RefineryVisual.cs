namespace Quarnby;

/// <summary>A part of the plant whose look follows the refinery above it.</summary>
public abstract class RefineryVisual : Component
{
    public RefineryController? refinery;

    protected override void Activated()
    {
        refinery ??= Node.GetInParents<RefineryController>();
        WhileActive.Listen(refinery?.OnStateChanged, Refresh);
        Refresh();
    }

    protected abstract void Show(RefineryController plant);

    private void Refresh()
    {
        if (refinery.Live is { } plant)
            Show(plant);
    }
}
