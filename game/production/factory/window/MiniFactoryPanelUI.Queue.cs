using static Quarnby.MiniFactoryController;

namespace Quarnby;

// The queue on its belt, and the flight of what a cycle has made.
public sealed partial class MiniFactoryPanelUI
{
    /// <summary>The belt's stripes repeat after so many units.</summary>
    public const float BeltStripePeriod = 64;
    private const float BeltSeconds = 0.9f,
        GearSeconds = 4,
        FlySeconds = 0.45f,
        PunchSeconds = 0.25f;

    public Label conveyorStatusText = null!,
        conveyorEtaText = null!,
        conveyorCountText = null!;
    public ScrollView queueScroll = null!;
    public RowList<MiniFactoryJobRowUI> jobRows = null!;
    public Label queueEmptyText = null!;
    public Rectangle gearIcon = null!,
        beltStripes = null!;
    public Image flyIcon = null!;
    public Rectangle inputsFlyTarget = null!,
        outputFlyTarget = null!;

    private bool _scrollQueueToEnd,
        _isBeltRunning;
    private float _beltSeconds;

    private static string QueuedText => Loc.GetOr("mf_job_queued", "в очереди");

    public void OnCancel(MiniFactoryJobRowUI tile)
    {
        if (_factory.CancelJob(tile.Job))
            ShowMessage(Loc.GetOr("mf3_toast_canceled", "Задание снято: {0}", RecipeTitle(tile.Job!.recipe)));
    }

    private void RefreshQueue()
    {
        jobRows.Show(_factory.Jobs, RefreshTile);
        queueEmptyText.Node.IsActive = jobRows.Count == 0;
        beltStripes.Node.IsActive = jobRows.Count > 0;
        RefreshConveyorStatus();
        if (_scrollQueueToEnd)
            After(0, ShowLastTile);
        _scrollQueueToEnd = false;
    }

    private void ShowLastTile()
    {
        if (jobRows.LastOrDefault()?.Node.Rect is not { } tile)
            return;
        queueScroll.Show(tile);
        tile.Punch(0.1f, PunchSeconds);
    }

    private void RefreshTile(MiniFactoryJobRowUI tile, Job job)
    {
        var isHead = job == _factory.ActiveJob;
        tile.Set(job, isHead);
        if (isHead && job.started)
            tile.state.Show(Loc.GetOr("mf3_job_running", "в работе"), OkColor);
        else if (!isHead || WaitReason(job) is not { } reason)
            tile.state.Show(QueuedText, SubColor);
        else if (job.state == JobState.WaitingInput && _factory.TryGetStartBlocker(job.recipe, out var type, out var have, out var need))
            tile.state.Show(Loc.GetOr("mf3_job_wait", "ждёт: {0} {1}/{2}", ResourceWarehouse.NameOf(type), have, need), BadColor);
        else
            tile.state.Show(reason, BadColor);
    }

    /// <summary>None for a job that doesn't wait.</summary>
    private static string? WaitReason(Job? job) =>
        job?.state switch
        {
            JobState.WaitingInput => Loc.GetOr("mf_job_wait_input", "ждёт сырьё"),
            JobState.WaitingOutput when job.recipe.IsToolOutput => ToolManager.CraftBlockText(
                ToolManager.EvaluateCraftStatic(job.recipe.outputToolId)
            ),
            JobState.WaitingOutput => Loc.GetOr("mf_job_wait_output", "нет места на выдаче"),
            _ => null,
        };

    private void RefreshConveyorStatus()
    {
        var reason = WaitReason(_factory.ActiveJob);
        _isBeltRunning = _factory.ActiveJob is not null && reason is null;
        var (status, color) =
            _isBeltRunning ? (Loc.GetOr("mf3_conveyor_running", "Работает"), OkColor)
            : reason is null ? (Loc.GetOr("mf3_conveyor_idle", "Пуст"), SubColor)
            : (Loc.GetOr("mf3_conveyor_waiting", "Стоит"), BadColor);
        conveyorStatusText.Show(status, color);
        conveyorCountText.Text = Loc.GetOr("mf3_conveyor_jobs", "Заданий: {0} / {1}", _factory.Jobs.Count, QueueLimit);
        conveyorEtaText.Show(reason ?? "", reason is null ? Theme.Text : BadColor);
    }

    private void RefreshLive()
    {
        _nextLiveAt = Time.RealNow + LiveInterval;
        if (!_factory.IsRunning || jobRows.Count == 0)
            return;
        jobRows[0].fill.FillAmount = _factory.Progress01;
        jobRows[0].timer.Text = Clock(JobSecondsLeft(_factory.ActiveJob));
        conveyorEtaText.Text = Loc.GetOr("mf3_conveyor_eta", "Всё готово через {0}", Clock(_factory.QueueSecondsLeft));
    }

    private void MoveBelt()
    {
        if (!_isBeltRunning)
            return;
        _beltSeconds += Time.RealDelta;
        beltStripes.Position = beltStripes.Position with { X = ((_beltSeconds / BeltSeconds % 1) - 1) * BeltStripePeriod };
        gearIcon.Angle = _beltSeconds / GearSeconds % 1 * -360;
    }

    private void OnCycleFinished(WorkstationRecipe recipe, int units)
    {
        if (units < 1 || jobRows.Count == 0 || RecipeIcons.For(recipe) is not { } picture)
            return;
        var target = IsPartOutput(recipe) ? inputsFlyTarget : outputFlyTarget;
        var (from, to) = (FlyerPlaceAt(jobRows[0].icon.Rect), FlyerPlaceAt(target));
        flyIcon.ShowOrHide(picture);
        flyIcon.Rect.Position = from;
        flyIcon.Rect.MoveTo(to, FlySeconds).With(Ease.InOutQuad).Then(() => OnFlyDone(target));
    }

    /// <summary>The flyer holds on to the middle of the window's card.</summary>
    private Vector2 FlyerPlaceAt(Rectangle element)
    {
        var card = window.card.ScreenArea;
        return (element.ScreenArea.Centre - card.Centre) * (window.card.Size.X / card.Size.X);
    }

    private void OnFlyDone(Rectangle target)
    {
        HideFlyer();
        target.Punch(0.14f, PunchSeconds);
    }

    private void HideFlyer()
    {
        Tween.StopAll(flyIcon.Rect);
        flyIcon.Node.IsActive = false;
    }
}
