using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The two banners under the menu's top row. Its arrows choose the class, so each banner has a key.</summary>
internal static class MenuOffersLayout
{
    private const float Width = 470,
        Height = 96,
        ButtonHeight = 40;

    public static StarterPackMenuBannerUI StarterBanner(CharacterSelectUI screen)
    {
        var ui = Row(0).Named("StarterBanner").Add<StarterPackMenuBannerUI>();
        ui.screen = screen;
        ui.bundle = IAPManager.Instance?.GetBundleByProductId("starter_pack");
        (ui.picture, ui.nameText) = (Photo(104), Name());
        (ui.priceText, ui.timerText) = (Amount("", 18, Theme.Ink), Amount("", 16, Theme.Warning));
        var timer = Row(4, Icon("timer", 18, Theme.Warning), ui.timerText).Named("OfferTimer");
        var price = Row(0, ui.priceText).Padded(new(14, 0)).Height(34).On(Theme.Go, Theme.Corners.Tile);
        var goods = Row(12, Good("money", out ui.moneyText), Good("ingot", out ui.gemsText), Good("order", out ui.ordersText));
        var offer = Column(6, Row(10, ui.nameText.Grow(), timer), Row(8, goods, Space(), price));
        ui.hintText = Status(18).Hidden();
        var face = Row(8, ui.picture, offer.Grow(), ui.hintText.Grow()).Padded(new(8, 0, 14, 0)).Size(Width + 30, Height);
        ui.buyButton = Pressable(face, ButtonStyle.Glass, Theme.Corners.Card).Named("BuyStarterPack").WithKey(Key.B, Key.GamepadLeftStick, corner: Anchor.Bottom);
        (ui.timerRoot, ui.offerRoot, ui.visualRoot) = (timer.Node, offer.Node, face.Node);
        return ui.Holding(face);

        static Row Good(string icon, out Label amount) => Row(4, Icon(icon, 22), Amount("", 18).Out(out amount));
    }

    public static VehiclePromoCarouselUI VehicleCarousel(CharacterSelectUI screen)
    {
        var ui = Row(0).Named("VehiclePromo").Add<VehiclePromoCarouselUI>();
        ui.screen = screen;
        (ui.iapVehicle, ui.adVehicle) = (Vehicle("truck_mack"), Vehicle("jeep"));
        ui.dots = [Dot(), Dot()];
        var (bought, earned) = (StoreSlide(ui), AdSlide(ui));
        var dots = Column(6, ui.dots).At(Anchor.Right, 8, 0);
        var card = Area(bought, earned, dots).Size(Width, Height).OnGlass(Theme.Corners.Card, Theme.HudButton);
        (ui.iapSlideRoot, ui.adSlideRoot, ui.visualRoot) = (bought.Node, earned.Node, card.Node);
        return ui.Holding(card);

        static VehicleData Vehicle(string id) => VehicleCatalog.Only(vehicle => vehicle.vehicleId == id).Single();
        static Image Dot() => Picture(6, 6, Color.White, Theme.Corners.Round);
    }

    private static Row StoreSlide(VehiclePromoCarouselUI ui)
    {
        (ui.iapIconImage, ui.iapNameText, ui.iapStatusText) = (Photo(136), Name(), Status(16));
        ui.iapPriceText = Amount("", 18, Theme.Ink);
        ui.iapBuyButton = Button(ButtonStyle.Go, ButtonHeight, ui.iapPriceText).Named("BuyPromoVehicle").WithSlideKey();
        return Slide(ui.iapIconImage, Column(4, ui.iapNameText, ui.iapStatusText, ui.iapBuyButton).Grow());
    }

    private static Row AdSlide(VehiclePromoCarouselUI ui)
    {
        (ui.adIconImage, ui.adNameText, ui.adProgressText) = (Photo(136), Name(), Status(16));
        ui.adWatchButton = VideoLayout.VideoButton(RewardedPointId.AdVehicle, "promo_ad_watch", ButtonHeight).WithSlideKey();
        return Slide(ui.adIconImage, Column(4, Row(8, ui.adNameText, ui.adProgressText.Grow()), ui.adWatchButton).Grow());
    }

    private static T WithSlideKey<T>(this T button)
        where T : Component => button.WithKey(Key.V, Key.GamepadRightStick, corner: null);

    private static Row Slide(Image picture, Column lines) => Row(8, picture, lines).Padded(new(8, 0, 24, 0)).Fill();

    private static Image Photo(float width) => Picture(width, Height - 12).But(static p => p.KeepsAspect = true);

    private static Label Name() => Text("", 20, weight: FontWeight.Bold).But(static t => t.MinFontSize = 15);

    private static Label Status(float size) => Text("", size, Theme.Text2OverWorld).Wrapping(2).But(static t => t.MinFontSize = 13);
}
