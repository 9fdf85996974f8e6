using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The stripes that lead to the game's pages. Each is there once its link is filled in.</summary>
public static class PromoStripes
{
    private static readonly (SocialPromoNetwork Network, string Url)[] Pages =
    [
        (SocialPromoNetwork.Instagram, ""),
        (SocialPromoNetwork.Discord, ""),
    ];
    private static readonly string Channel = "";

    public static Row Make(CharacterSelectUI ui)
    {
        var row = Row(12).Named("Promos");
        foreach (var (network, url) in Pages.Where(static page => page.Url.Length > 0))
            row.Holding(Social(ui, network, url));
        return row.Holding(Channel.Length > 0 ? Messenger(ui, Channel) : null);
    }

    public static SocialPromoBannerUI Social(CharacterSelectUI ui, SocialPromoNetwork network, string url)
    {
        var gems = Icon("ingot", 26);
        return Stripe<SocialPromoBannerUI>(ui, network.ToString(), gems)
            .But(s => (s.network, s.url, s.gemsIcon) = (network, url, gems.Node));
    }

    public static TelegramPromoBannerUI Messenger(CharacterSelectUI ui, string url) =>
        Stripe<TelegramPromoBannerUI>(ui, "Telegram", null).But(s => s.telegramUrl = url);

    private static T Stripe<T>(CharacterSelectUI ui, string name, Image? coin)
        where T : PromoBannerUI, new()
    {
        var reward = Amount("", 22, Theme.Gold);
        var button = Button(ButtonStyle.Glass, 56, Icon("link", 26), Text(name, 20, weight: FontWeight.SemiBold), reward, coin);
        var stripe = Row(0, button).Named("Promo").Add<T>();
        (stripe.screen, stripe.rewardText) = (ui, reward);
        (stripe.button, stripe.visualRoot) = (button, button.Node);
        return stripe;
    }
}
