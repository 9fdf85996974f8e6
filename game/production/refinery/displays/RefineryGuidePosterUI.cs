namespace Quarnby;

/// <summary>The figures on the poster at the gate: what access costs, and what a first batch takes and gives.</summary>
public sealed class RefineryGuidePosterUI : RefinerySign
{
    public RefineryRecipe recipe = new()
    {
        inputAmount = 10,
        baseOutputAmount = 20,
        processTimeMultiplier = 4.75f,
    };
    public float baseCycleSeconds = 120;
    public Label? accessText,
        batchText,
        batchInText,
        batchOutText;

    public RefineryGuidePosterUI() => (visibleDistance, autoBillboard) = (60, false);

    protected override void Refresh()
    {
        var minutes = Math.Max(1, (int)MathF.Ceiling(recipe.processTimeMultiplier * baseCycleSeconds / 60));
        accessText.Show(Loc.GetOr("refinery_poster_access", "Доступ к НПЗ: ${0:N0}", GameBalanceConfig.Instance.refineryAccessCost));
        batchText.Show(
            Loc.GetOr(
                "refinery_poster_s4_desc",
                "1 партия: нефть ×{0} → бензин ×{1}. Время — около {2} мин.",
                recipe.inputAmount,
                recipe.baseOutputAmount,
                minutes
            )
        );
        batchInText.Show($"{recipe.inputAmount}");
        batchOutText.Show($"{recipe.baseOutputAmount}");
    }
}
