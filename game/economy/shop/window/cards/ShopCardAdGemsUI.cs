/*
 * Offers gems for a rewarded video and tells how many views are left today. Refresh decides
 * whether the card is shown, binds the video's button and notes whether a gift can be granted now;
 * RefreshStatus writes the line below it, also when the usage changes. Frame repeats Refresh once
 * a second while nothing can be had. The button calls OnAdRewarded, which grants the gems and
 * celebrates, or reports the failure.
 */
namespace Quarnby;

/// <summary>Gems for a video, a few times a day.</summary>
public sealed class ShopCardAdGemsUI : ShopCardBase
{
    public const string Key = "free_ad_gems";
    public const RewardedPointId Point = RewardedPointId.ShopFreeGems;

    public RewardedButtonUI adButton = null!;
    public Label amountText = null!,
        statusText = null!;
    public Func<string, Sprite?> pictureOf = null!;

    private bool _canGrant;
    /// <summary>
    /// −1 before the first status, which Frame treats like no views left and so refreshes.
    /// </summary>
    private int _shownRemaining = -1;

    public override string ProductKey => Key;
    public override bool CountsAsOffer => false;

    protected override void Activated()
    {
        base.Activated();
        WhileActive.Listen(RewardedPointsManager.Instance?.OnUsageChanged, RefreshStatus);
        RefreshStatus();
    }

    protected override void Frame()
    {
        // With views left and a save to grant to, the line holds no countdown and needs no
        // ticking. Otherwise the seconds run, and a new day or a loaded save must be noticed.
        if (_canGrant && _shownRemaining > 0)
            return;
        if (IsTickDue())
            Refresh();
    }

    public override void Refresh()
    {
        Node.IsActive = RewardedPointsManager.Instance?.IsPointVisible(Point) ?? false;
        // Hidden without the manager too. The shop refreshes hidden cards as well, which can bring
        // this one back.
        if (!Node.IsActive)
            return;
        amountText.Text = $"{ShopFreeRewards.AdGemsAmount:N0}";
        _canGrant = ShopFreeRewards.CanGrantNow;
        adButton.Bind(OnAdRewarded, null);
        adButton.SetHostVisible(_canGrant);
        // A purchase in the store has switched it off with all others.
        adButton.Refresh();
        RefreshStatus();
    }

    /// <summary>The video's button hears the tap itself.</summary>
    protected override void OnBuyPressed() { }

    protected override Sprite? DrawArt() => pictureOf(Key);

    private void RefreshStatus()
    {
        var points = RewardedPointsManager.Instance;
        _shownRemaining = points?.GetRemainingToday(Point) ?? 0;
        var countdown = ShopFreeRewards.FormatCountdown(ShopFreeRewards.SecondsToUtcMidnight());
        // The first reason that holds is told: no save to grant to, then no manager and so no
        // line, then the wait for midnight UTC, and last the views left.
        statusText.ShowOrHide(
            !_canGrant ? ShopTexts.NoSaveForGifts
            : points is null ? null
            : _shownRemaining < 1 ? Loc.GetOr("shop3_free_ad_next", "Новые просмотры через {0}", countdown)
            : Loc.GetOr("shop3_free_ad_left", "Осталось сегодня: {0} из {1}", _shownRemaining, points.GetLimitPerDay(Point))
        );
    }

    private void OnAdRewarded()
    {
        if (ShopFreeRewards.GrantAdGems(out var gems))
        {
            GameSfx.Play2D("reward_claim", 0.9f);
            Celebrate(ShopTexts.Gems(gems), Loc.GetOr("shop3_free_ad_reward_title", "Награда получена"));
        }
        else
            Notify(ShopTexts.RewardFailed, NoticeSeconds);
        // Runs after success and failure alike, so that the line shows the views that are left
        // now.
        RefreshStatus();
    }
}
