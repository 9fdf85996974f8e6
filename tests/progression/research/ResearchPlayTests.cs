/*
 * Plays the research lab through its window as a player would, by walking up to the scientist,
 * tapping and pressing keys, and lets waits pass by restarting or killing the stage with time
 * away. Results are checked where they are used, in refinery lines, factory recipes and zone
 * permits, as well as in the lab's own states. Works gives that outside view, while Order and
 * Research from Lab do most of the buying. The static properties look their objects up at each
 * use, so they can be read again after a restart.
 */
using Quarnby.Staging;
using static Quarnby.ResearchLabManager.ProjectState;
using static Quarnby.ResearchTree;
using static Quarnby.Tests.Lab;

namespace Quarnby.Tests;

public sealed class ResearchPlayTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static PlayerWallet Wallet => PlayerWallet.Instance!;
    private static ResearchLabPanelUI Window => ResearchLabPanelUI.Instance!;
    private static RefineryController Plant => RefineryController.All[0];
    private static RefineryLine DieselLine => Plant.GetLine(ResourceType.Diesel)!;
    private static WorkstationRecipe[] FactoryRecipes => Resources.Load<WorkstationRecipe[]>(WorkstationRecipe.FactoryRecipes)!;

    public void Dispose() => _stage.Dispose();

    /// <summary>Asked of those who use the result, not of the lab.</summary>
    private static bool Works(ResearchLabManager.ResearchEntry entry) =>
        entry switch
        {
            { project: { } project } => Plant.IsLineUnlocked(Plant.GetLine(project.target)),
            { recipe: { } recipe } => FactoryRecipes
                .Where(made => made.bookRecipeId == recipe.id)
                .Select(MiniFactoryController.IsRecipeUnlocked)
                .Distinct()
                .Single(),
            { unlock.kind: ResearchUnlockKind.Permit } => HarvestZoneController
                .All.Single(zone => zone.PermitUnlockId == entry.id)
                .HasPermit,
            _ when ResearchCatalog.TryGetLine(entry.unlock, out var line) => MiniFactoryLineUtil.IsResearched(line),
            _ => StateOf(Diesel) != LockedPermit,
        };

    /// <summary>
    /// The spot is given in the scientist's own space, so it holds however the scientist is placed
    /// or turned. The pause before the key lets the game notice where the player now stands.
    /// </summary>
    private void TalkToScientist(Key key)
    {
        PlayerInteraction.Local!.Node.Position = ResearchNpc.First!.Node.ToWorld(new(0, 0.2f, 1.6f));
        _stage.Run(0.5);
        _stage.Press(key);
        _stage.Run(0.5);
        Assert.True(Window.IsOpen);
    }

    /// <summary>
    /// The wait after each key lets a window or question opened by one key be ready for the next.
    /// </summary>
    private void Press(params Key[] keys)
    {
        foreach (var key in keys)
        {
            _stage.Press(key);
            _stage.Run(0.6);
        }
    }

    /// <summary>What is read from the right is kept with its numbers turned.</summary>
    [Fact]
    public void In_Arabic_the_price_below_a_card_reads_forward()
    {
        LocalizationManager.Instance!.SetLanguage("ar");
        Window.Open();
        _stage.Run(0.5);
        var permit = Scenes.FindAll<ResearchTreeNodeUI>().Single(static card => card.NodeId == RootId);
        Assert.True(permit.stateText.IsRightToLeft);
        // The permit costs 50,000, which turned round is 000,05; \D accepts any group separator.
        Assert.Matches(@"000\D05", permit.stateText.Text);
    }

    [Fact]
    public void Two_are_queued_and_one_cancelled_and_after_two_hours_the_refinery_makes_diesel()
    {
        string[] ordered = [Diesel, Petrochem, Hfo];
        // Diesel starts at once while Petrochem and Hfo wait behind it. Only Petrochem is
        // cancelled later, so only its price is due back.
        var (costs, refund) = (Manager.PermitCost + ordered.Sum(CostOf), CostOf(Petrochem));
        var money = _stage.Earn(costs);
        // The refusal before any research gives the same call at the end its meaning.
        Assert.False(Plant.TrySetValve(DieselLine, open: true));
        TalkToScientist(Key.E);
        _stage.Tap("BuyResearchPermit");
        foreach (var id in ordered)
            _stage.Order(id);
        Assert.Equal(money - costs, Wallet.Money);
        // A double click spares the one that moves up.
        _stage.Tap("Unqueue1");
        _stage.Tap("Unqueue1");
        _stage.Run(0.1);
        Assert.StartsWith("Taken out of the queue", Window.message.text.Text);

        _stage.Kill(away: TimeSpan.FromHours(2));
        _stage.Run(1);
        // A second kill with no time away shows that the refund and the two news items are not
        // given again on the next load.
        _stage.Kill();
        _stage.Run(1);
        Assert.Equal((money - costs + refund, false), (Wallet.Money, Manager.IsResearching));
        Assert.Equal([Researched, Available, Researched], new[] { Diesel, Petrochem, Hfo }.Select(StateOf));
        Assert.Equal(2, NewsFeedManager.Instance!.GetSaveData().items.Count(static item => item.title == "Research complete!"));

        var filled = Plant.GetSaveData();
        // Crude for just one cycle is put in through the save, enough for the hour away to yield
        // diesel.
        filled.crudeUnits = DieselLine.recipe.inputAmount;
        Plant.LoadFromSave(filled);
        Assert.True(Plant.TrySetValve(DieselLine, open: true));
        _stage.Restart(away: TimeSpan.FromHours(1));
        _stage.Run(0.5);
        Assert.True(Plant.HasProductToTake(DieselLine));
    }

    private static int CostOf(string nodeId) => Manager.GetEntryCost(Manager.FindEntryById(nodeId));

    [Fact]
    public void Every_node_can_be_reached_and_opens_what_was_shut_before()
    {
        // Money, levels and gems for the whole tree take weeks.
        Wallet.SetMoney(Enumerable.Range(0, Manager.Entries.Count).Sum(Manager.GetEntryCost));
        // Some entries also ask for a level: the chainsaw recipe, for one, is refused until the
        // wood profession has level 50.
        foreach (var profession in (ProfessionType[])[ProfessionType.Oil, ProfessionType.Mine, ProfessionType.Wood])
            ProfessionManager.Instance!.DebugSetLevel(profession, 50);
        Wallet.SetGems(Enumerable.Range(0, Manager.Entries.Count).Sum(Manager.GetEntryGemsCost));
        var bought = 0;
        // Takes the first available node until there is none. A node that can't be reached ends
        // the loop early and shows up as a wrong count of purchases.
        while (Manager.Entries.FirstOrDefault(static entry => StateOf(entry.id) == Available) is { } next)
        {
            // Asking before and after the purchase catches a node whose effect was open already as
            // well as one that opens nothing.
            Assert.False(Works(next), next.id);
            _stage.Order(next.id);
            if (ResearchLabManager.IsGemEntry(next))
            {
                // Entries sold for gems put a question first, and its button is tapped only after
                // a short wait.
                _stage.Run(0.7);
                _stage.Tap("Confirm");
            }
            // Ends the running research without its wait, so the nodes behind it can become
            // available for the next round.
            Manager.DebugCompleteActive();
            Assert.True(Works(next), next.id);
            bought++;
        }
        // The progress and gems below are read after a kill, so they must have come through the
        // save. No gems are left because exactly the sum of the gem prices was given.
        _stage.Kill();
        Manager.GetProgress(-1, out var done, out _);
        // The three belt machines are open from the start.
        Assert.Equal((Manager.Entries.Count - 3, Manager.Entries.Count, 0), (bought, done, Wallet.Gems));
    }

    [Fact]
    public void A_gamepad_buys_the_permit_starts_a_research_and_finishes_it_for_gems()
    {
        Wallet.SetMoney(300_000);
        Wallet.SetGems(10);
        TalkToScientist(Key.GamepadWest);
        Press(Key.GamepadLeftShoulder, Key.GamepadLeft, Key.GamepadSouth);
        // The pad's moves decide which card is chosen, so its id is read from the window instead
        // of being named here.
        var chosen = Manager.Entries[Window.detail.Index].id;
        Press(Key.GamepadNorth);
        Assert.Equal(InProgress, StateOf(chosen));
        Press(Key.GamepadLeftShoulder, Key.GamepadRight, Key.GamepadRight, Key.GamepadSouth, Key.GamepadEast);
        Assert.Equal((Researched, 0, false), (StateOf(chosen), Wallet.Gems, Window.IsOpen));
    }

    [Fact]
    public void Who_lacks_the_gems_to_finish_is_led_to_the_shop_and_back_to_the_question()
    {
        Wallet.SetMoney(225_000);
        Wallet.SetGems(0);
        _stage.Research(RootId);
        _stage.Order(Diesel);
        Press(Key.G);
        _stage.Tap(Loc.Get("econ_shop_title"));
        _stage.Run(0.6);
        Assert.True(GemShopPanelUI.Instance!.IsOpen);
        Wallet.AddGems(10);
        // Closing the shop has to bring the question back by itself; its Confirm can now be paid
        // with the ten gems just added.
        Press(Key.Escape);
        _stage.Tap("Confirm");
        Assert.Equal((Researched, 0, true), (StateOf(Diesel), Wallet.Gems, Window.IsOpen));
    }

    [Fact]
    public void A_factory_without_any_research_opens_on_a_simple_recipe()
    {
        // DistinctBy keeps the first recipe met for each line, so the order of the loaded array
        // decides which ones are checked.
        var firstOfEachLine = FactoryRecipes.DistinctBy(MiniFactoryController.LineOf);
        Assert.All(firstOfEachLine, static recipe => Assert.Equal(RecipeTier.Simple, MiniFactoryController.DefOf(recipe)!.tier));
    }

    [Fact]
    public void A_locked_card_leads_to_what_comes_first_and_a_short_purse_is_told_the_rest()
    {
        Wallet.SetMoney(49_999);
        _stage.Order(Hfo);
        // The button on Hfo's locked card moves the window to the root, whose permit has to be
        // bought first.
        Assert.Equal(RootId, Manager.Entries[Window.detail.Index].id);
        _stage.Tap("BuyResearchPermit");
        // With 49,999 against a price of 50,000 the message names the missing dollar, and the
        // purse is left as it was.
        Assert.Equal(("$1 short", 49_999), (Window.message.text.Text, Wallet.Money));

        Wallet.SetMoney(50_000);
        _stage.Research(RootId);
        _stage.Order(Hfo);
        // With the permit bought, the same button leads one step further along the path, to
        // Diesel.
        Assert.Equal(Diesel, Manager.Entries[Window.detail.Index].id);
    }

    [Fact]
    public void A_video_takes_half_an_hour_off_and_the_result_is_shown_on_the_map()
    {
        Wallet.SetMoney(225_000);
        _stage.Research(RootId);
        _stage.Order(Diesel);
        _stage.Tap(nameof(RewardedPointId.TimerSkip));
        // The video takes time of its own, so the state is polled while the game runs instead of
        // being read right after the tap.
        _stage.RunUntil(static () => StateOf(Diesel) == Researched);
        _stage.Run(1);
        // Once the research is done, this button shows its result: the map marks the refinery and
        // the window closes.
        _stage.Tap("ResearchAction");
        Assert.Equal((Plant.Node, false), (MinimapUI.Instance!.GetDynamicMarkerTarget(), Window.IsOpen));
    }

    [Fact]
    public void A_save_from_before_the_lab_keeps_and_finishes_what_it_made_but_starts_no_more()
    {
        // Builds a save in which the diesel line is at work although nothing has been researched:
        // valve open, a cycle running and 7 already stored.
        var record = Plant.GetSaveData();
        var line = record.lines.Single(static saved => saved.recipeId == DieselLine.RecipeId);
        record.crudeUnits = 40;
        line.valveOpen = true;
        line.cycleActive = true;
        line.stored = 7;
        Plant.LoadFromSave(record);
        _stage.Restart(away: TimeSpan.FromHours(5));
        _stage.Run(3);

        Assert.Equal((40, false), (Plant.CrudeUnits, Plant.IsLineUnlocked(DieselLine)));
        // Only the running cycle is finished, which adds one output to the 7, and the 40 crude
        // stay untouched. Packs on the pad are added because product may have left the store by
        // then.
        Assert.Equal(7 + Plant.GetEffectiveOutputAmount(DieselLine.recipe), DieselLine.stored + DieselLine.PadPackCount);
        Assert.True(
            Scenes.FindAll<RefineryLineVisual>().Single(static visual => visual.product == ResourceType.Diesel).builtRoot!.IsActive
        );
    }

    [Fact]
    public void An_order_from_before_the_lab_is_finished_by_the_factory()
    {
        var factory = MiniFactoryController.Instance!;
        factory.DebugAddAllInputs(20);
        var record = factory.GetSaveData();
        // The job is written straight into the save, since the recipe itself is still locked, as
        // the last assertion shows.
        record.jobs.Add(new() { recipeId = "pipes", cyclesLeft = 3 });
        factory.LoadFromSave(record);
        _stage.Restart(away: TimeSpan.FromHours(1));
        _stage.Run(0.5);

        // Looked up again, so that the game after the restart is read and not an object from
        // before it.
        factory = MiniFactoryController.Instance!;
        Assert.Equal((3, false), (factory.OutputTotal, MiniFactoryController.IsRecipeUnlocked(factory.GetRecipeById("pipes"))));
    }

    [Fact]
    public void A_locked_line_of_the_refinery_leads_to_its_node()
    {
        // Lifts the refinery's access requirement, so that only the lines' own research lock
        // matters here.
        Plant.requireAccess = false;
        Plant.OpenPanel();
        _stage.Run(0.5);
        _stage.Tap("Research");
        Assert.Equal((true, ResearchLabManager.EntryKind.Resource), (Window.IsOpen, Manager.Entries[Window.detail.Index].kind));
    }
}
