namespace Quarnby;

/// <summary>The scanner with which the player looks for oil: it glows, pulses and sings the more, the nearer the oil is.</summary>
public sealed class ScannerHUD : Component
{
    private const float HiddenAlpha = 0.01f,
        SmoothSpeed = 4,
        LeastSwing = 0.3f;

    public Node? panelRoot;
    public AlphaGroup? canvasGroup;

    /// <summary>Change of the alpha in a second.</summary>
    public float fadeSpeed = 8;

    public Image? signalImage,
        signalFillImage;
    public Label? signalLabel;
    public Color coldColor = new(0.3f, 0.55f, 0.95f),
        warmColor = new(0.95f, 0.8f, 0.25f),
        hotColor = new(0.95f, 0.3f, 0.25f);

    /// <summary>Radians per second.</summary>
    public float pulseMinSpeed = 1.5f,
        pulseMaxSpeed = 9;
    public float pulseAmplitude = 0.12f;

    public Button? commitButton,
        cancelButton;
    public Label? commitButtonText,
        cancelButtonText;

    public SoundSource? audioSource;
    public SoundClip? pulseLoopClip;
    public float pitchMin = 0.8f,
        pitchMax = 2;

    public bool useHaptics = true;

    // Strengths of the signal.
    public float hapticThreshold = 0.85f,
        warmThreshold = 0.35f,
        hotThreshold = 0.7f,
        commitThreshold = 0.2f;

    private DrillingSiteController? _activeSite;
    private float _currentProximity,
        _displayedProximity,
        _pulse;
    private bool _wasAboveHaptic,
        _isShown;

    protected override void Created()
    {
        panelRoot?.IsActive = false;
        canvasGroup?.Alpha = 0;
        GameSfx.Resolve(ref pulseLoopClip, "scanner_pulse_loop");
    }

    protected override void Activated()
    {
        WhileActive.Listen(DrillingSiteController.OnScanBegan, HandleScanBegan);
        WhileActive.Listen(DrillingSiteController.OnScanProximityChanged, HandleScanProximity);
        WhileActive.Listen(DrillingSiteController.OnScanEnded, HandleScanEnded);
        WhileActive.Listen(commitButton.Live?.Clicked, Commit);
        WhileActive.Listen(cancelButton.Live?.Clicked, Cancel);
    }

    protected override void Frame()
    {
        Fade();
        if (_isShown)
            ShowSignal();
    }

    private void Commit() => _activeSite.Live?.CommitScan();

    private void Cancel() => _activeSite.Live?.CancelScan();

    private void HandleScanBegan(DrillingSiteController site)
    {
        (_activeSite, _isShown, _wasAboveHaptic) = (site, true, false);
        (_currentProximity, _displayedProximity) = (0, 0);
        panelRoot.Live?.IsActive = true;
        commitButton.Live?.IsInteractable = false;
        commitButtonText.Live?.Text = Loc.Get("scan_commit");
        cancelButtonText.Live?.Text = Loc.Get("scan_cancel");
        if (audioSource.Live is not { } audio || pulseLoopClip is null)
            return;
        (audio.Clip, audio.Loops, audio.Pitch) = (pulseLoopClip, true, pitchMin);
        audio.Play();
    }

    private void HandleScanProximity(DrillingSiteController site, float proximity)
    {
        if (site != _activeSite)
            return;
        _currentProximity = Maths.Clamp01(proximity);
        commitButton.Live?.IsInteractable = _currentProximity >= commitThreshold;
        var isAbove = _currentProximity >= hapticThreshold;
        if (useHaptics && isAbove && !_wasAboveHaptic)
            Input.Vibrate();
        _wasAboveHaptic = isAbove;
    }

    private void HandleScanEnded(DrillingSiteController site)
    {
        if (site != _activeSite)
            return;
        (_activeSite, _isShown) = (null, false);
        audioSource.Live?.Stop();
    }

    private void Fade()
    {
        if (canvasGroup.Live is { } group)
            group.Alpha = Maths.MoveTowards(group.Alpha, _isShown ? 1 : 0, fadeSpeed * Time.RealDelta);
        if (!_isShown && panelRoot.Live is { IsActive: true } root && canvasGroup.Live is not { Alpha: > HiddenAlpha })
            root.IsActive = false;
    }

    private void ShowSignal()
    {
        _displayedProximity = Maths.MoveTowards(_displayedProximity, _currentProximity, SmoothSpeed * Time.RealDelta);
        var signal = _displayedProximity;
        var color = signal < 0.5f ? Color.Lerp(coldColor, warmColor, 2 * signal) : Color.Lerp(warmColor, hotColor, 2 * (signal - 0.5f));
        if (signalImage.Live is { } image)
        {
            _pulse = (_pulse + (Maths.Lerp(pulseMinSpeed, pulseMaxSpeed, signal) * Time.RealDelta)) % MathF.Tau;
            image.Node.Rect.Scale = new(1 + ((signal + LeastSwing) * pulseAmplitude * MathF.Sin(_pulse)));
            image.Color = color;
        }
        signalFillImage.Live?.FillAmount = signal;
        if (signalLabel.Live is { } label)
        {
            label.Text = Loc.Get(
                signal >= hotThreshold ? "scan_hot"
                : signal >= warmThreshold ? "scan_warm"
                : "scan_cold"
            );
            label.Color = color;
        }
        if (audioSource.Live is { IsPlaying: true } audio)
            audio.Pitch = Maths.Lerp(pitchMin, pitchMax, signal);
    }
}
