namespace Quarnby.Bench;

// The refinery, the scientist and the mini factory.
internal sealed partial class CareerPlayer
{
    private static RefineryController Refinery => RefineryController.All[0];
    private static ResearchLabManager Lab => ResearchLabManager.Instance!;
    private static MiniFactoryController Factory => MiniFactoryController.Instance!;

    private void Refine(int gasoline)
    {
        Afford(Balance.refineryAccessCost);
        BuyPermitFrom(Scenes.Find<RefineryAccessSeller>()!);
        var line = Refinery.GetLine(ResourceType.Gasoline)!;
        var batches = (gasoline + line.recipe.baseOutputAmount - 1) / line.recipe.baseOutputAmount;
        var intake = Scenes.Find<RefineryIntakeZone>()!;
        while ((batches * line.recipe.inputAmount) - Refinery.CrudeUnits is > 0 and var missing)
        {
            LoadCrude(missing);
            UnloadIn(intake, intake.OnDrainClicked);
        }
        Must(Refinery.TrySetValve(line, open: true), "open the valve");
        StayAway((batches * Refinery.GetCycleSeconds(line.recipe)) + 5);
        DriveInto(Scenes.Find<RefineryLoadingZone>()!);
        Must(Refinery.LoadVehicle(Refinery.GetLine(ResourceType.Gasoline)!, Bed, Bed.Capacity) > 0, "load the gasoline");
        Unload();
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
        while (Lab.FirstMissingPrerequisite(entry) is >= 0 and var first)
            Research(first);
        Afford(Lab.GetEntryCost(entry));
        Must(Lab.TryStartEntry(entry, out var refusal), $"research {Lab.EntryAt(entry)!.Id}", refusal);
        Skip(WindowSeconds);
        StayAway(Lab.RemainingSeconds);
        WaitFor(() => Lab.IsEntryResearched(Lab.EntryAt(entry)!), 5, "the research is done");
    }

    /// <summary>Of materials only. The goods wait in the factory.</summary>
    private void Manufacture(ResourceType good, int units)
    {
        Research(Lab.FindEntryByRecipe(RecipeCatalog.FindProducer(good)!.id));
        var recipe = Factory.ProducerOf(good)!;
        var cycles = (int)MathF.Ceiling((float)units / MiniFactoryController.OutputUnitsPerCycle(recipe));
        foreach (var (material, _) in recipe.InputLines)
            SupplyFactory(material, cycles * MiniFactoryController.UnitsNeeded(recipe, material));
        Must(Factory.TryEnqueue(recipe, cycles, out _, out var refusal), $"order {good}", refusal);
        Skip(WindowSeconds);
        StayAway(Factory.QueueSecondsLeft + 5);
    }

    private void SupplyFactory(ResourceType material, int units)
    {
        Stock(material, units - Factory.InputUnits(material));
        var intake = Scenes.Find<MiniFactoryIntakeZone>()!;
        while (units - Factory.InputUnits(material) is > 0 and var missing)
        {
            LoadFromStock(material, missing);
            UnloadIn(intake, intake.OnDrainClicked);
        }
    }
}
