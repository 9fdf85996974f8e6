namespace Quarnby;

/// <summary>The mini factory: what it makes now, and how long its whole queue still takes.</summary>
public sealed class FactoryHudEntry : TimedJobEntry
{
    public Label recipeNameText = null!;

    private Shown<(WorkstationRecipe, int)> _lastJob;

    public MiniFactoryController Factory { get; private set; } = null!;
    public override bool IsActive => Factory.Live is { IsRunning: true };

    protected override float Progress => Factory.Progress01;
    protected override float Remaining => Factory.QueueSecondsLeft;

    public void Setup(MiniFactoryController factory)
    {
        Factory = factory;
        Redraw();
    }

    public override void Refresh()
    {
        base.Refresh();
        if (Factory.ActiveJob is { } job && _lastJob.Changes((job.recipe, job.cyclesLeft)))
            recipeNameText.Text = Loc.Line($"{MiniFactoryController.RecipeTitle(job.recipe)} ×{job.cyclesLeft}");
    }

    protected override void ShowAnew()
    {
        base.ShowAnew();
        _lastJob = default;
    }
}
