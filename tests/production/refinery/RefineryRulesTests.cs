using Quarnby.Content;

namespace Quarnby.Tests;

public sealed class RefineryRulesTests : IDisposable
{
    private readonly Run _run = new(withGame: true);
    private readonly RefineryController _plant;
    private readonly List<int> _completed = [];

    // Batches of 120 s: 1 crude to 8 gasoline, and 2 crude to 5 diesel.
    public RefineryRulesTests()
    {
        // The clock stands at a whole second: one that ticked between the save and the return would be worked too.
        var now = GameClock.UtcNow.AddSeconds(2);
        Time.DeviceClock = () => now;
        _run.Scene.Add("Lab").Add<ResearchLabManager>().MarkResearched(ResourceType.Diesel);
        _plant = _run
            .Scene.Add("Refinery")
            .Add<RefineryController>(static r =>
                r.recipeCatalog = [
                    new() { recipeId = "a" },
                    new()
                    {
                        recipeId = "b",
                        inputAmount = 2,
                        outputResource = ResourceType.Diesel,
                        baseOutputAmount = 5,
                    },
                ]
            );
        _plant.OnRecipeCompleted.Join((_, units) => _completed.Add(units));
    }

    private RefineryLine A => _plant.Lines[0];
    private RefineryLine B => _plant.Lines[1];

    public void Dispose() => _run.Dispose();

    private void ComeBack(int awaySeconds, int crude, long boostSeconds, params RefineryLineSaveData[] lines)
    {
        var saved = GameClock.UtcNowUnix - awaySeconds;
        _plant.LoadFromSave(
            new()
            {
                lastSaveUnixTime = saved,
                boostUntilUnix = boostSeconds > 0 ? saved + boostSeconds : 0,
                crudeUnits = crude,
                lines = [.. lines],
            }
        );
        Assert.Equal((saved, 0), (_plant.GetSaveData().lastSaveUnixTime, _completed.Count));
        Run.Frames(1);
    }

    private static RefineryLineSaveData Open(string id, float? elapsed = null, int stored = 0) =>
        new()
        {
            recipeId = id,
            valveOpen = true,
            cycleActive = elapsed is not null,
            elapsedSeconds = elapsed ?? 0,
            stored = stored,
        };

    [Theory]
    [InlineData(600, 3, 0, new[] { 8, 8, 8, 8 })]
    [InlineData(230, 3, 0, new[] { 8, 8 })]
    [InlineData(-500, 3, 0, new int[0])]
    [InlineData(600, 9, 300, new[] { 12, 12, 12, 8, 8 })]
    public void Time_away_is_worked_batch_by_batch(int away, int crude, int boost, int[] batches)
    {
        ComeBack(away, crude, boost, Open("a", elapsed: 20));
        Assert.Equal(batches, _completed);
    }

    [Fact]
    public void Running_lines_share_the_time_and_a_closed_valve_only_pauses()
    {
        ComeBack(600, 50, 0, Open("a"), Open("b"));
        Assert.Equal((2, 2), (A.completedCycles, B.completedCycles));
        Assert.Equal(120, _plant.GetLineRemainingRealSeconds(A), 0.5);
        _plant.ToggleValve(B);
        var (a, b) = (A.elapsedSeconds, B.elapsedSeconds);
        Run.Frames(50);
        Assert.Equal((true, b), (B.cycleActive, B.elapsedSeconds));
        Assert.Equal(a + (50 * Time.Delta), A.elapsedSeconds, 0.01);
    }

    [Fact]
    public void What_finds_no_room_waits_until_product_is_taken()
    {
        ComeBack(600, 9, 0, Open("a", elapsed: 0, stored: 98));
        Assert.Equal(
            (100, 6, 9, RefineryController.LineState.Full),
            (A.stored, A.pendingOutput, _plant.CrudeUnits, _plant.GetLineState(A))
        );
        Assert.Empty(_completed);
        A.stored = 50;
        _plant.NotifyPadChanged(A);
        Run.Frames(1);
        Assert.Equal((56, true), (A.stored, A.cycleActive));
        Assert.Equal([6], _completed);
    }

    [Fact]
    public void A_boost_that_came_while_nothing_ran_goes_to_one_batch_however_late()
    {
        _plant.ApplyAdBoost();
        var record = _plant.GetSaveData();
        record.lastSaveUnixTime -= 250;
        (record.boostUntilUnix, record.crudeUnits, record.lines) = (1, 3, [Open("a"), Open("b")]);
        _plant.LoadFromSave(record);
        Assert.True(_plant.IsBoostOwed);
        Run.Frames(1);
        Assert.Equal([12, 5], _completed);
        Assert.False(_plant.IsBoostOwed);
    }

    [Fact]
    public void The_replay_ends_after_its_last_step()
    {
        GameBalanceConfig.Instance.refineryProductCapacityBase = int.MaxValue;
        A.recipe.processTimeMultiplier = 0;
        ComeBack(86_400, 9_000, 0, Open("a"));
        Assert.Equal(RefineryController.MaxOfflineSteps, A.completedCycles);
    }

    [Fact]
    public void Of_two_records_the_busier_counts_with_the_best_upgrades()
    {
        RefinerySaveData first = new() { speedLevel = 2, crudeUnits = 10 },
            second = new() { yieldLevel = 3, crudeUnits = 500 };
        Assert.Same(second, RefineryController.FindSaveEntry([first, second, new() { refineryId = "other", crudeUnits = 900 }], null));
        Assert.Equal((2, 3), (second.speedLevel, second.yieldLevel));
        Assert.False(RefineryController.SaveShowsActivity(_plant.GetSaveData()));
        Assert.True(RefineryController.SaveShowsActivity(new() { hub = [new() { amount = 1 }] }));
    }

    [Fact]
    public void The_best_batch_of_every_recipe_fits_into_the_first_store()
    {
        _plant.yieldLevelIndex = _plant.YieldLevelCount - 1;
        Assert.All(
            RefineryRecipes.Make(),
            recipe => Assert.InRange(_plant.GetEffectiveOutputAmount(recipe, true), 1, _plant.ProductCapacity)
        );
    }

    [Theory]
    [InlineData(75, "1:15")]
    [InlineData(3725, "1:02:05")]
    [InlineData(-5, "0:00")]
    public void Times_read_like_a_clock(int seconds, string text) => Assert.Equal(text, RefineryEconomy.Clock(seconds));
}
