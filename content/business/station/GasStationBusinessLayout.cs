/*
 * Builds the window in which a gas station is bought and later run. Panel makes the panel
 * component first and hands it to Offer and Cards, which store the controls they make in its
 * fields; it then keeps the nodes of the two columns as notOwnedRoot and ownedRoot. Both columns
 * fill the same area, so they would overlap if shown together, and choosing between them is left
 * to the component.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>A photo and the offer before the purchase; then three cards: fuel, operator, sales.</summary>
internal static class GasStationBusinessLayout
{
    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("GasStationBusiness").Add<GasStationBusinessPanelUI>();
        var (offer, cards) = (Offer(ui).Fill(), Cards(ui).Fill());
        (ui.notOwnedRoot, ui.ownedRoot, ui.feedback) = (offer.Node, cards.Node, ToastMessage());
        return ui.Around(Window("fuel", "gas_panel_title", Area(offer, cards), 1000, 660, MoneyOwned()).Holding(ui.feedback));
    }

    private static Column Offer(GasStationBusinessPanelUI ui)
    {
        // The empty callback has a use: its parameter type tells With which component is meant,
        // here GasStationPhoto, which sets the sprite of this still empty picture.
        var photo = Picture(0, 0).But(static p => p.KeepsAspect = true).With(static (GasStationPhoto _) => { }).Fill(8);
        var buy = Priced("BuyStation", 28, out ui.purchaseButton, out ui.purchaseButtonLabel).Height(80);
        // With no height of its own but leave to grow, the photo gets what the text and the 80
        // high button leave over.
        return Column(16, Area(photo).Height(0).Grow().OnCard(), Lines(22).Centred().Into(ref ui.purchaseInfoText), buy).Padded(24);
    }

    private static Column Cards(GasStationBusinessPanelUI ui)
    {
        var hire = Priced("HireOperator", 24, out ui.hireButton, out ui.hireButtonLabel).Size(300, 72);
        var hint = Words("gas_hint_manual_delivery", 18, Theme.Text2).But(static text => text.Wraps = true);
        return Column(
                16,
                Card("tank", null, Amount("", 36).Into(ref ui.fuelText), Bar(16, Theme.Gold, out ui.fuelFill), hint),
                Card("person", hire, Lines(24).Into(ref ui.operatorStatusText)),
                Card("coins", null, Amount("", 28).Into(ref ui.sellStatusText), Lines(22).Into(ref ui.sellInfoText))
            )
            .Padded(24);
    }

    private static Row Card(string icon, Rectangle? action, params ReadOnlySpan<Component?> lines) =>
        Row(24, Icon(icon, 52, Theme.Text2OverWorld), Column(8, lines).Width(0).Grow(), action).Padded(new(24, 16)).Grow().OnCard();

    private static Label Lines(float size) => Text("", size).But(static text => text.Wraps = true);

    /// <summary>The words lie over the button, so that a price stays readable while it can't be paid.</summary>
    private static Rectangle Priced(string name, float size, out Button button, out Label price)
    {
        button = Button(ButtonStyle.Accent, 72).Named(name).Fill();
        price = Text("", size, weight: FontWeight.SemiBold).Centred().Fill(new(16, 0));
        return Area(button, price);
    }
}
