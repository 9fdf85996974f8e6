/*
 * Shows the ranking in a window and keeps it current while open. Open and Refresh make the manager
 * count and rank anew, while its signals only lead to Redraw, which reads what is there. Redraw
 * fills the summary, the progress and the rows in one go, so they show the same state of the
 * table. Frame adds the portraits afterwards.
 */
namespace Quarnby;

/// <summary>The player's place and league, the way to the next one, and the richest companies.</summary>
public sealed class LeaderboardPanelUI : WindowPanel<LeaderboardPanelUI>
{
    public Label playerCompanyNameText = null!;
    public Label playerRankText = null!;
    public Label playerNetWorthText = null!;
    public Label playerLeagueText = null!;
    public Label playerLeagueRewardText = null!;
    public Image playerLeagueIcon = null!;
    public Node progressSection = null!;
    public Image progressSlider = null!;
    public Label progressText = null!;
    public Label nextLeagueText = null!;
    public Label nextLeagueRewardText = null!;
    public RowList<LeaderboardRowUI> rows = null!;
    public int maxVisibleRows = 12;
    public Color playerRowColor = new(0.2f, 0.6f, 0.2f, 0.5f);
    public Color normalRowColor = new(0.2f, 0.2f, 0.2f, 0.5f);

    /// <summary>
    /// The next row to get its portrait. It needn't go back, because a row goes on showing faces
    /// once told to.
    /// </summary>
    private int _facesShown;

    // One portrait a frame: taken all at once, they would hold up the first opening.
    protected override void Frame()
    {
        if (_facesShown < rows.Count && IsOpen)
            rows[_facesShown++].ShowFace();
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        var ranking = LeaderboardManager.Instance;
        events.Listen(ranking?.OnRankChanged, RankChanged);
        events.Listen(ranking?.OnLeagueChanged, LeagueChanged);
        events.Listen(ranking?.OnNetWorthChanged, WorthChanged);
    }

    /// <summary>With what it takes, on two lines.</summary>
    public static string NameNext(LeagueInfo league) =>
        Loc.Get("leaderboard_next_league", league.displayName, FormatMoney(league.minNetWorth));

    /// <summary>
    /// The first arm that fits wins, so the larger units must stand first: 1,500,000 becomes
    /// $1.50M. Amounts under a thousand, negative ones included, are written out.
    /// </summary>
    public static string FormatMoney(long amount) =>
        amount switch
        {
            >= 1_000_000_000 => $"${amount / 1e9f:F2}B",
            >= 1_000_000 => $"${amount / 1e6f:F2}M",
            >= 1_000 => $"${amount / 1e3f:F1}K",
            _ => $"${amount:N0}",
        };

    public void Open()
    {
        ShowWindow();
        Refresh();
    }

    /// <summary>Has the player's worth counted first.</summary>
    public void Refresh()
    {
        if (LeaderboardManager.Instance is not { } ranking)
        {
            Log.Error("[LeaderboardPanelUI] LeaderboardManager.Instance is NULL!");
            return;
        }
        // The manager signals a rank or league only when it has changed, so the redraw below can't
        // be left to the signals.
        ranking.ForceUpdate();
        Redraw();
    }

    private void RankChanged(int old, int rank) => Redraw();

    private void WorthChanged(long worth) => Redraw();

    private void LeagueChanged(LeagueType old, LeagueType league)
    {
        Redraw();
        // Only a rise is celebrated. A repeated signal brings the same league twice and just
        // redraws.
        if (league > old)
            playerLeagueIcon.Rect.Punch(0.3f, 0.6f);
    }

    private void Redraw()
    {
        // Until the player has an entry and a league, the window keeps what it showed before.
        if (LeaderboardManager.Instance is not { PlayerData: not null, CurrentLeagueInfo: { } league } ranking)
            return;
        ShowSummary(ranking, league);
        ShowProgress(ranking);
        // The player's colour appears only if the player is among the richest that fit, 12 by
        // default.
        rows.Show(
            ranking.GetTopCompetitors(maxVisibleRows),
            (row, entry) => row.Setup(entry, entry.isPlayer ? playerRowColor : normalRowColor)
        );
    }

    private void ShowSummary(LeaderboardManager ranking, LeagueInfo league)
    {
        playerCompanyNameText.Text = ranking.PlayerDisplayName;
        playerRankText.Text = $"#{ranking.PlayerRank:N0}";
        playerNetWorthText.Text = FormatMoney(ranking.PlayerNetWorth);
        playerLeagueText.Text = league.displayName;
        playerLeagueRewardText.Text = league.rewardDescription;
        (playerLeagueIcon.Sprite, playerLeagueIcon.Color) = (league.leagueIcon, league.leagueColor);
    }

    private void ShowProgress(LeaderboardManager ranking)
    {
        // There is none above the top league, and the whole section is then hidden.
        var next = ranking.GetNextLeague();
        progressSection.IsActive = next is not null;
        if (next is null)
            return;
        // A share from 0 to 1 of the way between two thresholds: with 1.5 and 15 million, a worth
        // of 4,875,000 gives 0.25, shown as 25 percent.
        var progress = ranking.GetProgressToNextLeague();
        progressSlider.FillAmount = progress;
        progressText.Text = Percents.Of(Maths.Round(progress * 100));
        nextLeagueText.Text = NameNext(next);
        nextLeagueRewardText.Text = next.rewardDescription;
    }
}
