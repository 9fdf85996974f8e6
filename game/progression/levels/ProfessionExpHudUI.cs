namespace Quarnby;

/// <summary>The pill at the top of the screen, which comes up while a profession gains experience.</summary>
public sealed class ProfessionExpHudUI : Widget
{
    public Rectangle pill = null!;
    public AlphaGroup group = null!;
    public Label titleText = null!;
    public Label gainText = null!;
    public Label expText = null!;
    public Image barFill = null!;
    public Image icon = null!;
    public Image? accent;
    public Node levelUpRoot = null!;
    public float holdSeconds = 2.5f;
    public float levelUpHoldSeconds = 4.5f;
    public float fadeSeconds = 0.2f;
    public float barSeconds = 0.3f;

    private ProfessionManager? _manager;
    private bool _visible;
    private ProfessionType _type;
    private int _gainSum;
    private double _hideAt;
    private long _lastLevelUpFrame = -1;

    public static ProfessionExpHudUI? Instance => Sole<ProfessionExpHudUI>.Instance;

    protected override bool Admit() => Sole<ProfessionExpHudUI>.Admit(this);

    protected override void Dismiss() => Sole<ProfessionExpHudUI>.Dismiss(this);

    protected override void Activated()
    {
        (_visible, _manager) = (false, null);
        (group.Alpha, pill.Node.IsActive) = (0, false);
        Subscribe();
    }

    protected override void Frame()
    {
        if (!_visible || Time.RealNow < _hideAt)
            return;
        _visible = false;
        group.FadeTo(0, fadeSeconds).Then(() => pill.Node.IsActive = _visible);
    }

    /// <summary>Gives a HUD without a pill a plain one, and lets the pill hear a manager that came after it.</summary>
    public static void Ensure()
    {
        if (Instance is null && PartyUiBuild.ResolveHudCanvas() is { } hud)
            PlainProfessionPill.Build(hud);
        Instance?.Subscribe();
    }

    private void Subscribe()
    {
        if (_manager == ProfessionManager.Instance || !IsActiveAndEnabled)
            return;
        _manager = ProfessionManager.Instance;
        WhileActive.Listen(_manager?.OnExpGained, HandleExpGained);
        WhileActive.Listen(_manager?.OnLevelUp, HandleLevelUp);
    }

    private void HandleExpGained(ProfessionType type, int gained)
    {
        if (gained < 1 || FtueGates.AmbientToastsSuppressed)
            return;
        var switched = Show(type, _manager!.GetLevel(type));
        _gainSum += gained;
        RefreshProgress(jump: switched);
        _hideAt = Math.Max(_hideAt, Time.RealNow + holdSeconds);
    }

    private void HandleLevelUp(ProfessionType type, int level)
    {
        if (FtueGates.AmbientToastsSuppressed)
            return;
        Show(type, level);
        levelUpRoot.IsActive = true;
        barFill.FillAmount = 0;
        RefreshProgress(jump: false);
        if (_lastLevelUpFrame != Time.FrameNumber)
            pill.Punch(0.08f, 0.35f);
        _lastLevelUpFrame = Time.FrameNumber;
        _hideAt = Time.RealNow + levelUpHoldSeconds;
    }

    /// <summary>True when it was hidden, or showed another profession.</summary>
    private bool Show(ProfessionType type, int level)
    {
        var switched = !_visible || type != _type;
        titleText.Text = $"{ProfessionUtil.LocalizedName(type)} · {Loc.GetOr("talent_level_fmt", "ур. {0}", level)}";
        if (switched)
        {
            _type = type;
            _gainSum = 0;
            levelUpRoot.IsActive = false;
            barFill.Color = ProfessionUtil.ColorOf(type);
            accent?.Color = barFill.Color;
            icon.ShowOrHide(TalentIcons.For(type));
        }
        if (!_visible)
        {
            (_visible, pill.Node.IsActive) = (true, true);
            group.FadeTo(1, fadeSeconds);
        }
        return switched;
    }

    private void RefreshProgress(bool jump)
    {
        var needed = _manager!.GetExpToNext(_type);
        gainText.Text = _gainSum < 1 ? "" : $"+{_gainSum}";
        expText.Text = needed < 1 ? Loc.GetOr("prof_hud_max", "максимум") : $"{_manager.GetExpInLevel(_type)} / {needed}";
        var run = barFill.FillTo(_manager.GetProgress01(_type), barSeconds).With(Ease.OutQuad);
        if (jump)
            run.Complete();
    }
}
