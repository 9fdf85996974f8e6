/*
 * Speaks the mentor's lines and tells the caller when each has ended. Speak picks the bar or a
 * toast; SayText ends the line before it, starts the voice and a timer, and shows the bar unless
 * it is blocked. The timer, Stop or a newer line ends it through FinishLine, which raises the
 * callback. CurrentLineId says whether a line is running and _barShown whether the bar is up; the
 * two differ while blocked. Showing the bar hides parts of the HUD, and hiding it gives them back.
 */
namespace Quarnby;

/// <summary>The bar in which the mentor speaks, one line at a time and each for as long as it takes to read.</summary>
public sealed class FtueSubtitles : Manager<FtueSubtitles>
{
    private const float ToastSeconds = 5,
        UnitsOfWideLetter = 2.5f;

    public Rectangle panel = null!;
    public AlphaGroup canvasGroup = null!;
    public Image avatar = null!;
    public Label lineText = null!;

    /// <summary>Asked when he first speaks.</summary>
    public Func<Sprite?>? portrait;

    /// <summary>Nothing with a key belongs here: a hidden button doesn't hear it.</summary>
    public Component[] hideWhileVisible = [];

    public float minSeconds = 2.5f,
        maxSeconds = 7,
        readBaseSeconds = 1,
        readSecondsPerChar = 0.055f,
        tailSeconds = 0.4f;
    public float fadeInSeconds = 0.25f,
        fadeOutSeconds = 0.3f,
        slideOffset = 40,
        hudFadeSeconds = 0.2f;

    private Vector2 _shownPosition;
    private Action? _onFinished;
    private Routine? _lineTimer;
    private bool _blocked,
        _barShown;

    public bool IsSpeaking => CurrentLineId is not null;
    public string? CurrentLineId { get; private set; }
    /// <summary>
    /// Once found, the portrait stays in the image; while the answer is null, it is asked for again
    /// each time.
    /// </summary>
    public Sprite? Avatar => avatar.Sprite ??= portrait?.Invoke();

    private Vector2 HiddenPosition => _shownPosition - new Vector2(0, slideOffset);

    protected override void Created()
    {
        Wiring.Check(this);
        // The place set in the layout is where the bar rests; both slides are reckoned from it.
        _shownPosition = panel.Position;
        canvasGroup.CatchesTaps = canvasGroup.IsInteractable = false;
        panel.Node.IsActive = false;
    }

    protected override void Deactivated()
    {
        // The callback is dropped here, not raised, and the HUD returns without a fade.
        _lineTimer?.Stop();
        (CurrentLineId, _onFinished) = (null, null);
        if (_barShown)
            HideHud(false, fadeSeconds: 0);
        _barShown = panel.Node.IsActive = false;
    }

    /// <summary>Without the bar the line becomes a toast, and counts as finished at once.</summary>
    public static void Speak(string lineId, string fallback, Action? onFinished = null)
    {
        if (Instance is { IsActiveAndEnabled: true } bar)
        {
            bar.Say(lineId, fallback, onFinished);
            return;
        }
        FtueVoice.Instance?.Play(lineId);
        if (Loc.GetOr(lineId, fallback) is { Length: > 0 } text)
            HudHintToastUI.Instance?.Show(text, ToastSeconds);
        onFinished?.Invoke();
    }

    public static void StopAll()
    {
        if (Instance is { } bar)
            bar.Stop();
        else
            FtueVoice.Instance?.Stop();
    }

    public void Say(string lineId, string fallback, Action? onFinished = null) => SayText(lineId, Loc.GetOr(lineId, fallback), onFinished);

    /// <summary>A line that is cut short by this one counts as finished.</summary>
    public void SayText(string lineId, string? text, Action? onFinished = null)
    {
        // An empty line counts as finished at once and doesn't disturb the one being spoken.
        if (string.IsNullOrEmpty(text))
        {
            onFinished?.Invoke();
            return;
        }
        // What waited for the line's end may begin yet another.
        while (IsSpeaking)
            FinishLine();
        CurrentLineId = lineId;
        _onFinished = onFinished;
        lineText.Text = text;
        var voice = FtueVoice.Instance?.Play(lineId) ?? 0;
        // The longer of reading and voice wins. Forty Latin letters take 1 + 40 × 0.055 = 3.2
        // seconds; with a recording of 5 seconds the line stays for 5.4. The upper limit holds for
        // reading only, so a long recording isn't cut.
        _lineTimer = Run(EndAfter(Math.Max(ReadingSeconds(text), voice > 0 ? voice + tailSeconds : 0)));
        if (!_blocked)
            ShowBar();
    }

    public void Stop()
    {
        FtueVoice.Instance?.Stop();
        HideBar();
        // Last, because the callback may start another line, whose voice and bar the steps above
        // would otherwise end.
        FinishLine();
    }

    /// <summary>A line's time runs on unseen.</summary>
    public void SetBlocked(bool blocked)
    {
        _blocked = blocked;
        if (blocked)
            HideBar();
        else if (IsSpeaking)
            ShowBar();
    }

    private float ReadingSeconds(string text)
    {
        // Spaces cost nothing, and a letter from U+2E80 to U+D7FF, such as a Chinese one, counts
        // 2.5. Twenty of those make 50 units, so 3.75 seconds; ten Latin letters give 1.55, raised
        // to the minimum of 2.5.
        var units = text.Sum(static letter =>
            char.IsWhiteSpace(letter) ? 0
            : letter is >= '\u2E80' and <= '\uD7FF' ? UnitsOfWideLetter
            : 1
        );
        return Math.Clamp(readBaseSeconds + (readSecondsPerChar * units), minSeconds, maxSeconds);
    }

    private IEnumerator<Wait> EndAfter(float seconds)
    {
        yield return Wait.RealSeconds(seconds);
        // Cleared first, so that FinishLine doesn't stop the very routine that is calling it.
        _lineTimer = null;
        HideBar();
        FinishLine();
    }

    private void FinishLine()
    {
        _lineTimer?.Stop();
        // Taken out before it is raised: the callback runs once, and finds IsSpeaking false if it
        // starts a new line.
        var finished = _onFinished;
        (CurrentLineId, _onFinished) = (null, null);
        finished.Raise();
    }

    private void ShowBar()
    {
        if (_barShown)
            return;
        _barShown = panel.Node.IsActive = true;
        (avatar.Sprite, panel.Position) = (Avatar, HiddenPosition);
        panel.MoveTo(_shownPosition, fadeInSeconds);
        canvasGroup.FadeTo(1, fadeInSeconds, from: 0);
        HideHud(true, hudFadeSeconds);
    }

    private void HideBar()
    {
        if (!_barShown)
            return;
        // Cleared at once, not after the fade, so a line that begins meanwhile can show the bar
        // again.
        _barShown = false;
        HideHud(false, hudFadeSeconds);
        panel.MoveTo(HiddenPosition, fadeOutSeconds).With(Ease.InCubic);
        canvasGroup.FadeTo(0, fadeOutSeconds).Then(() => panel.Node.IsActive = false);
    }

    private void HideHud(bool hidden, float fadeSeconds)
    {
        // The exit button is looked up each time and may be missing. Hiding adds an AlphaGroup
        // where there is none; releasing only looks for one.
        foreach (var part in (Component?[])[.. hideWhileVisible, CarEnterManager.Instance?.ExitButton])
        {
            if (hidden)
                FtueHudHide.Hide(part.Live?.Node.GetOrAdd<AlphaGroup>(), FtueHudHide.OwnerSubtitles, fadeSeconds);
            else
                FtueHudHide.Release(part.Live?.Get<AlphaGroup>(), FtueHudHide.OwnerSubtitles, fadeSeconds);
        }
    }
}
