/*
 * Shortens or skips research for gems or a watched video. The gem requests note what was asked and
 * at what price, and their callbacks, CompleteGemPurchase and CompleteSpeedUp, run after payment,
 * so each compares the lab with those notes and returns gems when the deal no longer holds.
 * ApplyAdSkip moves EndUnix directly. Endings of the running entry go through CompleteActive, so
 * the queue moves on as usual.
 */
using static Quarnby.AnalyticsParam;

namespace Quarnby;

// What gems and videos buy. Both answer late, so each answer checks that what was asked for still holds.
public sealed partial class ResearchLabManager
{
    public const string LegendaryGemsSource = "research_legendary";

    /// <summary>True when the question was put; the purchase follows its answer.</summary>
    public bool RequestBuyForGems(int entryIndex, out string? error)
    {
        if (!IsEntryForGems(entryIndex))
            return Refused(UnknownProject, out error);
        if (!IsAvailable(entryIndex, out error))
            return false;
        if (HardCurrencyConfirmUI.Instance is not { } dialog)
        {
            Log.Warning("[ResearchLabManager] HardCurrencyConfirmUI нет в сцене — легендарный рецепт купить нечем.");
            return Refused(NotNow, out error);
        }
        // The price is fixed here, so the amount shown is the amount a refusal gives back.
        var (entry, price) = (_entries[entryIndex], LegendaryGemsCost);
        var question = Loc.GetOr(
            "research_legend_confirm_desc",
            "«{0}» — изучить сразу и навсегда. Делается на минизаводе, линия «{1}».",
            GetEntryTitle(entry),
            MiniFactoryLineUtil.LocalizedName(entry.recipe!.line)
        );
        var title = Loc.GetOr("research_legend_confirm_title", "Легендарный рецепт");
        dialog.Show(title, question, price, () => CompleteGemPurchase(entry.id, price), source: LegendaryGemsSource);
        return true;
    }

    public int GetSpeedUpGemsCost() =>
        IsResearching ? GemSpeedUpHelper.GetSpeedUpPrice(RemainingSeconds / 60f, Balance.researchSpeedUpGemsPerMinute) : 0;

    public void RequestSpeedUpWithGems()
    {
        if (!IsResearching)
            return;
        // Kept for CompleteSpeedUp, which needs all three to tell whether the same research still
        // runs and whether its end has moved.
        var (asked, charged, end) = (_active, GetSpeedUpGemsCost(), EndUnix);
        GemSpeedUpHelper.RequestSpeedUp(
            Loc.GetOr("research_speedup_title", "Ускорить исследование"),
            Loc.GetOr("research_speedup_desc", "Мгновенно завершить «{0}»?", ActiveTitle),
            RemainingSeconds / 60f,
            () => CompleteSpeedUp(asked, charged, end),
            Balance.researchSpeedUpGemsPerMinute,
            SpendCategory
        );
    }

    /// <summary>False when nothing was left to shorten.</summary>
    public bool ApplyAdSkip()
    {
        // Settles an entry that is already over, so the skip goes to the next one in the queue
        // instead of being spent on nothing.
        if (IsResearching && RemainingSeconds == 0)
            CatchUp();
        if (!IsResearching)
            return false;
        // A skip of 30 minutes takes off 1800 seconds. With 1200 left the entry completes now, and
        // the surplus 600 isn't passed on to the next.
        EndUnix -= (long)(Balance.adTimerSkipMinutes * 60);
        if (RemainingSeconds > 0)
            SaveAndNotify();
        else
            CompleteActive(naturalEnd: false);
        return true;
    }

    /// <summary>All but the permit. What runs or waits is refunded when its turn comes.</summary>
    public void DebugResearchAll()
    {
        foreach (var entry in _entries.Where(IsEntryReleased))
        {
            if (entry.recipe is { } recipe)
                GrantRecipe(recipe, ResearchSource);
            else if (entry.unlock is { } unlock)
                GrantUnlock(unlock);
            else if (entry.project is { } project)
                MarkResearched(project.target);
        }
        // Needed for recipes and unlocks, since only MarkResearched raises this signal itself.
        OnStateChanged.Raise();
    }

    public void DebugCompleteActive() => CompleteActive(naturalEnd: false);

    private void CompleteGemPurchase(string nodeId, int paidGems)
    {
        var index = FindEntryById(nodeId);
        // The entry may have been learned while the dialog was open, or its requirements lost; the
        // gems then go back. A valid purchase touches neither _active nor the queue, so a running
        // research goes on.
        if (!IsEntryForGems(index) || GetEntryState(index) != ProjectState.Available)
        {
            GiveBack(paidGems);
            return;
        }
        var entry = _entries[index];
        EconomyAnalytics.SpendPending(SpendCategory, entry.id, EconomyAnalytics.Gems, thisFrameOnly: true);
        AnalyticsManager.Track("research_legendary_buy", Of("id", entry.recipe!.id), Of("gems", paidGems));
        GameSfx.Play2D("research_complete");
        GrantRecipe(entry.recipe, "legendary_gems");
        Announce(Loc.GetOr("research_legend_news_title", "Легендарный рецепт получен!"), entry);
        OnEntryCompleted.Raise(index);
        SaveAndNotify();
    }

    private void CompleteSpeedUp(int asked, int charged, long askedEnd)
    {
        // Another entry in the slot, or less than a second left, means there is nothing to speed
        // up, and the whole price is returned.
        if (_active != asked || RemainingSeconds < 1)
        {
            GiveBack(charged);
            return;
        }
        // Pays back the difference when the end was moved after the question, as by a video:
        // charged 20 and now worth 12 returns 8. Time that merely passed is not refunded.
        if (EndUnix != askedEnd && charged - GetSpeedUpGemsCost() is > 0 and var overpaid)
            PlayerWallet.Instance?.AddGems(overpaid);
        CompleteActive(naturalEnd: false);
    }

    private void GiveBack(int gems)
    {
        PlayerWallet.Instance?.AddGems(gems);
        SaveAndNotify();
    }
}
