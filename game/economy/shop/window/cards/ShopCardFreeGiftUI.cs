/*
 * Shows the daily gem gift, lets the player claim it and counts down to the next one. Refresh
 * decides whether the card is there at all, then RefreshState reads the two conditions, readiness
 * and the ability to grant, and sets the button, the texts and the glow from them. RefreshState
 * also runs on ticks and after each tap.
 */
namespace Quarnby;

/// <summary>The gems that are given away once a day.</summary>
public sealed class ShopCardFreeGiftUI : ShopCardBase
{
    public const string Key = "free_daily_gift";

    public Label amountText = null!,
        statusText = null!;
    public Rectangle readyGlow = null!;
    public float glowTurnSeconds = 12;
    public Func<string, Sprite?> pictureOf = null!;

    private bool _canGrant,
        _shownReady;

    public override string ProductKey => Key;
    public override bool WantsAttention => ShopFreeRewards.IsDailyGiftWaiting;
    public override bool CountsAsOffer => WantsAttention;

    protected override void Activated()
    {
        base.Activated();
        readyGlow.Spin(glowTurnSeconds);
    }

    protected override void Frame()
    {
        // Redrawing rests only while the card shows a claimable gift and the gift is still ready.
        // Otherwise the countdown must move, or a gift claimed elsewhere must stop looking ready.
        if (IsTickDue() && !(_canGrant && _shownReady && ShopFreeRewards.IsDailyGiftReady))
            RefreshState();
    }

    public override void Refresh()
    {
        Node.IsActive = ShopFreeRewards.IsDailyGiftEnabled;
        if (!Node.IsActive)
            return;
        amountText.Text = $"{ShopFreeRewards.DailyGiftGems:N0}";
        RefreshState();
    }

    /// <summary>
    /// A failed claim is reported only if the gift is still ready. If it has meanwhile ceased to be
    /// ready, the redraw below tells enough.
    /// </summary>
    protected override void OnBuyPressed()
    {
        if (!_canGrant)
            Notify(ShopTexts.NoSaveForGifts, NoticeSeconds);
        else if (ShopFreeRewards.TryClaimDailyGift(out var gems))
        {
            GameSfx.Play2D("daily_claim");
            Celebrate(ShopTexts.Gems(gems), Loc.GetOr("shop3_free_reward_title", "Подарок получен"));
        }
        else if (ShopFreeRewards.IsDailyGiftReady)
            Notify(ShopTexts.RewardFailed, NoticeSeconds);
        RefreshState();
    }

    protected override Sprite? DrawArt() => pictureOf(Key);

    private void RefreshState()
    {
        _canGrant = ShopFreeRewards.CanGrantNow;
        _shownReady = ShopFreeRewards.IsDailyGiftReady;
        var isClaimable = _shownReady && _canGrant;
        // A busy store blocks the button but not the glow, which follows the gift alone.
        SetInteractable(isClaimable && !IsStoreBusy);
        priceText.Text = _shownReady ? Loc.GetOr("shop3_free_claim", "Забрать") : Loc.GetOr("shop3_free_claimed", "Получено");
        var countdown = ShopFreeRewards.FormatCountdown(ShopFreeRewards.SecondsToNextGift());
        statusText.ShowOrHide(
            !_canGrant ? ShopTexts.NoSaveForGifts
            : _shownReady ? null
            : Loc.GetOr("shop3_free_gift_next", "Новый подарок через {0}", countdown)
        );
        SetGlow(isClaimable);
    }

    private void SetGlow(bool on)
    {
        // RefreshState comes here on ticks, and without this return the spin would be started
        // again each time.
        if (readyGlow.Node.IsActive == on)
            return;
        readyGlow.Node.IsActive = on;
        readyGlow.Spin(glowTurnSeconds);
    }
}
