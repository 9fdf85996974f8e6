namespace Quarnby;

/// <summary>Shows the day and the time of the game's world.</summary>
public sealed class GameTimeHudWidget : Component
{
    public Label? timeText;

    private GameTimeManager? _timeManager;
    private int _shownMinutes = -1;

    protected override void Activated() => WhileActive.Listen(LocalizationManager.OnLanguageChanged, Redraw);

    protected override void Frame()
    {
        // Also notices a load or a skip, which pass no single minute.
        _timeManager = _timeManager.Live ?? GameTimeManager.Instance;
        if (_timeManager is { } time && time.TotalMinutesPassed != _shownMinutes)
            Redraw();
    }

    private void Redraw()
    {
        if (_timeManager.Live is not { } time || timeText.Live is not { } text)
            return;
        _shownMinutes = time.TotalMinutesPassed;
        text.Text = Loc.Get("staff_hud_day_time", time.CurrentDay, time.FormattedTimeShort);
    }
}
