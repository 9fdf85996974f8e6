/*
 * Posts one overview of the rivals and then a card for each of the first few, spaced by a short
 * delay. The routine begun in Started waits for the feed and the registry, then for the guide to
 * be over, and only then posts. The feed's CompetitorsIntroduced flag keeps it to once: it is
 * checked before and after the waiting, and set at the end.
 */
namespace Quarnby;

/// <summary>Introduces the rivals in the news, once in a game, when the guide has let the player go.</summary>
public sealed class CompetitorIntroBroadcaster : Component
{
    public int personalCardsCount = 3;
    public float delayBetweenItems = 0.6f;
    public bool waitForFtueCompletion = true;
    public float initialDelay = 2;

    /// <summary>
    /// Without a guide this is false, so the introduction goes on waiting unless
    /// waitForFtueCompletion is off. A missing popup counts as closed.
    /// </summary>
    private static bool IsGuideOver =>
        FtueManager.Instance is { } guide && guide.IsFtueCompleted() && !FtueGates.IsTutorialRunning && guide.Popup is not { IsOpen: true };

    protected override void Started() => Run(IntroduceWhenDue());

    private IEnumerator<Wait> IntroduceWhenDue()
    {
        yield return Wait.Until(static () => NewsFeedManager.Instance is not null && CompetitorRegistry.Instance is not null);
        // Ends the routine early in a game that has had its introduction, instead of polling the
        // guide for nothing.
        if (NewsFeedManager.Instance is not { CompetitorsIntroduced: false })
            yield break;
        // The guide may go on meanwhile, for who chooses a mission right after the first sale.
        do
        {
            while (waitForFtueCompletion && !IsGuideOver)
                yield return Wait.Seconds(1);
            // The delay runs again in full each time the guide turns out to have gone on.
            yield return Wait.Seconds(initialDelay);
        } while (waitForFtueCompletion && !IsGuideOver);
        // Both are read afresh, since the waits may have been long. An empty registry posts
        // nothing and leaves the flag unset.
        if (NewsFeedManager.Instance is { CompetitorsIntroduced: false } feed && CompetitorRegistry.Instance is { Count: > 0 } registry)
            yield return Wait.For(Introduce(feed, registry));
    }

    private IEnumerator<Wait> Introduce(NewsFeedManager feed, CompetitorRegistry registry)
    {
        var overview = Loc.Get("news_intro_overview_body", registry.Count);
        feed.Post(NewsCategory.World, NewsImportance.High, Loc.Get("news_intro_overview_title"), overview, "rival");
        yield return Wait.Seconds(delayBetweenItems);
        // The order of the registry decides who gets a card; with fewer rivals than
        // personalCardsCount, each gets one.
        foreach (var rival in registry.Profiles.Take(personalCardsCount))
        {
            var title = Loc.Get("news_intro_personal_title", rival.companyName);
            feed.Post(NewsCategory.Rival, NewsImportance.Low, title, WordsOf(rival), "rival", rival.GetAccentHex(), rival.profileId);
            yield return Wait.Seconds(delayBetweenItems);
        }
        // Set after the last card, so a routine stopped halfway leaves the introduction due, from
        // its beginning.
        feed.MarkCompetitorsIntroduced();
    }

    private static string WordsOf(CompetitorProfile rival) =>
        rival.PickLocalizedCatchphrase() is { Length: > 0 } saying
            ? Loc.Get("news_intro_personal_body", rival.GetLocalizedCeoName(), saying)
            : Loc.Get("news_intro_personal_body_no_phrase", rival.GetLocalizedCeoName());
}
