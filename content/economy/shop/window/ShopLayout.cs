/*
 * Puts the shop's window together. AllTabs makes cards from the store and the catalogues, Page
 * wraps each grid in a heading, a scroller and a tab button, and Panel sets the pages beside the
 * strip of tabs, with notes, balances, messages and popups around them. What changes later is
 * handed to GemShopPanelUI and ShopTabsUI through their fields. The cards are made when Panel
 * runs, so the store and the catalogues must be filled by then.
 */
using static Quarnby.Content.Elements;
using static Quarnby.ShopCardOrdersUI;

namespace Quarnby.Content;

/// <summary>The shop's window with its seven pages, and the buttons that open it.</summary>
internal static class ShopLayout
{
    public const string HudButtonName = "ShopButton";
    /// <summary>
    /// A whole card is as tall as two half ones with the gap between them: 2 × 350 + 16 = 716.
    /// </summary>
    private const float TabsWidth = 276,
        PageWidth = 1308,
        Gap = 16,
        HeadingHeight = 66,
        HalfHeight = 350,
        WholeHeight = (2 * HalfHeight) + Gap;

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("Shop").Add<GemShopPanelUI>();
        // Strip, bar, paper and ShopTabsUI all read this one array, so a button and its page share
        // an index. It must stay an array: a deferred sequence would build every page anew each
        // time it is read.
        var tabs = AllTabs();
        var strip = Column(8, [.. tabs.Select(static tab => tab.button)]);
        var bar = PaperParts.PaperTabs(strip, tabs.Select(static tab => tab.content.Rect));
        ui.tabs = strip.Add<ShopTabsUI>(t => (t.tabs, t.bar) = (tabs, bar));
        ui.messagePanel = MessageBar();
        // The paper starts at 276, which is the 228 of the notes with 24 on either side.
        var paper = Area([.. tabs.Select(static tab => tab.content.Rect)]).Fill(new(TabsWidth, 0, 0, 0)).On(Theme.Page);
        var body = Area(paper, strip.At(Anchor.TopLeft, 24, 24), Notes(ui).At(Anchor.BottomLeft, 24, 24));
        // Balances also sets the balance fields on ui while it makes the chips for the header.
        var window = Window("shop", "econ_shop_title", body, header: [Space(), .. Balances(ui)]);
        // An Arabic title, too, stands by its sign, where no message covers it.
        window.title.Grow(0);
        window.card.Get<OpensSoftly>()!.But(static softly => (softly.startSize, softly.ease) = (0.94f, Ease.OutCubic));
        // The message bar belongs to the card; the two popups go to the window itself and are
        // added last, so they lie over it.
        window.card.Holding(ui.messagePanel);
        (ui.confirmDialog, ui.rewardPopup) = (ShopPopups.Confirmation(), ShopPopups.Reward());
        return ui.Around(window.Holding(ui.confirmDialog, ui.rewardPopup));
    }

    /// <summary>
    /// The dot starts hidden, under the name that ShopAttentionDotUI declares for it.
    /// </summary>
    [JoinsButtonRow(20)]
    public static Button HudButton() =>
        IconButton("shop", style: ButtonStyle.Glass)
            .Holding(AttentionDot().Named(ShopAttentionDotUI.DotName).PaintedApart().Hidden())
            .Named(HudButtonName)
            .With(static (HudNewcomer part) => part.id = FtueNeedHints.HudShop);

    [JoinsStrip(StripPlace.Shop)]
    public static StripEntry InStrip() => StripEntry.ForHudButton("shop", "econ_shop_title", HudButtonName);

    private static ShopTabsUI.Tab[] AllTabs()
    {
        // The store can be missing. Then the pages for bundles and gems have no cards, and the
        // money page keeps only the two for orders.
        var store = IAPManager.Instance;
        // Select is deferred: the cards come into being when Cards spreads the sequence into its
        // grid. Reading such a sequence a second time would make a second set of cards.
        var bundles = (store?.BundlePacks ?? []).Select(ShopCards.Bundle);
        var gems = (store?.GemPacks ?? []).Select(ShopCards.Pack);
        ShopCardBase[] money =
        [
            .. (store?.MoneyPacks ?? []).Select(ShopCards.Pack),
            ShopCards.Orders(OrderPackSize.Small),
            ShopCards.Orders(OrderPackSize.Big),
        ];
        var vehicles = VehicleCatalog.Only(static vehicle => vehicle.IsPremium || vehicle.IsRealMoney).Select(ShopCards.Vehicle);
        // A skin needs both marks: one sold for money but without a prefab gets no card.
        var skins = (SkinCatalog.Instance?.All ?? []).Where(static skin => skin is { IsIap: true, HasPrefab: true }).Select(ShopCards.Skin);
        var pets = PetLayout.ForSale.Select(ShopCards.Pet);
        return
        [
            Page(GemShopPanelUI.TabIdSpecial, "star", Cards(3, HalfHeight, bundles), titleKey: "shop_page_bundles"),
            Page(GemShopPanelUI.TabIdGems, "ingot", Cards(3, HalfHeight, gems)),
            Page(GemShopPanelUI.TabIdMoney, "money", Cards(4, HalfHeight, money)),
            Page(GemShopPanelUI.TabIdVehicles, "truck_front", Cards(2, WholeHeight, vehicles)),
            Page(GemShopPanelUI.TabIdSkins, "skin", Cards(2, WholeHeight, skins)),
            Page(GemShopPanelUI.TabIdPets, "pet", Cards(4, WholeHeight, pets)),
            Page(GemShopPanelUI.TabIdFree, "gift", Cards(2, WholeHeight, [ShopCards.Gift(), ShopCards.Video()])),
        ];
    }

    /// <summary>
    /// The gaps come off the page's width before it is divided: four columns give (1308 - 48) / 4 =
    /// 315, the least width that a pet's card accepts, and two give 646.
    /// </summary>
    private static Grid Cards(int columns, float height, IEnumerable<ShopCardBase> cards) =>
        Grid(columns, (PageWidth - ((columns - 1) * Gap)) / columns, height, Gap, [.. cards]).Padded(new(0, 8, 0, 4));

    /// <summary>
    /// The id yields the tab's label key, the key of the line below the heading and both node
    /// names, so a new page needs its texts under "shop_tab_" and "shop_page_". The heading repeats
    /// the tab's label unless titleKey names another.
    /// </summary>
    private static ShopTabsUI.Tab Page(string id, string icon, Grid cards, string? titleKey = null)
    {
        var key = "shop_tab_" + id;
        var heading = Area(
            Words(titleKey ?? key, 36, Theme.Ink, FontWeight.Bold).Width(PageWidth - 8).At(Anchor.TopLeft, 4, -7),
            Words("shop_page_" + id, 18, Theme.Ink2).Width(PageWidth - 10).At(Anchor.TopLeft, 5, 38)
        );
        var scroll = Scrolling(Column(12, Column(8, heading.Height(HeadingHeight), cards)).Padded(new(12, 16, 12, 8)));
        var dot = AttentionDot().Hidden();
        // Pages start hidden because all of them fill the same area; the tabs decide which one
        // shows.
        return new()
        {
            button = Tab(icon, key).Named("Tab_" + id).Holding(dot),
            content = scroll.Named("Page_" + id).Fill(new(12, 0, 0, 0)).Hidden().Node,
            newDot = dot.Node,
            scroll = scroll,
            labelLocKey = key,
        };
    }

    /// <summary>
    /// Each assignment also yields its button, so one list both fills the fields of ui and supplies
    /// the header, from left to right.
    /// </summary>
    private static Component[] Balances(GemShopPanelUI ui)
    {
        return
        [
            ui.gemsBalanceButton = Chip("ingot", "ShopGems", out ui.currentGemsText),
            ui.moneyBalanceButton = Chip("money", "ShopMoney", out ui.currentMoneyText),
            ui.ordersBalanceButton = Chip("order", "ShopOrders", out ui.currentOrdersText),
        ];

        static Button Chip(string icon, string name, out Label amount) =>
            BalanceChip(icon, out amount, hasPlus: true).Named(name).Get<Button>()!;
    }

    /// <summary>Below the tabs: what there is to know about the store.</summary>
    private static Column Notes(GemShopPanelUI ui)
    {
        var spinner = Icon("refresh", 28).At(Anchor.Centre);
        ui.loadingText = Text("", 16).Wrapping(4);
        var loading = Plate(Area(spinner).Size(28, 28), ui.loadingText);
        ui.purseText = Text("", 16, weight: FontWeight.Bold).Wrapping(3);
        ui.purseRuleText = Text("", 16, Theme.Text2OverWorld).Wrapping(3);
        var practiceWords = Words("store_practice_note", 16, Theme.Text2OverWorld).Wrapping(5);
        var practice = Plate(Icon("info", 28, Theme.Gold), Column(6, practiceWords, ui.purseText, ui.purseRuleText));
        (ui.loadingIndicator, ui.loadingSpinner, ui.practiceNote) = (loading.Node, spinner.Rect, practice.Node);
        // Unlike the two plates above it, this button starts hidden.
        ui.restoreButton = Button(ButtonStyle.Neutral, "shop_restore", height: 56).Hidden();
        return Column(8, loading, practice, ui.restoreButton).Width(228);

        // 14 padding + 28 sign + 10 gap + 162 text + 14 padding = 228, the width of the column. A
        // wider sign needs a narrower text.
        static Row Plate(Component sign, Component text) => Row(10, sign, text.Width(162)).Padded(14).On(Theme.Card, Theme.Corners.Button);
    }

    /// <summary>In the header, between the title and the balances, where it covers no price.</summary>
    private static TimedMessage MessageBar() =>
        Row(0, Text("", 20).Wrapping(2).MaxWidth(560).Out(out var text))
            .Padded(new(28, 0))
            .Height(60)
            .On(Theme.Panel, Theme.Corners.Button, static bar => (bar.Shadow, bar.CatchesTaps) = (Theme.ToastShadow, false))
            .At(Anchor.Top, -170, 18)
            .Named("ShopMessage")
            .Timed(text);
}
