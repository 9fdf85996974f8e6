namespace Quarnby;

/// <summary>Leads to the game's channel in a messenger.</summary>
public sealed class TelegramPromoBannerUI : PromoBannerUI
{
    public const string PromoId = "promo_telegram";

    public string telegramUrl = "";

    public TelegramPromoBannerUI() => rewardMoney = 25000;

    protected override string RewardId => PromoId;
    protected override string Link => telegramUrl;
    protected override string LogPrefix => "[TelegramPromoBannerUI] ";
}
