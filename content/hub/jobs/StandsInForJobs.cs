namespace Quarnby.Content;

/// <summary>For an item of the dock that says what the list of jobs says too: it shows only on foot, while that list is folded.</summary>
public sealed class StandsInForJobs : Component
{
    public Node? Item;

    private ConstructionHudWidget? _jobs;

    protected override void Started() => _jobs = Scenes.Find<ConstructionHudWidget>();

    protected override void Frame() =>
        Item?.IsActive = _jobs is { IsListShown: false, Entries.Count: > 0 } && HudLeftDock.Instance is { IsCompact: false };
}
