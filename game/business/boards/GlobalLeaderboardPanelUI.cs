/*
 * Shows the weekly or the all-time board in a window, with lines from CloudLeaderboardService.
 * Opening and changing tabs go through ShowBoard, which sets _weeklyMode and calls Refresh; the
 * answer reaches OnFetched, which draws the lines or a status. An answer is compared with
 * _weeklyMode first, so one for a tab that has been left is dropped.
 */
namespace Quarnby;

/// <summary>The world's richest players, of this week and of all time, and the player's own place.</summary>
public sealed class GlobalLeaderboardPanelUI : WindowPanel<GlobalLeaderboardPanelUI>
{
    /// <summary>
    /// Indexes into the tab bar, so they must follow the order of its tabs.
    /// </summary>
    private const int WeeklyTab = 0,
        AllTimeTab = 1;

    public TabBar tabs = null!;
    public Button refreshButton = null!;
    public ScrollView scroll = null!;
    public RowList<GlobalLeaderboardRowUI> rows = null!;
    public Node status = null!;
    public Image statusIcon = null!;
    public Label statusText = null!;

    /// <summary>None before the first opening.</summary>
    private bool? _weeklyMode;

    public Label titleText => window.title;
    public Button weeklyTabButton => tabs.tabs[WeeklyTab];
    public Button allTimeTabButton => tabs.tabs[AllTimeTab];

    protected override void Prepare()
    {
        Listen(refreshButton.Clicked, Refresh);
        Listen(weeklyTabButton.Clicked, ShowWeekly);
        Listen(allTimeTabButton.Clicked, ShowAllTime);
    }

    public void Open()
    {
        ShowWindow();
        // Later openings keep the last tab. The first takes the weekly board if there is one, and
        // the all-time board if there is none or the service is absent.
        ShowBoard(_weeklyMode ?? CloudLeaderboardService.Instance is { HasWeeklyBoard: true });
    }

    public void Toggle() => Toggle(Open);

    public void ShowWeekly()
    {
        // Before the first opening the mode is null, which is not true either, so the board is
        // loaded; a click on the tab already shown does nothing.
        if (_weeklyMode is not true)
            ShowBoard(weekly: true);
    }

    public void ShowAllTime()
    {
        if (_weeklyMode is not false)
            ShowBoard(weekly: false);
    }

    public void Refresh()
    {
        if (CloudLeaderboardService.Instance is not { IsAvailable: true } service)
        {
            // Shows the offline status at once and asks for a sign-in. Its end is not awaited
            // here, so lines need another Refresh.
            OnFetched(null);
            GameServicesManager.Instance?.InitAsync();
            return;
        }
        ShowStatus("clock", BoardTexts.Loading);
        var asked = _weeklyMode;
        service.FetchTop(
            asked is true,
            entries =>
            {
                if (asked == _weeklyMode)
                    OnFetched(entries);
            }
        );
    }

    public void OnFetched(IReadOnlyList<CloudLeaderboardService.GlobalEntry>? entries)
    {
        // The window may have been closed while the request was under way.
        if (!IsOpen)
            return;
        // Null and an empty list both clear the rows. The status tells them apart: null is a
        // failure, empty is a board without scores.
        rows.Show(entries ?? [], static (row, entry) => row.SetData(entry));
        if (entries is null)
            ShowStatus("cloud", BoardTexts.Offline);
        else if (entries.Count == 0)
            ShowStatus("trophy", BoardTexts.Empty);
        else
            status.IsActive = false;
    }

    private void ShowBoard(bool weekly)
    {
        _weeklyMode = weekly;
        tabs.Select(weekly ? WeeklyTab : AllTimeTab);
        scroll.Offset = Vector2.Zero;
        Refresh();
    }

    private void ShowStatus(string icon, string text)
    {
        status.IsActive = true;
        (statusIcon.Sprite, statusText.Text) = (Icons.Get(icon), text);
    }
}
