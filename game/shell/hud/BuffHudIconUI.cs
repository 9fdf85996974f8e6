namespace Quarnby;

/// <summary>One effect of <see cref="ActiveBuffsHudUI"/>: a picture in a ring that empties, a countdown and, in a row, two lines of text.</summary>
public sealed class BuffHudIconUI : Component
{
    private const float PunchSize = 0.06f,
        PunchSeconds = 0.35f,
        StartSize = 0.92f,
        ShortestAppear = 0.05f;

    /// <summary>For the countdowns of all rows, one after the other.</summary>
    private static readonly char[] TimerChars = new char[16];

    public Image? iconImage,
        ringFill;
    public Label? timerText;
    public Button? button;

    /// <summary>Only a row has these.</summary>
    public Label? titleText,
        effectText;

    /// <summary>Takes the colour of the ring.</summary>
    public Image? accentImage;
    public float accentAlpha = 0.3f;
    public Rectangle? appearTarget;
    public AlphaGroup? appearGroup;
    public float appearDuration = 0.25f;
    public Rectangle? pulseTarget;
    public float pulseScaleAmount = 0.08f,
        pulseSpeed = 6;
    public Color timerWarningColor = new(1, 0.45f, 0.35f);

    private Color _timerBaseColor = Color.White;
    private Tween? _pulseTween;
    private int _lastShownSeconds = -1;
    private bool _pulsing;

    public Signal<BuffHudIconUI> OnClicked { get; } = new();

    public string BuffId { get; private set; } = "";
    public bool IsRow => titleText.Live is not null;

    protected override void Created()
    {
        _timerBaseColor = timerText?.Color ?? Color.White;
        pulseTarget ??= Node.Rect;
        Listen(button?.Clicked, RaiseClicked);
    }

    protected override void Activated() => _lastShownSeconds = -1;

    protected override void Deactivated()
    {
        SetPulse(false);
        ShowWhole();
    }

    public void Setup(string buffId, Sprite? sprite, Color ringColor)
    {
        BuffId = buffId;
        _lastShownSeconds = -1;
        if (iconImage.Live is { } icon)
        {
            icon.Sprite = sprite;
            icon.Node.IsActive = sprite is not null;
        }
        if (ringFill.Live is { } ring)
            (ring.Color, ring.FillAmount) = (ringColor, 1);
        accentImage.Live?.Color = ringColor.WithAlpha(accentAlpha);
        SetTimerVisible(true);
        SetPulse(false);
    }

    public void SetTexts(string title, string effect)
    {
        titleText.Live?.Text = title;
        effectText.Live?.Text = effect;
    }

    public void SetTimerVisible(bool visible) => timerText.Live?.Node.IsActive = visible;

    /// <summary>To be called in each frame; draws anew once a second.</summary>
    public void UpdateVisual(float remainingSeconds, float totalSeconds, float pulseThresholdSeconds)
    {
        if (!IsActiveAndEnabled)
            return;
        var seconds = (int)Math.Clamp(MathF.Ceiling(remainingSeconds), 0, int.MaxValue / 2);
        if (seconds == _lastShownSeconds)
            return;
        _lastShownSeconds = seconds;
        if (totalSeconds > 0.01f)
            ringFill.Live?.FillAmount = Maths.Clamp01(remainingSeconds / totalSeconds);
        timerText.Live?.Text = FormatTimer(seconds, IsRow);
        SetPulse(pulseThresholdSeconds > 0 && remainingSeconds <= pulseThresholdSeconds);
    }

    /// <summary>Draws the eye to an effect that is about to end.</summary>
    public void SetPulse(bool pulse)
    {
        if (pulse == _pulsing)
            return;
        _pulsing = pulse;
        timerText.Live?.Color = pulse ? timerWarningColor : _timerBaseColor;
        _pulseTween?.Stop();
        _pulseTween = null;
        if (pulseTarget.Live is not { } target)
            return;
        target.Scale = Vector2.One;
        if (pulse && IsActiveAndEnabled && pulseScaleAmount > 0)
            _pulseTween = target.ScaleTo(1 + pulseScaleAmount, MathF.PI / MathF.Max(0.1f, pulseSpeed)).With(Ease.InOutSine).Forever();
    }

    public void PlayAppear()
    {
        if (!IsActiveAndEnabled)
        {
            ShowWhole();
            return;
        }
        var seconds = MathF.Max(ShortestAppear, appearDuration);
        appearGroup.Live?.FadeTo(1, seconds, from: 0).With(Ease.OutQuad);
        appearTarget.Live?.ScaleTo(1, seconds, from: StartSize).With(Ease.OutBack);
    }

    public void PlayRefresh()
    {
        if (!IsActiveAndEnabled || appearTarget.Live is not { } target)
            return;
        if (appearGroup.Live is { } group)
        {
            Tween.StopAll(group);
            group.Alpha = 1;
        }
        target.Punch(PunchSize, PunchSeconds);
    }

    /// <summary>1:05:09, 4:07 and 45, or 0:45 where minutes are always shown.</summary>
    public static string FormatTimer(int seconds, bool alwaysMinutes)
    {
        var end = 0;
        if (seconds >= 3600)
        {
            end = AppendNumber(seconds / 3600, end, 1);
            TimerChars[end++] = ':';
            end = AppendNumber(seconds / 60 % 60, end, 2);
        }
        else if (seconds >= 60 || alwaysMinutes)
            end = AppendNumber(seconds / 60, end, 1);
        if (end == 0)
            end = AppendNumber(seconds, end, 1);
        else
        {
            TimerChars[end++] = ':';
            end = AppendNumber(seconds % 60, end, 2);
        }
        return new(TimerChars, 0, end);
    }

    /// <summary>Writes a number from a position on, and returns the next one; unchanged when there is no room.</summary>
    public static int AppendNumber(int value, int position, int minDigits)
    {
        var digits = 1;
        for (var rest = value; rest >= 10; rest /= 10)
            digits++;
        digits = Math.Max(digits, minDigits);
        if (position + digits > TimerChars.Length)
            return position;
        for (var i = digits - 1; i >= 0; i--, value /= 10)
            TimerChars[position + i] = (char)('0' + (value % 10));
        return position + digits;
    }

    private void ShowWhole()
    {
        appearGroup.Live?.Alpha = 1;
        appearTarget.Live?.Scale = Vector2.One;
    }

    private void RaiseClicked() => OnClicked.Raise(this);
}
