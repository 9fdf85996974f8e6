/*
 * Makes goods in the refinery and the mini factory, and researches what their recipes need. Refine
 * fills the tank, opens one line, waits and hauls the product away. Manufacture first has the
 * recipe researched, then clears each obstacle that the factory's plan names, through Research or
 * SupplyFactory, until the order can be queued. What it makes stays in the factory's output for a
 * later load.
 */
namespace Quarnby.Bench;

// The refinery, the scientist and the mini factory.
internal partial class CareerPlayer
{
    protected static RefineryController Refinery => RefineryController.All[0];
    protected static ResearchLabManager Lab => ResearchLabManager.Instance!;
    protected static MiniFactoryController Factory => MiniFactoryController.Instance!;

    protected void BuyRefineryAccess()
    {
        Afford(Balance.refineryAccessCost);
        BuyPermitFrom(Scenes.Find<RefineryAccessSeller>()!);
    }

    /// <summary>
    /// At most one upgrade a call: yield is tried only if speed is too dear or refused.
    /// </summary>
    private static bool TryImproveRefinery() =>
        Refinery.HasAccess
        && (
            (CanSpare(2 * Refinery.NextSpeedCost) && Refinery.TryUpgradeSpeed())
            || (CanSpare(2 * Refinery.NextYieldCost) && Refinery.TryUpgradeYield())
        );

    private void Refine(ResourceType product, int units)
    {
        if (!SystemUnlockManager.IsGateOpen(SystemUnlockManager.RefineryAccess))
            BuyRefineryAccess();
        var line = Refinery.GetLine(product)!;
        // Rounds up to whole batches: 25 units at 10 a batch are (25 + 9) / 10 = 3.
        var batches = (units + line.recipe.baseOutputAmount - 1) / line.recipe.baseOutputAmount;
        var intake = Scenes.Find<RefineryIntakeZone>()!;
        // Counts what is already in the tank: 3 batches of 20 need 60, so with 15 there 45 are
        // missing. The truck may need several trips.
        while ((batches * line.recipe.inputAmount) - Refinery.CrudeUnits is > 0 and var missing)
        {
            LoadCrude(missing);
            UnloadIn(intake, intake.OnDrainClicked);
        }
        // The open lines share the time and the crude.
        foreach (var other in Refinery.Lines)
            Refinery.TrySetValve(other, open: other.Product == product);
        // The answers of TrySetValve above are ignored, so a line that is still locked shows up
        // only here.
        Must(Refinery.IsLineUnlocked(Refinery.GetLine(product)), $"make {product}");
        LetPass((batches * Refinery.GetCycleSeconds(line.recipe)) + 5);
        while (Refinery.HasProductToTake(Refinery.GetLine(product)))
        {
            DriveInto(Scenes.Find<RefineryLoadingZone>()!);
            Must(Refinery.LoadVehicle(Refinery.GetLine(product)!, Bed, Bed.Capacity) > 0, $"load the {product}");
            Unload();
        }
        Must(Refinery.TrySetValve(Refinery.GetLine(product), open: false), "close the valve");
    }

    /// <summary>With all that it needs first.</summary>
    private void Research(int entry)
    {
        if (!Lab.HasPermit)
        {
            Afford(Lab.PermitCost);
            DriveUpTo(Scenes.Find<ResearchNpc>()!.Node);
            Must(Lab.TryBuyPermit(out var unsold), "buy the scientist's permit", unsold);
        }
        if (Lab.IsEntryResearched(Lab.EntryAt(entry)!))
            return;
        // Each call finishes one missing entry, with its own prerequisites before it, and then the
        // lab is asked again. A negative index means that none is missing.
        while (Lab.FirstMissingPrerequisite(entry) is >= 0 and var first)
            Research(first);
        // An entry that is already running is neither paid for nor started again, only waited for.
        if (Lab.ActiveEntryIndex != entry)
        {
            Afford(Lab.GetEntryCost(entry));
            Must(Lab.TryStartEntry(entry, out var refusal), $"research {Lab.EntryAt(entry)!.Id}", refusal);
            Skip(WindowSeconds);
        }
        if (worksOn && !_isAtLongJob)
            FollowBranchesUntil(IsDone);
        if (!IsDone())
            LetPass(Lab.PipelineRemainingSeconds);
        WaitFor(IsDone, 5, "the research is done");
        diary.Reward();

        bool IsDone() => Lab.IsEntryResearched(Lab.EntryAt(entry)!);
    }

    /// <summary>With the parts that the factory makes for it first. The goods wait there.</summary>
    private void Manufacture(ResourceType good, int units)
    {
        Research(Lab.FindEntryByRecipe(RecipeCatalog.FindProducer(good)!.id));
        // Rounds up to whole cycles: 10 units at 4 a cycle take 3 cycles and give 12.
        var cycles = (int)MathF.Ceiling((float)units / MiniFactoryController.OutputUnitsPerCycle(Factory.ProducerOf(good)!));
        var plan = new MiniFactoryController.OrderPlan();
        // A failed plan names one thing in the way, a locked part or a missing material. Once that
        // is dealt with, the same order is planned afresh, as the next obstacle may only show
        // then.
        while (Factory.PlanOrder(Factory.ProducerOf(good), cycles, plan) != MiniFactoryController.OrderVerdict.Ok)
            if (plan.lockedPart is { } part)
                Research(Lab.FindEntryByRecipe(part.bookRecipeId));
            else
                SupplyFactory(plan.missingType, plan.missingUnits);
        Must(Factory.TryEnqueue(Factory.ProducerOf(good), cycles, out _, out var refusal), $"order {good}", refusal);
        Skip(WindowSeconds);
        LetPass(Factory.QueueSecondsLeft + 5);
    }

    private void SupplyFactory(ResourceType material, int more)
    {
        // A supply of nothing, or of a material that the factory won't take, would leave the
        // planning loop where it was.
        Must(more > 0 && Factory.AcceptsInput(material), $"supply the factory with {more} {material}");
        Stock(material, more);
        WorkBetween();
        var intake = Scenes.Find<MiniFactoryIntakeZone>()!;
        // Read after WorkBetween, which may have changed the input. With 8 there and 20 more
        // wanted the goal is 28; after a load of 15 the next one is for 5.
        var wanted = Factory.InputUnits(material) + more;
        while (wanted - Factory.InputUnits(material) is > 0 and var missing)
        {
            LoadFromStock(material, missing);
            UnloadIn(intake, intake.OnDrainClicked);
        }
    }
}
