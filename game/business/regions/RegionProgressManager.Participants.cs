/*
 * Simulates the other participants and ranks the player among them. Deliveries come from TickBots
 * while the game runs, from CatchUpBots for the time away and from AddOtherPlayersBarrels on
 * request; all three end in DeliverByAnyBot, which books the barrels. It checks no limit itself,
 * so callers first make sure that bots can deliver and cap the amount at what the goal still
 * lacks. Tiers and completion are looked at after the booking. The bots outlive a cycle:
 * PrepareBots creates them once and later only clears their cycle figures.
 */
namespace Quarnby;

// The simulated crowd, and the player's place in it.
public sealed partial class RegionProgressManager
{
    private const int MostNameDraws = 9,
        MostBulkPicks = 5,
        MostOfflineTicks = 5000;
    private const float IntervalWithoutRegion = 8,
        ShortestMeanInterval = 0.1f;

    public bool botSimulationEnabled = true;
    public bool offlineSimulationEnabled = true;
    public float maxOfflineCatchupHours = 8;
    /// <summary>
    /// An upper limit; the feed's capacity and the number of ticks can lower it.
    /// </summary>
    public int offlineFeedSampleCount = 6;

    private List<RegionBotSaveData> _bots = [];
    private float _botTickTimer,
        _currentBotInterval;

    public IReadOnlyList<RegionBotSaveData> Bots => _bots;
    /// <summary>
    /// The player is the one added.
    /// </summary>
    public int TotalParticipants => _bots.Count + 1;

    private bool CanBotsDeliver => IsExtracting && _bots.Count > 0;

    /// <summary>A tie counts in the player's favour.</summary>
    public int GetPlayerRank()
    {
        // Only bots strictly ahead count: with bots at 900 and 500 and the player at 500, the rank
        // is 2. GetTop agrees, because its sort is stable and the player is put in first.
        var rank = 1;
        foreach (var bot in _bots)
            if (bot.contributionThisCycle > PlayerContribution)
                rank++;
        return rank;
    }

    /// <summary>The best of this cycle; everybody for a count below 1.</summary>
    public List<RegionLeaderboardEntry> GetTop(int count) =>
        [
            .. _bots
                .Select(static bot => new RegionLeaderboardEntry(bot.name, bot.contributionThisCycle, isPlayer: false, 0))
                .Prepend(new(PlayerName, PlayerContribution, isPlayer: true, 0))
                .OrderByDescending(static entry => entry.contribution)
                .Select(static (entry, place) => entry with { rank = place + 1 })
                .Take(count > 0 ? count : int.MaxValue),
        ];

    /// <summary>Spreads the amount over a few participants.</summary>
    public void AddOtherPlayersBarrels(long amount)
    {
        // Capped so that the total can't pass the goal.
        amount = Math.Min(amount, Remainder);
        if (amount < 1 || !CanBotsDeliver)
            return;
        var picks = Draw((1, Math.Min(_bots.Count, MostBulkPicks)));
        var share = amount / picks;
        // The last pick takes what the division leaves: 1,000 over 3 picks gives 333, 333 and 334.
        // The same bot may be picked more than once.
        for (var pick = 1; pick <= picks; pick++)
            AddActivity(DeliverByAnyBot(pick < picks ? share : amount - (share * (picks - 1)), Now));
        AfterDelivery();
    }

    private void PrepareBots(RegionData region)
    {
        // Lifetime totals are left alone.
        foreach (var bot in _bots)
            (bot.contributionThisCycle, bot.rank) = (0, 0);
        if (_bots.Count > 0 || region.BotNamesPool is not { Count: > 0 } pool)
            return;
        var used = new HashSet<int>();
        for (var i = 0; i < region.BotCount; i++)
        {
            var name = pool[DrawUnused(pool.Count, used)];
            // Names beyond the pool's size get a rising suffix: with 100 names, bot 100 ends in _2
            // and bot 101 in _3.
            _bots.Add(new() { name = i < pool.Count ? name : $"{name}_{i - pool.Count + 2}", isOnline = true });
        }
    }

    /// <summary>Gives up after some draws, so two may share a name.</summary>
    private static int DrawUnused(int count, HashSet<int> used)
    {
        var index = Chance.Range(0, count);
        // At most nine draws, the first included. Once every index is used, redrawing is pointless
        // and the first draw stands.
        for (var draws = 1; draws < MostNameDraws && used.Contains(index) && used.Count < count; draws++)
            index = Chance.Range(0, count);
        used.Add(index);
        return index;
    }

    /// <summary>
    /// The pattern doesn't match null, so without a region the fixed interval applies.
    /// </summary>
    private void DrawBotInterval() =>
        _currentBotInterval = Region?.BotTickIntervalSeconds is var (min, max) ? Chance.Range(min, max) : IntervalWithoutRegion;

    /// <summary>
    /// Needs a region, and gives 0 or less once the goal is full.
    /// </summary>
    private long DrawBatch() => Math.Min(Draw(Region!.BotBatchSizeRange), Remainder);

    private RegionActivityEvent DeliverByAnyBot(long amount, long at)
    {
        var bot = Chance.Pick(_bots);
        bot.contributionThisCycle += amount;
        bot.lifetimeBarrels += amount;
        // The cycle's total and the bot's own figures must grow together, or the ranking would no
        // longer add up to the progress.
        _cycle.currentBarrels += amount;
        return new(bot.name, amount, at, isCurrentPlayer: false);
    }

    private void TickBots()
    {
        if (!botSimulationEnabled || !CanBotsDeliver)
            return;
        _botTickTimer += Time.Delta;
        if (_botTickTimer < _currentBotInterval)
            return;
        // Time beyond the interval is dropped, so a long frame causes one delivery and not
        // several.
        _botTickTimer = 0;
        DrawBotInterval();
        var batch = DrawBatch();
        if (batch <= 0)
            return;
        // Marks this time as simulated, so a later catch-up doesn't count it again. Max keeps the
        // mark from going back with the clock.
        _cycle.lastSimulatedUnix = Math.Max(_cycle.lastSimulatedUnix, Now);
        AddActivity(DeliverByAnyBot(batch, Now));
        AfterDelivery();
    }

    /// <summary>What the others produced while the game was closed. Tiers are awarded after all of it, by the rank then.</summary>
    private void CatchUpBots(long now)
    {
        if (!offlineSimulationEnabled || !CanBotsDeliver)
            return;
        var elapsed = now - _cycle.lastSimulatedUnix;
        var window = Math.Min(elapsed, (long)(maxOfflineCatchupHours * SecondsPerHour));
        var (min, max) = Region!.BotTickIntervalSeconds;
        // Ten hours away are cut to the usual 8, or 28,800 seconds; a range of 8 to 20 averages
        // 14, which makes 2,057 ticks. The floor on the mean avoids dividing by zero.
        var ticks = (int)Math.Min(window / Math.Max((min + max) / 2, ShortestMeanInterval), MostOfflineTicks);
        // Leaves before the mark is moved, so short absences add up until they are worth a tick. A
        // clock set back ends here too, with a negative window.
        if (ticks < 1)
            return;
        // Moved to now even if the window was cut; the time beyond the limit is given up.
        _cycle.lastSimulatedUnix = now;
        var before = CurrentBarrels;
        var samples = RunOfflineTicks(ticks, now - window, window);
        samples.ForEach(AddActivity);
        Note($"Away {elapsed} s, counted {window} s: {ticks} ticks, +{CurrentBarrels - before}, {samples.Count} samples, {CurrentBarrels}");
        // Tiers come first, so the last tier is awarded before the cycle is closed.
        CheckTiers();
        CheckCompletion();
    }

    /// <summary>Gives a few of the deliveries for the feed, spread evenly over the time.</summary>
    private List<RegionActivityEvent> RunOfflineTicks(int ticks, long from, long seconds)
    {
        var wanted = Math.Clamp(Math.Min(offlineFeedSampleCount, activityFeedCapacity), 0, ticks);
        var samples = new List<RegionActivityEvent>(wanted);
        for (var tick = 0; tick < ticks && Remainder > 0; tick++)
        {
            var delivery = DeliverByAnyBot(DrawBatch(), from);
            // With 2,057 ticks and 6 samples, every 342nd tick is kept and dated to the middle of
            // its sixth of the time. If none are wanted, the first test fails and the division by
            // zero is never reached.
            if (samples.Count < wanted && tick % (ticks / wanted) == 0)
                samples.Add(delivery with { timestampUnix = from + (long)((samples.Count + 0.5f) / wanted * seconds) });
        }
        return samples;
    }
}
