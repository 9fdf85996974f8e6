/*
 * Gathers the picture and the game state that a bug report carries. RequestCaptureAndOpen drops
 * the previous picture, waits a frame, takes a new one and then opens the form, even if the
 * picture failed. The form calls CaptureContextSnapshot as it opens and ReleaseScreenshot as it
 * closes; between the two, sending reads what is held here.
 */
namespace Quarnby;

// The moment that a report is about.
public sealed partial class BugReportManager
{
    /// <summary>
    /// Counted in Base64 characters, four for three bytes, so a JPEG may have about 187,500 bytes.
    /// </summary>
    public const int MaxShotChars = 250_000;

    private const int HighestFps = 999;

    public int screenshotMaxWidth = 960;
    public int screenshotJpgQuality = 55;

    private bool _captureInProgress;
    private string _pendingShotBase64 = "";
    private int _ctxMoney,
        _ctxFps;
    private string _ctxScene = "",
        _ctxPos = "",
        _ctxSlot = "";

    public Sprite? PendingShotTexture { get; private set; }
    public bool HasPendingShot => PendingShotTexture is not null && _pendingShotBase64.Length > 0;
    public int ContextDay { get; private set; }
    public int ContextLevel { get; private set; }

    /// <summary>Takes a picture of the game, then opens the form.</summary>
    public void RequestCaptureAndOpen()
    {
        if (!_captureInProgress)
            Run(CaptureAndOpenRoutine());
    }

    public void ReleaseScreenshot()
    {
        PendingShotTexture?.Destroy();
        (PendingShotTexture, _pendingShotBase64) = (null, "");
    }

    /// <summary>The form asks for this as it opens, with a picture or without.</summary>
    public void CaptureContextSnapshot()
    {
        ContextDay = GameTimeManager.Instance?.CurrentDay ?? 0;
        ContextLevel = PlayerLevelSystem.Instance?.Level ?? 0;
        _ctxMoney = PlayerWallet.Instance?.Money ?? 0;
        _ctxScene = Scenes.Active.Name;
        _ctxSlot = SaveManager.Instance?.ActiveSlotId ?? "";
        // Taken from a single frame: 0.02 seconds gives 50. The floor of 0.0001 avoids a division
        // by zero, and its 10,000 is clamped to 999.
        _ctxFps = Math.Clamp((int)MathF.Round(1 / Math.Max(Time.RealDelta, 0.0001f)), 0, HighestFps);
        _ctxPos = Scenes.FindTagged("Player")?.Position is { } at ? FormattableString.Invariant($"{at.X:0} {at.Y:0} {at.Z:0}") : "";
    }

    private IEnumerator<Wait> CaptureAndOpenRoutine()
    {
        _captureInProgress = true;
        ReleaseScreenshot();
        // The phone that asked has gone by then.
        yield return Wait.Frame;
        // C# allows no yield return in a try with a catch, so the wait stands before it.
        try
        {
            CaptureScreenshotNow();
        }
        catch (Exception failure)
        {
            Log.Warning("[BugReport] Скриншот не удался: " + failure.Message, this);
            ReleaseScreenshot();
        }
        _captureInProgress = false;
        if (BugReportPanelUI.Instance is { } panel)
            panel.Open();
        else
            Log.Warning("[BugReport] BugReportPanelUI не найден в сцене — панель не открыта.", this);
    }

    private void CaptureScreenshotNow()
    {
        if (!GraphicsSettings.CanDraw)
            return;
        var screen = Pictures.TakeScreen();
        var width = Math.Min(screenshotMaxWidth, screen.Width);
        // The height keeps the screen's proportions: 1920x1080 becomes 960x540, while a screen
        // narrower than the limit isn't enlarged.
        var shot = screen.Scaled(width, Math.Max(1, (int)MathF.Round((float)screen.Height / screen.Width * width)));
        var text = Convert.ToBase64String(shot.ToJpeg(screenshotJpgQuality));
        // Checked before either field is set, so a picture too large leaves HasPendingShot false.
        if (text.Length > MaxShotChars)
        {
            Log.Warning($"[BugReport] Скриншот превысил кап ({text.Length} симв.) — отправка без него.", this);
            return;
        }
        PendingShotTexture = Sprite.FromPicture("BugReportShot", shot);
        _pendingShotBase64 = text;
        PendingShotTexture.HasOwnTexture = true;
        Note($"Скриншот {shot.Width}x{shot.Height}, base64 {text.Length / 1024} КБ");
    }
}
