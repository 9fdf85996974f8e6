namespace Quarnby;

/// <summary>The label above a machine: its name, what it does or waits for, and how far it is. It shows only nearby.</summary>
public sealed class WorkstationWorldStatusUI : Component
{
    private const float VisibilityCheckInterval = 0.5f;

    public enum View
    {
        Idle,
        Working,
        Ready,
        Blocked,
    }

    public WorkstationController? workstation;
    public Canvas? canvas;
    public Label? titleText;
    public Label? statusText;
    public Label? countersText;
    public Node? progressRoot;
    public Image? progressFill;
    public float visibleDistance = 35;
    public bool hideBarWhenIdle = true;
    public bool autoBillboard = true;
    public Billboard.Mode billboardMode = Billboard.Mode.LockYAxis;
    public Color idleColor = Color.Hex("#B9C2CC");
    public Color workingColor = Color.Hex("#F2C14E");
    public Color readyColor = Color.Hex("#6FD08C");
    public Color blockedColor = Color.Hex("#E86A5C");

    private Billboard? _billboard;
    private float _visibilityTimer = VisibilityCheckInterval;
    private bool _visible = true;
    private bool _dirty = true;

    protected override void Created()
    {
        workstation ??= Node.GetInParents<WorkstationController>();
        canvas ??= Get<Canvas>();
        if (workstation is null)
            Log.Warning("[WorkstationWorldStatusUI] Не найден WorkstationController — табличка пустая.", this);
        if (autoBillboard)
            _billboard = Billboard.Ensure(Node, billboardMode);
    }

    protected override void Activated()
    {
        WhileActive.Listen(workstation?.OnStateChanged, MarkDirty);
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, MarkDirty);
        MarkDirty();
    }

    protected override void Frame()
    {
        if ((_visibilityTimer += Time.RealDelta) >= VisibilityCheckInterval)
            CheckVisibility();
        if (!_visible || workstation is not { } machine)
            return;
        if (_dirty)
            Refresh(machine);
        ShowProgress(machine);
    }

    public void MarkDirty() => _dirty = true;

    private static View ResolveView(WorkstationController machine) =>
        machine.IsOutputBlocked ? View.Blocked
        : machine.IsBusy ? View.Working
        : machine.OutputCount > 0 ? View.Ready
        : View.Idle;

    private void CheckVisibility()
    {
        _visibilityTimer = 0;
        if (Camera.Main is not { } camera || Vector3.Distance(camera.Node.Position, Node.Position) <= visibleDistance == _visible)
            return;
        _visible = !_visible;
        canvas?.IsEnabled = _visible;
        _billboard?.IsEnabled = _visible;
        MarkDirty();
    }

    private void Refresh(WorkstationController machine)
    {
        _dirty = false;
        var view = ResolveView(machine);
        var (status, color) = view switch
        {
            View.Working => (WorkingText(machine.ActiveRecipeDisplayKey), workingColor),
            View.Ready => (Loc.GetOr("ws_world_ready", "Готово — забери с ленты"), readyColor),
            View.Blocked => (Loc.GetOr("ws_world_blocked", "Выход забит — забери готовое"), blockedColor),
            _ => (Loc.GetOr("ws_world_idle", "Ждёт сырьё: {0}", ResourceWarehouse.NameOf(machine.HintInputResource)), idleColor),
        };
        titleText?.Text = machine.Title;
        statusText?.Text = status;
        statusText?.Color = color;
        progressFill?.Color = color;
        countersText?.Text = string.Join(" · ", Counters(machine));
        countersText?.Node.IsActive = machine.InputCount + machine.OutputCount > 0;
        progressRoot?.IsActive = view is View.Working or View.Blocked || !hideBarWhenIdle;
    }

    private static string WorkingText(string recipeKey) =>
        Loc.Has(recipeKey) ? Loc.Get(recipeKey) + "…" : Loc.GetOr("ws_world_working", "Переработка…");

    private static IEnumerable<string> Counters(WorkstationController machine)
    {
        if (machine.InputCount > 0)
            yield return Loc.GetOr("ws_world_queue", "Очередь: {0}", machine.InputCount);
        if (machine.OutputCount > 0)
            yield return Loc.GetOr("ws_world_done", "Готово: {0}", machine.OutputCount);
    }

    private void ShowProgress(WorkstationController machine)
    {
        var share = machine.PendingOutputCount > 0 ? 1 : MathF.Round(machine.ProcessProgress01, 2);
        if (progressFill is { } fill && fill.FillAmount != share)
            fill.FillAmount = share;
    }
}
