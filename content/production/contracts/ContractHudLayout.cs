/*
 * Each screen method here makes one component, stores the controls in its fields and returns the
 * root that joins the layer named in its attribute. The strip methods build no controls of their
 * own: they point to the HUD's buttons by node name, or to a video button by its rewarded point.
 * Those names and ids must therefore stay the same in both places. Entry and ListRow build the
 * cards that Widget and List put in.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>Contracts outside the board: the card in the left dock, the offer to double a reward, and the plain list.</summary>
internal static class ContractHudLayout
{
    private const int DockOrder = 80;

    /// <summary>Between the effects above and the action buttons below.</summary>
    private const float OfferBottom = 290;

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle Widget()
    {
        // The root takes no room itself. DocksAtLeft receives the inner item, and it is the item
        // that stands in the dock.
        var ui = Area().Size(0, 0).Named("ContractHud").Add<ContractHudWidget>();
        ui.closeButton = IconButton("cross", 28).Named("HideContract");
        ui.openButton = IconButton("handshake", 48, ButtonStyle.Glass).Named("ShowContract").Hidden();
        ui.entry = Entry(ui.closeButton);
        ui.widgetRoot = ui.entry.Node;
        // Hiding works on two levels: the item, hidden at first, holds everything, and inside it
        // the card and the button that brings it back can be switched separately. At the start the
        // card is on and that button off.
        var item = Row(0, ui.entry.Grow(), ui.openButton).Hidden().Node;
        ui.dockItem = item;
        return ui.Node.Rect.Holding(item.Rect).With((DocksAtLeft dock) => (dock.Item, dock.Order) = (item.Rect, DockOrder));
    }

    /// <summary>
    /// The last argument is the node name that Widget gives the button; rename one and the entry no
    /// longer finds it.
    /// </summary>
    [JoinsStrip(StripPlace.Situation)]
    public static StripEntry HideInStrip() => StripEntry.ForHudButton("eye_off", "contract3_hud_hide", "HideContract");

    [JoinsStrip(StripPlace.Situation)]
    public static StripEntry ShowInStrip() => StripEntry.ForHudButton("eye", "contract3_hud_show", "ShowContract");

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle DoubleReward()
    {
        var ui = Area().Fill().Named("ContractDoubleReward").Add<ContractDoubleRewardUI>();
        ui.messageText = Text("", 20, weight: FontWeight.SemiBold).Wrapping(4);
        ui.adDoubleButton = VideoLayout.VideoButton(RewardedPointId.ContractDouble, "contract3_btn_ad_double").AnsweredInPhone();
        // The video button's component and the plain Button sit on one node. The card keys need
        // the plain one, so it is fetched before the panel is built.
        ui.adTapButton = ui.adDoubleButton.Get<Button>()!;
        ui.closeButton = IconButton("cross", 64).Named("Decline");
        var words = Row(14, Icon("money", 44), ui.messageText.Grow());
        // Just this inner panel is hidden. The component sits on the outer node, so it stays on
        // and can bring the panel up when there is an offer.
        ui.panelRoot = Column(16, words, Row(12, ui.adDoubleButton.Grow(), ui.closeButton))
            .Padded(16)
            .Width(400)
            .At(Anchor.BottomRight, Theme.ScreenEdge, OfferBottom)
            .On(Theme.Panel, Theme.Corners.Card, static ground => ground.Shadow = Theme.ToastShadow)
            .WithCardKeys(ui.adTapButton, ui.closeButton)
            .Hidden()
            .Node;
        // WithCardKeys above puts CardKeys on the panel, so this line must come after it.
        ui.panelRoot.Get<CardKeys>()!.yesCap!.Get<Image>()!.Color = Theme.TabOff;
        return ui.Node.Rect.Holding(ui.panelRoot.Rect);
    }

    [JoinsStrip(StripPlace.Answer)]
    public static StripEntry DoubleInStrip() => StripEntry.ForVideoButton("phone_double_reward", RewardedPointId.ContractDouble);

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle List()
    {
        var ui = new Node("ContractsPanel").Add<ContractsPanelUI>();
        ui.entries = new(ListRow());
        ui.ordersText = Amount("");
        ui.noContractsText = Text("", 22, Theme.Text2).Centred().Wrapping(4).Grow();
        // The entries have an inner column to themselves, and the text for an empty list grows
        // into the height that is left.
        var body = Column(12, Words("contracts_active", 24, Theme.Text2), Column(12, ui.entries.Template), ui.noContractsText).Padded(24);
        return ui.Around(Window("handshake", "contracts_title", body, 1100, 740, ui.ordersText));
    }

    /// <summary>
    /// The close button belongs to the widget, which makes it and passes it in, but it stands in
    /// the card's first row and so vanishes with the card.
    /// </summary>
    private static ContractHudEntry Entry(Button close)
    {
        var ui = Column(3).Padded(new(14, 8, 10, 10)).OnGlass().Named("ContractCard").Add<ContractHudEntry>();
        ui.typeIndicator = Icon("handshake", 22);
        ui.titleText = Text("", 18, weight: FontWeight.SemiBold);
        ui.timerText = Text("", 16, Theme.Text2OverWorld);
        ui.progressText = Text("", 16, weight: FontWeight.SemiBold).Wrapping(2);
        ui.rewardText = Text("", 16, Theme.Gold, FontWeight.Bold);
        var bar = Bar(6, Theme.Progress, out ui.progressFill, Theme.BarTrackOverWorld);
        return ui.Holding(Row(8, ui.typeIndicator, ui.titleText.Grow(), close), ui.timerText, ui.progressText, bar, ui.rewardText);
    }

    private static ContractEntryUI ListRow()
    {
        var ui = Row(24).Padded(new(24, 0)).Height(172).OnCard().Add<ContractEntryUI>();
        ui.titleText = Text("", 24, weight: FontWeight.Bold);
        ui.descriptionText = Text("", 18, Theme.Text2);
        ui.rewardText = Text("", 20, Theme.Gold, FontWeight.SemiBold);
        ui.progressText = Text("", 18);
        ui.trackButton = Button(ButtonStyle.Neutral, 56, Text("", 20, weight: FontWeight.SemiBold).Out(out ui.trackLabel));
        ui.abandonButton = Button(ButtonStyle.Danger, 56, Text("", 20, weight: FontWeight.SemiBold).Out(out ui.abandonLabel));
        var bar = Bar(8, Theme.Progress, out ui.progressBar);
        var facts = Column(4, ui.titleText, ui.descriptionText, ui.rewardText, ui.progressText, bar).Grow();
        // The buttons take 260 and the gap 24, which leaves 720 of the window's 1100 for the facts
        // once both paddings are off.
        return ui.Holding(facts, Column(12, ui.trackButton, ui.abandonButton).Width(260));
    }
}
