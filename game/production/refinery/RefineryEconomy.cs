namespace Quarnby;

/// <summary>What a refinery earns and how long its crude lasts, and how such figures are written.</summary>
public static class RefineryEconomy
{
    public static int UnitPrice(ResourceType type) => ProductPriceService.Instance?.GetPrice(type) ?? 0;

    public static long BatchValue(RefineryController refinery, RefineryLine line) =>
        (long)refinery.GetLineBatchOutput(line) * UnitPrice(line.Product);

    /// <summary>A batch against the crude that it takes, sold as it is.</summary>
    public static float ValueRatio(RefineryController refinery, RefineryLine line) =>
        (long)line.recipe.inputAmount * UnitPrice(line.recipe.inputResource) is > 0 and var input
            ? (float)BatchValue(refinery, line) / input
            : 0;

    public static long IncomePerHour(RefineryController refinery) => (long)PerHour(refinery, line => BatchValue(refinery, line));

    /// <summary>−1 while no crude is used.</summary>
    /// <param name="lastBatch">What is left starts none of the running lines again.</param>
    public static float CrudeSecondsLeft(RefineryController refinery, out bool lastBatch)
    {
        var used = PerHour(refinery, static line => line.recipe.inputAmount);
        lastBatch = used > 0 && refinery.Lines.Where(refinery.IsLineRunning).All(line => refinery.CrudeUnits < line.recipe.inputAmount);
        return used > 0 ? (float)(3600.0 * refinery.CrudeUnits / used) : -1;
    }

    public static string Money(long amount) => Dollars.Of(amount);

    public static string Clock(int totalSeconds) => TimeText.Clock(totalSeconds);

    public static string Duration(float seconds)
    {
        var minutes = WholeMinutes(seconds);
        return minutes < 60
            ? Loc.GetOr("refinery3_time_min", "{0} мин", minutes)
            : Loc.GetOr("refinery3_time_hm", "{0} ч {1} мин", minutes / 60, minutes % 60);
    }

    /// <summary>At least one.</summary>
    internal static int WholeMinutes(float seconds) => Math.Max(1, Maths.Round(seconds / 60));

    /// <summary>How full a bar is.</summary>
    internal static float Share(int units, int capacity) => capacity < 1 ? 0 : Maths.Clamp01((float)units / capacity);

    private static double PerHour(RefineryController refinery, Func<RefineryLine, long> perBatch) =>
        refinery
            .Lines.Where(refinery.IsLineRunning)
            .Sum(line => 3600.0 * perBatch(line) / (refinery.RunningLineCount * (double)refinery.GetCycleSeconds(line.recipe)));
}
