namespace Quarnby.Bench;

// What the scientist can find out beside the spine: always the cheapest, while he works on nothing else.
internal partial class CareerPlayer
{
    private static int SpareGems => Wallet.Gems - (IsLegendaryRecipeNext() ? ResearchLabManager.LegendaryGemsCost : 0);

    /// <summary>It costs at most half of what he has. −1 for none.</summary>
    private static int NextResearch()
    {
        if (!Lab.HasPermit || Lab.IsResearching)
            return -1;
        var open = Enumerable.Range(0, Lab.Entries.Count).Where(IsOpenToResearch).Where(static entry => IsWithinMeans(entry)).ToList();
        return open.Count == 0 ? -1 : open.MinBy(Lab.GetEntryCost);
    }

    private static bool IsOpenToResearch(int entry) => Lab.GetEntryState(entry) == ResearchLabManager.ProjectState.Available;

    private static bool IsLegendaryRecipeNext() =>
        Lab.HasPermit && Enumerable.Range(0, Lab.Entries.Count).Any(static entry => Lab.IsEntryForGems(entry) && IsOpenToResearch(entry));

    private static bool IsWithinMeans(int entry) =>
        Lab.IsEntryForGems(entry) ? Wallet.HasGems(Lab.GetEntryGemsCost(entry)) : CanSpare(2 * Lab.GetEntryCost(entry));

    private void StartNextResearch()
    {
        var (entry, refusal) = (NextResearch(), (string?)null);
        if (Lab.IsEntryForGems(entry))
        {
            Must(Lab.RequestBuyForGems(entry, out refusal), "ask for a legendary recipe", refusal);
            Tap("Confirm");
            Must(Lab.IsEntryResearched(Lab.EntryAt(entry)!), "learn a legendary recipe");
        }
        else
            Must(Lab.TryStartEntry(entry, out refusal), $"research {Lab.EntryAt(entry)!.Id}", refusal);
        diary.Count("entries researched by choice");
        diary.Reward();
        Skip(WindowSeconds);
    }
}
