namespace Quarnby;

/// <summary>Leads to the game's page on a social network.</summary>
public sealed class SocialPromoBannerUI : PromoBannerUI
{
    public const string InstagramPromoId = "promo_instagram";
    public const string DiscordPromoId = "promo_discord";

    public SocialPromoNetwork network;
    public string url = "";
    public int rewardGems = 20;
    public Node gemsIcon = null!;

    public string? PromoId => PromoIdOf(network);

    protected override string? RewardId => PromoId;
    protected override string Link => url;
    protected override string LogPrefix => $"[SocialPromoBannerUI] {network}: ";
    protected override int Gems => rewardGems;

    protected override void Prepare()
    {
        base.Prepare();
        gemsIcon.IsActive = rewardGems > 0;
    }

    public static string? PromoIdOf(SocialPromoNetwork network) =>
        network switch
        {
            SocialPromoNetwork.Instagram => InstagramPromoId,
            SocialPromoNetwork.Discord => DiscordPromoId,
            _ => null,
        };
}
