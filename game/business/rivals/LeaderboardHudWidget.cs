/*
 * Mirrors LeaderboardManager on the HUD. Refresh reads place, worth and league together and serves
 * the start and changes of league, language or rank, while a change of worth rewrites its own
 * label only. RankChanged also starts a flash of colour and arrow, which CalmDown ends after
 * FlashSeconds.
 */
namespace Quarnby;

/// <summary>The player's league, place and worth on the HUD. It flashes when the place changes, and opens the ranking.</summary>
public sealed class LeaderboardHudWidget : Widget
{
    private const float FlashSeconds = 2;

    public Button widgetButton = null!;
    public Label rankText = null!;
    public Label netWorthText = null!;
    public Image leagueBadge = null!;
    public Image changeArrow = null!;
    public Color positiveChangeColor = Theme.Good;
    public Color negativeChangeColor = Theme.CannotPay;
    public Color normalColor = Color.White;

    protected override void Prepare() => Listen(widgetButton.Clicked, static () => LeaderboardPanelUI.Instance?.Open());

    protected override void Started()
    {
        var ranking = LeaderboardManager.Instance;
        if (ranking is null)
            Log.Warning("[LeaderboardHudWidget] LeaderboardManager.Instance is null after timeout!");
        Listen(ranking?.OnRankChanged, RankChanged);
        Listen(ranking?.OnNetWorthChanged, ShowWorth);
        Listen(ranking?.OnLeagueChanged, LeagueChanged);
        Listen(LocalizationManager.OnLanguageChanged, Refresh);
        Refresh();
    }

    /// <summary>
    /// Clears a flash that was cut short when the widget was switched off.
    /// </summary>
    protected override void Activated() => CalmDown();

    /// <summary>
    /// Millions and billions get one decimal, thousands none: 1,500,000 becomes $1.5M and 45,300
    /// becomes $45K.
    /// </summary>
    public static string FormatMoney(long amount) =>
        amount switch
        {
            >= 1_000_000_000 => $"${amount / 1e9f:F1}B",
            >= 1_000_000 => $"${amount / 1e6f:F1}M",
            >= 1_000 => $"${amount / 1e3f:F0}K",
            _ => $"${amount:N0}",
        };

    public void Refresh()
    {
        // Until the league's info is there, the labels stay as they are.
        if (LeaderboardManager.Instance is not { CurrentLeagueInfo: { } league } ranking)
            return;
        rankText.Text = $"#{ranking.PlayerRank:N0}";
        ShowWorth(ranking.PlayerNetWorth);
        (leagueBadge.Sprite, leagueBadge.Color) = (league.leagueIcon, league.leagueColor);
    }

    private void ShowWorth(long worth) => netWorthText.Text = FormatMoney(worth);

    private void LeagueChanged(LeagueType old, LeagueType league) => Refresh();

    private void RankChanged(int old, int rank)
    {
        // Comes before the check below, so the number is right even if the widget is inactive and
        // no flash is shown.
        Refresh();
        if (rank == old || !IsActiveAndEnabled)
            return;
        // A smaller number is a better place: going from 12 to 9 shows the good colour and the
        // upward arrow.
        rankText.Color = changeArrow.Color = rank < old ? positiveChangeColor : negativeChangeColor;
        changeArrow.ShowOrHide(Icons.Get(rank < old ? "arrow_up" : "arrow_down"));
        widgetButton.Node.Rect.Punch(0.1f, 0.45f);
        // Drops the pending CalmDown of an earlier flash, so it has to come before After.
        // Otherwise a second change one second later would be calmed after one second instead of
        // two.
        StopRoutines();
        After(FlashSeconds, CalmDown);
    }

    private void CalmDown() => (rankText.Color, changeArrow.IsEnabled) = (normalColor, false);
}
