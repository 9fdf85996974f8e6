namespace Quarnby;

/// <summary>
/// Tells the player when a part of the save could not be applied, before he plays on without it; and while nothing can be saved,
/// again and again.
/// </summary>
public sealed class SaveHealthIndicator : Component
{
    private const float DelaySeconds = 2,
        HoldSeconds = 6,
        PauseSeconds = 60;

    private double _tellAgainAt;

    public static string SaveFailedText =>
        SaveManager.Instance is { LacksRights: true }
            ? Loc.Get("save_health_no_rights", DataFolder.Path)
            : Loc.Get("save_health_save_failed");

    protected override void Started()
    {
        if (SaveManager.Instance is { LoadHadErrors: true })
            After(DelaySeconds, static () => HudHintToastUI.Instance?.ShowNext(Loc.Get("save_health_load_errors")));
        Listen(SaveManager.Instance?.OnSaveFailed, TellOfFailedSave);
    }

    private void TellOfFailedSave()
    {
        if (Time.RealNow < _tellAgainAt || UnsavedGameUI.Instance is { IsOpen: true })
            return;
        _tellAgainAt = Time.RealNow + PauseSeconds;
        HudHintToastUI.Instance?.ShowNext(SaveFailedText, HoldSeconds);
    }
}
