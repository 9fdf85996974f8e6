/*
 * Lets a named rival act on some days and carries the result into the ranking and the news.
 * DayStarted decides whether anything happens and starts a routine, which picks the rival, then an
 * action by his personality, then an amount. The worth changes first, the news is posted next, and
 * the ranking is updated last. A scandal takes the amount away; the other actions add it.
 */
namespace Quarnby;

/// <summary>On most days one of the named rivals does something that moves his worth and makes the news.</summary>
public sealed class CompetitorActionEngine : Manager<CompetitorActionEngine>
{
    public float actionChancePerDay = 0.75f;
    /// <summary>
    /// The last day without an action: with 1, day 2 is the first that can bring one.
    /// </summary>
    public int skipFirstDays = 1;
    public long newWellMin = 50_000,
        newWellMax = 500_000;
    public long scandalMin = 30_000,
        scandalMax = 300_000;
    public long buyLandMin = 20_000,
        buyLandMax = 100_000;

    /// <summary>
    /// Handed to PickRandomExcept so that the same rival seldom acts twice running. It is null
    /// until the first action.
    /// </summary>
    private CompetitorProfile? _lastActor;

    protected override void Started() => Listen(GameTimeManager.Instance?.OnDayStarted, DayStarted);

    /// <summary>
    /// Thousands are cut by whole division and millions get one decimal: 49,999 becomes 49k$ and
    /// 2,500,000 becomes 2.5M$.
    /// </summary>
    public static string FormatMoney(long amount) =>
        amount switch
        {
            >= 1_000_000 => $"{amount / 1e6f:F1}M$",
            >= 1_000 => $"{amount / 1_000}k$",
            _ => $"{amount}$",
        };

    private void DayStarted(int day)
    {
        if (IsActiveAndEnabled && day > skipFirstDays && !FtueGates.IsTutorialRunning && Chance.Of(actionChancePerDay))
            Run(ActAfterTheMorningsNews());
    }

    private IEnumerator<Wait> ActAfterTheMorningsNews()
    {
        // Two frames let the other handlers of the new day post their news first.
        yield return Wait.Frames(2);
        if (NewsFeedManager.Instance is not { } feed || CompetitorRegistry.Instance?.PickRandomExcept(_lastActor) is not { } actor)
            yield break;
        _lastActor = actor;
        var action = ChooseAction(actor.personality);
        var amount = DrawAmount(action);
        // Gain stops at its floor of 1000, so a scandal can cost a poor rival less than the sum in
        // the news.
        LeaderboardManager
            .Instance?.GetCompetitorByProfileId(actor.profileId)
            ?.Gain(action == CompetitorActionType.PublicScandal ? -amount : amount);
        Report(feed, actor, action, FormatMoney(amount));
        LeaderboardManager.Instance?.ForceUpdate();
    }

    private static CompetitorActionType ChooseAction(CompetitorPersonality personality)
    {
        // The shares of wells and scandals; land gets the rest, 0.35 for an aggressive rival. A
        // pair must not add up to more than 1.
        var (well, scandal) = personality switch
        {
            CompetitorPersonality.Aggressive => (0.5f, 0.15f),
            CompetitorPersonality.Cunning => (0.2f, 0.55f),
            CompetitorPersonality.Conservative => (0.45f, 0.1f),
            CompetitorPersonality.Reckless => (0.4f, 0.4f),
            _ => (0.4f, 0.3f),
        };
        // One draw serves both comparisons. For a cunning rival, below 0.2 is a well, from there
        // to 0.75 a scandal, and above that land. A second draw would distort these shares.
        var draw = Chance.Value;
        return draw < well ? CompetitorActionType.NewWell
            : draw < well + scandal ? CompetitorActionType.PublicScandal
            : CompetitorActionType.BuyLand;
    }

    private long DrawAmount(CompetitorActionType action)
    {
        var (least, most) = action switch
        {
            CompetitorActionType.NewWell => (newWellMin, newWellMax),
            CompetitorActionType.PublicScandal => (scandalMin, scandalMax),
            _ => (buyLandMin, buyLandMax),
        };
        // Drawn as a float and cut to whole money. Whole numbers stay exact in a float up to
        // 16,777,216, far above the default bounds.
        return (long)Chance.Range((float)least, most);
    }

    private static void Report(NewsFeedManager feed, CompetitorProfile actor, CompetitorActionType action, string amount)
    {
        if (action == CompetitorActionType.NewWell)
            Post(NewsImportance.Normal, "rig", "news_rival_new_well_title", "news_rival_new_well_body");
        else if (action == CompetitorActionType.PublicScandal)
            Post(NewsImportance.High, "crisis", "news_rival_scandal_title", "news_rival_scandal_body");
        else
            Post(NewsImportance.Normal, "rival", "news_rival_buy_land_title", "news_rival_buy_land_body");

        void Post(NewsImportance importance, string icon, string titleKey, string bodyKey)
        {
            var body = Loc.Get(bodyKey, amount);
            // A rival without a catchphrase gets the plain body, with no quote line.
            if (actor.PickLocalizedCatchphrase() is { Length: > 0 } saying)
                body += "\n" + Loc.Get("news_rival_quote_format", saying, actor.GetLocalizedCeoName());
            feed.Post(
                NewsCategory.Rival,
                importance,
                Loc.Get(titleKey, actor.companyName),
                body,
                icon,
                actor.GetAccentHex(),
                actor.profileId
            );
        }
    }
}
