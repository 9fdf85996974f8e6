/*
 * Checks the lab's rules mostly by calling its manager directly, with little use of the window.
 * The constructor gives each test a fixed purse, 100 gems and the research permit, so prices and
 * refunds can be asserted as exact sums. Start tries to buy an entry and returns the refusal text
 * or null, while Running loads a save with one research under way and a queue behind it. Kills
 * then show what is kept in the save and how time away is counted.
 */
using Quarnby.Staging;
using static Quarnby.ResearchLabManager.ProjectState;
using static Quarnby.ResearchTree;
using static Quarnby.Tests.Lab;

namespace Quarnby.Tests;

public sealed class ResearchRulesTests : IDisposable
{
    private const int Purse = 5_000_000;

    private readonly Stage _stage = Stage.NewGame();

    private static PlayerWallet Wallet => PlayerWallet.Instance!;

    public ResearchRulesTests()
    {
        Wallet.SetMoney(Purse);
        Wallet.SetGems(100);
        SystemUnlockManager.Instance!.NotifyPermitBought(SystemUnlockManager.ResearchPermit);
    }

    public void Dispose() => _stage.Dispose();

    /// <returns>The refusal, if any.</returns>
    private static string? Start(string id) => Manager.TryStartEntry(Manager.FindEntryById(id), out var error) ? null : error ?? "?";

    /// <summary>
    /// Loading sets the state without a payment, so the purse stays as it was. With secondsLeft at
    /// 0 the research is already due when it is loaded.
    /// </summary>
    private static void Running(string productId, long secondsLeft, params string[] queue) =>
        Manager.LoadFromSave(
            new()
            {
                activeTargetInt = (int)Get(productId)!.product,
                endUnix = GameClock.UtcNowUnix + secondsLeft,
                queueIds = [.. queue],
            }
        );

    /// <summary>
    /// The pause comes first because the question is not tapped the moment it opens.
    /// </summary>
    private void Confirm()
    {
        _stage.Run(0.7);
        _stage.Tap("Confirm");
    }

    [Fact]
    public void The_tree_is_sound_and_every_node_has_its_texts_and_a_picture()
    {
        Assert.Equal("", Validate());
        Assert.Equal(Nodes.Select(static node => node.id), Manager.Entries.Select(static entry => entry.Id));
        Assert.All(Manager.Entries.Skip(1), entry => Assert.NotNull(ResearchInfo.Icon(entry)));
        Assert.All(ResearchCatalog.Unlocks, unlock => Assert.True(Loc.Has(unlock.TitleKey) && Loc.Has(unlock.DescKey)));
        // A result equal to the raw descRu field would mean that the project has no localised
        // description.
        Assert.All(Manager.Projects, project => Assert.NotEqual(project.descRu, ResearchLabManager.GetDesc(project)));
        // Half a minute reads as 1 and not 0, two and a half minutes read as 2, and full hours
        // drop the minutes.
        Assert.Equal(["1 min", "2 min", "1 h 30 min", "3 h"], new float[] { 30, 150, 5400, 10_800 }.Select(ResearchInfo.Duration));
    }

    [Fact]
    public void What_waits_for_a_cancelled_entry_is_refunded_with_it()
    {
        // Forge is granted for nothing, so the sums below hold only what is bought here.
        Manager.GrantUnlock(ResearchCatalog.Get(Forge)!);
        Assert.Null(Start("rcp_pipes"));
        Assert.StartsWith("Research first", Start("rcp_tin_plate"));
        Assert.Null(Start("rcp_gears"));
        // Accepted now because gears, which it needs, is queued ahead of it. With pipes active,
        // these two fill both places of the queue.
        Assert.Null(Start("rcp_tin_plate"));
        Assert.Equal("The queue is full: 2 of 2", Start("rcp_nails"));
        // Quarry is researched at once on payment, so the full queue doesn't stop it.
        Assert.Null(Start(Quarry));
        Assert.Equal(Researched, StateOf(Quarry));

        var earned = Wallet.LifetimeEarned;
        Assert.True(Manager.TryCancelQueued(Manager.FindEntryById("rcp_gears"), out var refunded));
        // Tin plate can't stay without gears, so 160,000 covers both and the queue is empty. The
        // 50,000 still gone paid for what was kept, and a refund doesn't count as money earned.
        Assert.Equal((160_000, 0, Purse - 50_000, earned), (refunded, Manager.QueueCount, Wallet.Money, Wallet.LifetimeEarned));
    }

    [Fact]
    public void Each_queued_research_starts_when_the_one_before_it_ended()
    {
        Assert.All([Diesel, Hfo, Bitumen], id => Assert.Null(Start(id)));
        _stage.Kill(away: TimeSpan.FromHours(2));
        _stage.Run(0.1);
        Assert.Equal([Researched, Researched, InProgress], new[] { Diesel, Hfo, Bitumen }.Select(StateOf));
        // What is left of the two hours after Diesel and Hfo counts towards Bitumen. The range
        // allows two seconds for the run itself.
        Assert.InRange(Manager.RemainingSeconds, (35 * 60) - 2, 35 * 60);
    }

    [Fact]
    public void What_was_opened_in_another_way_is_refunded_once()
    {
        Assert.All([Diesel, Forge], id => Assert.Null(Start(id)));
        // Opens both entries that were paid for, the active and the queued one, so both prices
        // must come back. The kill afterwards shows that loading doesn't refund them again.
        KnowEverything();
        _stage.Run(0.6);
        _stage.Kill();
        _stage.Run(0.6);
        Assert.Equal((Purse, false, 0), (Wallet.Money, Manager.IsResearching, Manager.QueueCount));
    }

    [Fact]
    public void A_queue_in_a_save_loses_what_can_not_wait()
    {
        // The root is already known, "nothing" is no entry, Diesel is the active one and Forge
        // stands twice, so a single Forge is left.
        Running(Diesel, 60, RootId, "nothing", Diesel, Forge, Forge);
        Assert.Equal([Forge], Manager.GetSaveData().queueIds);
    }

    /// <summary>
    /// Forty minutes cost 20 gems. A video takes thirty off, so the remaining ten cost 5, and with
    /// only twenty minutes to go it ends the wait and nothing is charged.
    /// </summary>
    [Theory]
    [InlineData(40 * 60, false, 80)]
    [InlineData(40 * 60, true, 95)]
    [InlineData(20 * 60, true, 100)]
    public void A_speed_up_costs_only_what_a_video_has_left_of_the_wait(int secondsLeft, bool watchesVideo, int gemsLeft)
    {
        Running(Diesel, secondsLeft, Hfo);
        // The question is opened before the video is applied, so the price has to be worked out
        // afresh on confirming.
        Manager.RequestSpeedUpWithGems();
        if (watchesVideo)
            Assert.True(Manager.ApplyAdSkip());
        Confirm();
        _stage.Kill();
        Assert.Equal((gemsLeft, Researched, InProgress), (Wallet.Gems, StateOf(Diesel), StateOf(Hfo)));
        // Hfo starts its full 45 minutes only when Diesel is finished, less the few seconds the
        // test takes.
        Assert.InRange(Manager.RemainingSeconds, (45 * 60) - 3, 45 * 60);
    }

    [Fact]
    public void A_video_shortens_nothing_that_has_ended_meanwhile()
    {
        Running(Diesel, 0);
        // The skip is refused because no wait is left, yet the ended research is still counted as
        // done.
        Assert.Equal((false, Researched), (Manager.ApplyAdSkip(), StateOf(Diesel)));
    }

    [Fact]
    public void A_legendary_recipe_needs_its_level_and_is_not_paid_for_twice()
    {
        var saw = Manager.FindEntryByRecipe("chainsaw");
        // With the parts known, the level is what still stands in the way.
        foreach (var part in (string[])["small_engine", "saw_chain", "casing"])
            RecipeBookManager.Instance!.Grant(part, "test");
        Assert.False(Manager.RequestBuyForGems(saw, out var error));
        Assert.Contains("level 50", error);

        ProfessionManager.Instance!.DebugSetLevel(ProfessionType.Wood, 50);
        Wallet.SetGems(500);
        // Refused even with the level and the money there, since this recipe is bought with gems.
        Assert.NotNull(Start("rcp_chainsaw"));
        Assert.True(Manager.RequestBuyForGems(saw, out _));
        // The recipe arrives by another way while the question is still open, so confirming must
        // take no gems.
        RecipeBookManager.Instance!.Grant("chainsaw", "test");
        Confirm();
        Assert.Equal(500, Wallet.Gems);
    }
}
