namespace Quarnby;

/// <summary>A site that is being scouted, or whose rig is being built.</summary>
public sealed class DrillingSiteHudEntry : TimedJobEntry
{
    public Label operationNameText = null!;

    public DrillingSiteController Site { get; private set; } = null!;
    public override bool IsActive => Site.Live is { IsProcessing: true };

    protected override float Progress => Site.CurrentProgress;
    protected override float Remaining => Site.RemainingSeconds;

    public void Setup(DrillingSiteController site)
    {
        Site = site;
        Redraw();
    }

    protected override void ShowAnew()
    {
        base.ShowAnew();
        operationNameText.Text = Site.OperationName;
    }
}
