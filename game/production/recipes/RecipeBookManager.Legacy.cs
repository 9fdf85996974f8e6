/*
 * Pays out, in money, what an old save still holds of copies, scraps and milestone offers.
 * LoadFromSave keeps a filtered copy in _legacy if it is worth anything, and ScheduleLegacyRefund
 * then starts a routine that waits a frame. ApplyLegacyRefund empties the field, adds the money
 * and saves. Until then GetSaveData writes the leftovers back, so closing the game early loses
 * nothing.
 */
namespace Quarnby;

// Recipes once came as copies, scraps and offers at milestones. What an old save still holds of them is paid out, once.
public sealed partial class RecipeBookManager
{
    private const string RefundSource = "recipe_legacy_refund";

    /// <summary>What is still to be paid for. It stays in the save until the money is there in its place.</summary>
    private RecipeBookSaveData? _legacy;
    /// <summary>
    /// Not null while a payment waits, which keeps a load and an activation from starting two.
    /// </summary>
    private Routine? _refundRoutine;

    /// <summary>
    /// Leftovers worth 0 become null, so the next save drops them.
    /// </summary>
    private static RecipeBookSaveData? LegacyWorthPaying(RecipeBookSaveData record) =>
        CopyLegacy(record) is var legacy && CalculateLegacyRefund(legacy) > 0 ? legacy : null;

    private static RecipeBookSaveData CopyLegacy(RecipeBookSaveData record)
    {
        // Zip stops at the shorter list, so an id without a count falls away. The catalog check is
        // what lets CalculateLegacyRefund use Get(id)! later.
        var copies = (record.copyIds ?? [])
            .Zip(record.copyCounts ?? [], static (id, count) => (id, count))
            .Where(static copy => RecipeCatalog.IsBookRecipe(copy.id) && copy.count > 0)
            .ToList();
        // Scraps come out with one count per tier: [3, -1] becomes [3, 0, 0, 0].
        return new()
        {
            copyIds = copies.ConvertAll(static copy => copy.id),
            copyCounts = copies.ConvertAll(static copy => copy.count),
            scraps =
            [
                .. Enumerable.Range(0, RecipeCatalog.TierCount).Select(tier => Math.Max(0, record.scraps?.ElementAtOrDefault(tier) ?? 0)),
            ],
            milestoneOffers = [.. record.milestoneOffers?.OfType<RecipeMilestoneOfferSave>() ?? []],
        };
    }

    private static long CalculateLegacyRefund(RecipeBookSaveData legacy) =>
        legacy.copyIds.Zip(legacy.copyCounts, static (id, count) => LegacyRefundPerUnit(RecipeCatalog.Get(id)!.tier) * count).Sum()
        + legacy.scraps.Select(static (count, tier) => LegacyRefundPerUnit((RecipeTier)tier) * count).Sum()
        + legacy.milestoneOffers.Sum(static offer => LegacyRefundPerUnit(MilestoneTier(offer.level)));

    /// <summary>
    /// Rounded per unit, before the count multiplies it: 50 percent of a cost of 25 is 12.5,
    /// rounded to the even 12, so ten copies pay 120.
    /// </summary>
    private static long LegacyRefundPerUnit(RecipeTier tier) =>
        (long)MathF.Round(GameBalanceConfig.Instance.recipeLegacyRefundPercent / 100f * ResearchCatalog.GetRecipeCost(tier));

    private static RecipeTier MilestoneTier(int level) =>
        level >= RequiredProfessionLevel(RecipeTier.Legendary) ? RecipeTier.Legendary
        : level >= RequiredProfessionLevel(RecipeTier.Master) ? RecipeTier.Master
        : RecipeTier.Craft;

    private void ScheduleLegacyRefund()
    {
        if (_legacy is not null && _refundRoutine is null && IsActiveAndEnabled)
            _refundRoutine = Run(RefundNextFrame());
    }

    private IEnumerator<Wait> RefundNextFrame()
    {
        yield return Wait.Frame;
        _refundRoutine = null;
        ApplyLegacyRefund();
    }

    private void ApplyLegacyRefund()
    {
        // Without a wallet the leftovers stay, for the next activation or load to try again.
        if (_legacy is null || PlayerWallet.Instance is not { } wallet)
            return;
        var amount = (int)Math.Min(int.MaxValue, CalculateLegacyRefund(_legacy));
        // Must be empty before QuickSave, or the save would hold the leftovers beside the money
        // and pay them again.
        _legacy = null;
        wallet.AddMoneyUntracked(amount);
        EconomyAnalytics.EarnPending(RefundSource, null);
        SaveManager.Instance?.QuickSave();
        if (amount > 0)
            AnnounceRefund(amount);
    }

    private static void AnnounceRefund(int amount)
    {
        AnalyticsManager.Track(RefundSource, AnalyticsParam.Of("money", amount));
        var title = Loc.GetOr("recipe_legacy_refund_title", "Свёртки рецептов закрыты");
        var body = Loc.GetOr(
            "recipe_legacy_refund_body",
            "Рецепты теперь исследуются в лаборатории. За копии и обрывки рецептов возвращено {0}.",
            ResearchInfo.Money(amount)
        );
        if (NewsFeedManager.Instance is { } news)
            news.Post(NewsCategory.Self, NewsImportance.High, title, body, "mission");
        else
            HudHintToastUI.Instance?.ShowNext(body);
    }
}
