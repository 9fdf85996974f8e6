namespace Quarnby;

/// <summary>Ranks gave way to professions. A layout that still has their toast gets it hidden.</summary>
[Unplaced("Nothing announces a rank any more.")]
public sealed class RankUpToastUI : Component
{
    public Node? panelRoot;
    public AlphaGroup? canvasGroup;

    protected override void Created()
    {
        panelRoot?.IsActive = false;
        if (canvasGroup is { } group)
            (group.Alpha, group.CatchesTaps, group.IsInteractable) = (0, false, false);
        IsEnabled = false;
    }
}
