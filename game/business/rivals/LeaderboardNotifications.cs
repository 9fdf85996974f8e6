/*
 * Turns the ranking's signals into a short message with a title, a colour and sometimes a sound.
 * Started subscribes to them, each handler picks its texts, and they all meet in Show, which fills
 * the plate and starts ComeAndGo to fade it in and out.
 */
namespace Quarnby;

/// <summary>The plate that tells of overtaking. A new one cuts off the one before.</summary>
public sealed class LeaderboardNotifications : Widget
{
    public Node notificationRoot = null!;
    public Label notificationTitle = null!;
    public Label notificationMessage = null!;
    public AlphaGroup canvasGroup = null!;
    public SoundClip? overtakenSound;
    public SoundClip? overtookSound;
    public float displayDuration = 4;
    public float fadeInDuration = 0.3f;
    public float fadeOutDuration = 0.5f;
    public Color positiveColor = Theme.Good;
    public Color negativeColor = Theme.CannotPay;
    public Color neutralColor = Theme.Gold;

    protected override void Activated() => notificationRoot.IsActive = false;

    protected override void Started()
    {
        var ranking = LeaderboardManager.Instance;
        Listen(ranking?.OnOvertakenByCompetitor, Overtaken);
        Listen(ranking?.OnOvertookCompetitor, Overtook);
        Listen(ranking?.OnRankChanged, RankChanged);
    }

    public void TestOvertakenNotification() => Overtaken(new() { companyName = "Test Company", netWorth = 100_000 });

    public void TestOvertookNotification() => Overtook(new() { companyName = "Test Company", netWorth = 50_000 });

    /// <summary>
    /// A clip that is already assigned wins; otherwise it is fetched by name at first need and
    /// kept.
    /// </summary>
    private SoundClip? UpSound => overtookSound ??= GameSfx.GetClip("leaderboard_up");
    private SoundClip? DownSound => overtakenSound ??= GameSfx.GetClip("leaderboard_down");

    private void Overtaken(CompetitorData rival) =>
        Show(Loc.Get("leaderboard_overtaken_title"), Loc.Get("leaderboard_overtaken_desc", rival.companyName), negativeColor, DownSound);

    private void Overtook(CompetitorData rival) =>
        Show(Loc.Get("leaderboard_overtook_title"), Loc.Get("leaderboard_overtook_desc", rival.companyName), positiveColor, UpSound);

    private void RankChanged(int old, int rank)
    {
        // Only a climb into a better block of a hundred is told: 1040 to 998 goes from 10 to 9,
        // while 950 to 910 stays in 9. Equal ranks, as in a repeated signal, stop here too.
        if (rank / 100 >= old / 100)
            return;
        // Blocks beyond place 1000 pass the test above but bring no message.
        if (rank <= 100)
            Show(Loc.Get("leaderboard_top100_title"), Loc.Get("leaderboard_top100_desc", rank), positiveColor, UpSound);
        else if (rank <= 1000)
            Show(Loc.Get("leaderboard_progress_title"), Loc.Get("leaderboard_progress_desc", rank), neutralColor, null);
    }

    private void Show(string title, string message, Color color, SoundClip? sound)
    {
        // A message that comes at such a time is dropped, not kept for later.
        if (FtueGates.IsTutorialRunning || !IsActiveAndEnabled)
            return;
        notificationTitle.Show(title, color);
        notificationMessage.Text = message;
        notificationRoot.IsActive = true;
        GameSfx.Play2DClip(sound);
        // Without this the earlier run would go on and hide the new message before its time.
        StopRoutines();
        Run(ComeAndGo());
    }

    private IEnumerator<Wait> ComeAndGo()
    {
        canvasGroup.FadeTo(1, fadeInDuration, from: 0).With(Ease.Linear);
        // The wait has to cover the fade as well: 0.3 + 4 seconds, then 0.5 for going out, so the
        // plate is gone after 4.8.
        yield return Wait.RealSeconds(fadeInDuration + displayDuration);
        canvasGroup.FadeTo(0, fadeOutDuration).With(Ease.Linear);
        yield return Wait.RealSeconds(fadeOutDuration);
        notificationRoot.IsActive = false;
    }
}
