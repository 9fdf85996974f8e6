/*
 * Builds the starter pack banner and the two-slide vehicle carousel for the character select
 * screen. Both builders put a UI component on an empty row, fill its fields with labels, buttons
 * and root nodes as these are made, and end by letting the row hold the finished card. The
 * carousel passes its component to StoreSlide and AdSlide, which set their own fields on it and
 * share Slide for the arrangement.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The two banners under the menu's top row. Its arrows choose the class, so each banner has a key.</summary>
internal static class MenuOffersLayout
{
    private const float BannerWidth = 560,
        CarouselWidth = 640,
        SlideButtonWidth = 220,
        Height = 88,
        SlideButtonHeight = 52,
        PriceHeight = 40;

    /// <summary>Of the vehicles on offer.</summary>
    public static IEnumerable<Model> Models => [TractorModel.Vehicle.Whole, JeepModel.Vehicle.Whole];

    public static StarterPackMenuBannerUI StarterBanner(CharacterSelectUI screen)
    {
        var ui = Row(0).Named("StarterBanner").Add<StarterPackMenuBannerUI>();
        ui.screen = screen;
        // The id must match the iapProductId of the bundle in StoreCatalog. With no store instance
        // the bundle is null, and the banner is built all the same.
        ui.bundle = IAPManager.Instance?.GetBundleByProductId("starter_pack");
        (ui.picture, ui.nameText) = (Photo(104), Name());
        (ui.priceText, ui.timerText) = (Amount("", 18, Theme.Ink), Amount("", 16, Theme.Warning));
        var timer = Row(4, Icon("timer", 18, Theme.Warning), ui.timerText).Named("OfferTimer");
        var price = Row(8, ui.priceText).Padded(new(12, 0)).Height(PriceHeight).On(Theme.Go, Theme.Corners.Tile);
        var goods = Row(12, Good("money", out ui.moneyText), Good("ingot", out ui.gemsText), Good("order", out ui.ordersText));
        var offer = Column(4, Row(10, ui.nameText.Grow(), timer), Row(8, goods, Space(), price));
        // The hint below repeats the measures of this row: 8 padding + 104 picture + 8 gap = 120,
        // which is the picture's width + 16. So hint and offer start at the same edge; change them
        // together.
        var face = Row(8, ui.picture, offer.Grow()).Padded(new(8, 0, 14, 0)).Size(BannerWidth, Height);
        ui.buyButton = Pressable(face, ButtonStyle.Glass, Theme.Corners.Card).Named("BuyStarterPack");
        // The banner area below paints the glass, so the button's own ground is cleared, or two
        // layers would show.
        ui.buyButton.BaseColor = Color.Clear;
        ui.buyButton.WithKey(Key.B, Key.GamepadLeftStick, corner: null);
        // The key's cap goes into the price plate, not a corner. WithKey must run first, since the
        // cap is taken from the ButtonKey it adds.
        price.Holding(ui.buyButton.Get<ButtonKey>()!.Cap!.Rect);
        // Beside the button, which fades once the bundle is bought: just then there is something to read.
        ui.hintText = Status(18).Fill(new(ui.picture.Rect.Size.X + 16, 0, 14, 0)).Hidden();
        var banner = Area(face, ui.hintText).Size(BannerWidth, Height).OnGlass(Theme.Corners.Card, Theme.HudButton);
        (ui.timerRoot, ui.offerRoot, ui.visualRoot) = (timer.Node, offer.Node, banner.Node);
        return ui.Holding(banner);

        static Row Good(string icon, out Label amount) => Row(4, Icon(icon, 22), Amount("", 18).Out(out amount));
    }

    public static VehiclePromoCarouselUI VehicleCarousel(CharacterSelectUI screen)
    {
        var ui = Row(0).Named("VehiclePromo").Add<VehiclePromoCarouselUI>();
        ui.screen = screen;
        (ui.iapVehicle, ui.adVehicle) = (Vehicle("truck_mack"), Vehicle("jeep"));
        // One dot for each slide; a third slide would need a third dot.
        ui.dots = [Dot(), Dot()];
        // Both slides fill the whole card and so lie on one another; the component gets their two
        // roots to show one at a time.
        var (bought, earned) = (StoreSlide(ui), AdSlide(ui));
        var dots = Column(6, ui.dots).At(Anchor.Right, 8, 0);
        var card = Area(bought, earned, dots).Size(CarouselWidth, Height).OnGlass(Theme.Corners.Card, Theme.HudButton);
        (ui.iapSlideRoot, ui.adSlideRoot, ui.visualRoot) = (bought.Node, earned.Node, card.Node);
        return ui.Holding(card);

        // Single throws when an id matches no vehicle or several, so renaming either vehicle in
        // the catalogue would stop the carousel from being built.
        static VehicleData Vehicle(string id) => VehicleCatalog.Only(vehicle => vehicle.vehicleId == id).Single();
        static Image Dot() => Picture(6, 6, Color.White, Theme.Corners.Round);
    }

    private static Row StoreSlide(VehiclePromoCarouselUI ui)
    {
        (ui.iapIconImage, ui.iapNameText, ui.iapStatusText) = (Photo(120), Name(), Status(16));
        ui.iapPriceText = Amount("", 18, Theme.Ink);
        ui.iapBuyButton = Button(ButtonStyle.Go, SlideButtonHeight, ui.iapPriceText).Named("BuyPromoVehicle").WithSlideKey();
        return Slide(ui.iapIconImage, ui.iapNameText, ui.iapStatusText, ui.iapBuyButton);
    }

    private static Row AdSlide(VehiclePromoCarouselUI ui)
    {
        (ui.adIconImage, ui.adNameText, ui.adProgressText) = (Photo(120), Name(), Status(16));
        ui.adWatchButton = VideoLayout.VideoButton(RewardedPointId.AdVehicle, "promo_ad_watch", SlideButtonHeight).WithSlideKey();
        // Beside the count of the videos that were seen, a second one would confuse.
        ui.adWatchButton.showRemaining = false;
        return Slide(ui.adIconImage, ui.adNameText, ui.adProgressText, ui.adWatchButton);
    }

    /// <summary>
    /// Both slides share this key, which must differ from the B and left stick of the starter
    /// banner.
    /// </summary>
    private static T WithSlideKey<T>(this T button)
        where T : Component => button.WithKey(Key.V, Key.GamepadRightStick, corner: null);

    /// <summary>
    /// Width 0 with Grow gives the text just what the rest leaves, however long it is: 640 - 32
    /// padding - 16 gaps - 120 picture - 220 button = 252. The 24 on the right keeps the button
    /// clear of the dots.
    /// </summary>
    private static Row Slide(Image picture, Label name, Label status, Component button) =>
        Row(8, picture, Column(0, name, status).Width(0).Grow(), button.Width(SlideButtonWidth)).Padded(new(8, 0, 24, 0)).Fill();

    private static Image Photo(float width) => Picture(width, Height - 12).But(static p => p.KeepsAspect = true);

    private static Label Name() => Text("", 20, weight: FontWeight.Bold).But(static t => t.MinFontSize = 15);

    private static Label Status(float size) => Text("", size, Theme.Text2OverWorld).Wrapping(2).But(static t => t.MinFontSize = 13);
}
