/*
 * Builds the catalog panel in code: a sheet along the bottom with a strip of tabs, a strip of
 * cards and a text for an empty list. It fills the fields that the rest of the panel reads; one
 * tab and one card serve the row lists as templates.
 */
using static Quarnby.PartyUiBuild;

namespace Quarnby;

// The plain form, for a game without the layout.
public sealed partial class FurnitureCatalogPanelUI
{
    protected override void BuildFallback()
    {
        var sheet = CreateImage("Sheet", Node, PanelColor, raycast: true).Node;
        BottomStrip(sheet.Rect, SheetHeight);
        // The insets 6 and 340 − 60 − 6 = 274 leave the tabs 60 of the sheet's height; the cards
        // get 340 − 74 − 10 = 256, enough for 240.
        var tabRow = Strip("TabsScroll", sheet, new(12, 6, 12, SheetHeight - TabsHeight - 6), spacing: 8).Content!.Node;
        tabBar = tabRow.Add<TabBar>();
        tabs = new(Plain.Button("TabTemplate", tabRow, ButtonAccent, 22, out _).Size(170, 50));
        cardsScroll = Strip("CardsScroll", sheet, new(12, 74, 12, 10), spacing: 12);
        cards = new(FurnitureCardUI.Build(cardsScroll.Content!.Node, CardWidth, CardHeight));
        emptyText = Plain.Text("Empty", sheet, 24, TextSub, Anchor.Centre).Wrapping().Fill(new(24, 80, 24, 16));
    }

    /// <summary>
    /// The content fits its children, so it can grow wider than the view, which masks it and
    /// scrolls sideways.
    /// </summary>
    private static ScrollView Strip(string name, Node sheet, Insets room, float spacing)
    {
        var view = CreateImage(name, sheet, Color.Clear, raycast: true).Fill(room).Node;
        view.Add<Mask>();
        var content = CreateRect("Content", view).At(Anchor.Left);
        content.Add<Row>(row => (row.Spacing, row.Align) = (spacing, Anchor.Left));
        (content.FitsWidth, content.FitsHeight) = (true, true);
        return view.Add<ScrollView>(scroll => (scroll.Content, scroll.IsHorizontal, scroll.IsVertical) = (content, true, false));
    }
}
