/*
 * Reads the player's place on a net-worth board at intervals and posts news when it has changed
 * and a rival can be named for it. TryCheck asks for the player's own score, ReadNeighbours for
 * the lines around it, and Compare sets them against the place and the list kept from the check
 * before. The first answer only fills that memory. _checking stays true across both requests, so
 * checks do not overlap.
 */
using Quarnby.Wire;

namespace Quarnby;

/// <summary>Makes news of who has passed the player on the world's net-worth board, and of whom he has passed.</summary>
public sealed class CloudRivalsWatcher : Component
{
    private const string IconKey = "rival";

    public bool preferWeeklyBoard = true;
    public float firstCheckDelaySeconds = 45;
    public float checkIntervalSeconds = 240;
    public float minNewsIntervalSeconds = 600;
    public int neighborRadius = 5;

    /// <summary>A greater change of place comes from a board that was emptied.</summary>
    public int sanityRankJump = 20;
    public bool enableDebugLogs;

    private int _prevMyRank;
    private ScoreEntry[] _prevAbove = [];
    /// <summary>
    /// Negative infinity lets the first news pass the interval test.
    /// </summary>
    private double _lastNewsRealtime = double.NegativeInfinity;
    private bool _checking;

    protected override void Started() => Run(CheckSteps());

    /// <summary>
    /// Finds the first of the entries whose player is not in the other list, matched by id so that
    /// a changed name does not count as a new rival. None when all are in both. The name is escaped
    /// because it goes into a news text.
    /// </summary>
    private static string? FirstMissing(ScoreEntry[] entries, ScoreEntry[] from) =>
        entries.ExceptBy(from.Select(static entry => entry.PlayerId), static entry => entry.PlayerId).FirstOrDefault() is { } rival
            ? ChatManager.EscapeRichText(CloudLeaderboardService.ToEntry(rival, isPlayer: false).displayName)
            : null;

    private IEnumerator<Wait> CheckSteps()
    {
        // The wait is at least 5 seconds here and at least 60 between checks, whatever the fields
        // say.
        yield return Wait.RealSeconds(Math.Max(5, firstCheckDelaySeconds));
        while (true)
        {
            TryCheck();
            yield return Wait.RealSeconds(Math.Max(60, checkIntervalSeconds));
        }
    }

    private void TryCheck()
    {
        // A skipped check leaves the kept place as it was, so the next one compares across the
        // whole gap.
        if (_checking || FtueGates.IsTutorialRunning || NewsFeedManager.Instance is null)
            return;
        if (CloudLeaderboardService.Instance is not { IsAvailable: true } service)
            return;
        var isWeekly = preferWeeklyBoard && service.HasWeeklyBoard;
        var board = isWeekly ? service.WeeklyBoardId : service.AllTimeBoardId;
        // Released on each way the requests can end: by the refusal below, or by either answer in
        // ReadNeighbours.
        _checking = true;
        Boards.GetOwnScore(board).Then(own => ReadNeighbours(board, own, isWeekly), _ => _checking = false);
    }

    /// <summary>
    /// Asks for the player's line and neighborRadius lines on both sides. With rank 10 and radius 5
    /// that is 11 lines from offset 5, ranks 5 to 15, of which 5 to 9 are kept as those above. Rank
    /// counts from zero, while Compare and the news count from one, hence the added 1.
    /// </summary>
    private void ReadNeighbours(string board, ScoreEntry own, bool isWeekly) =>
        Boards
            .GetScores(board, limit: (2 * neighborRadius) + 1, offset: own.Rank - neighborRadius)
            .Then(
                page =>
                {
                    _checking = false;
                    if (!IsDestroyed)
                        Compare(
                            own.Rank + 1,
                            [.. page.Entries.Where(entry => entry.PlayerId != own.PlayerId && entry.Rank < own.Rank)],
                            isWeekly
                        );
                },
                refusal =>
                {
                    _checking = false;
                    Note($"Проверка не удалась: {refusal.Reason}");
                }
            );

    private void Compare(int myRank, ScoreEntry[] above, bool isWeekly)
    {
        // The memory is replaced before any test, so a check that ends early below still becomes
        // the base for the next one.
        var (previous, wereAbove) = (_prevMyRank, _prevAbove);
        (_prevMyRank, _prevAbove) = (myRank, above);
        // Places start at 1, so 0 means that nothing has been kept yet.
        if (previous < 1)
            return;
        // With a limit of 20, going from 30 to 50 may still make news, but going to 51 only sets a
        // new base.
        if (Math.Abs(myRank - previous) > sanityRankJump)
        {
            Note($"Скачок ранга {previous}→{myRank} — перебазировка (сброс борда?)");
            return;
        }
        if (Time.RealNow - _lastNewsRealtime < minNewsIntervalSeconds)
            return;
        var label = isWeekly ? Loc.GetOr("news_board_weekly", "в гонке недели") : Loc.GetOr("news_board_alltime", "в мировом рейтинге");
        // A greater number is a worse place. The winner is above now and was not before; the loser
        // was above before and is not now. When nobody fits, nothing is posted and the quiet
        // interval does not start.
        if (myRank > previous && FirstMissing(above, from: wereAbove) is { } winner)
            PostOvertaken(winner, myRank, label);
        else if (myRank < previous && FirstMissing(wereAbove, from: above) is { } loser)
            PostOvertook(loser, myRank, label);
    }

    // The local ranking's news has the key without "world", and other values.
    private void PostOvertaken(string rival, int myRank, string board)
    {
        var body = Loc.GetOr("news_rival_overtaken_world_body", "«{0}» обошёл вас {1}. Ваше место: #{2}.", rival, board, myRank);
        Post(NewsImportance.High, Loc.GetOr("news_rival_overtaken_title", "Вас обогнали!"), body);
        Note($"Новость: обогнал «{rival}» (я #{myRank})");
    }

    private void PostOvertook(string rival, int myRank, string board)
    {
        var body = Loc.GetOr("news_rival_overtook_body", "«{0}» остался позади — вы #{1} {2}!", rival, myRank, board);
        Post(NewsImportance.Normal, Loc.GetOr("news_rival_overtook_title", "Вы обогнали конкурента!"), body);
        Note($"Новость: обогнали «{rival}» (я #{myRank})");
    }

    /// <summary>
    /// Both kinds of news go through here and so share one quiet interval.
    /// </summary>
    private void Post(NewsImportance importance, string title, string body)
    {
        NewsFeedManager.Instance?.Post(NewsCategory.Rival, importance, title, body, IconKey);
        _lastNewsRealtime = Time.RealNow;
    }

    private void Note(string line)
    {
        if (enableDebugLogs)
            Log.Info($"[CloudRivalsWatcher] {line}");
    }
}
