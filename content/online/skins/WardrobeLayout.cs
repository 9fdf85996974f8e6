/*
 * Lays out the wardrobe window: a large picture, texts and the action button at the left, a grid
 * of skin cards at the right. The panel component is made first, because Chosen and Cards fill its
 * fields while they build their columns; only then does it take the window around them.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The wardrobe: the chosen skin at the left, the cards of the class at the right.</summary>
internal static class WardrobeLayout
{
    /// <summary>
    /// The columns must fit: 636 + 24 + 572 and a padding of 24 on both sides make exactly 1280.
    /// </summary>
    private const float Width = 1280,
        Height = 800;

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("Wardrobe").Add<WardrobePanelUI>();
        ui.classNameText = Text("", 22, Theme.Text2OverWorld);
        ui.message = ToastMessage();
        var body = Row(24, Chosen(ui), Cards(ui)).Padded(24);
        var title = Row(0, ui.classNameText).Padded(new(12, 0));
        return ui.Around(
            Window("skin", "wardrobe_title", body, Width, Height, title, MoneyOwned(), IngotsOwned())
                .Holding(ui.message.At(Anchor.Bottom, 0, 90))
        );
    }

    private static Column Chosen(WardrobePanelUI ui)
    {
        ui.selectedPicture = Picture(285, 420).At(Anchor.Centre).But(static picture => picture.KeepsAspect = true);
        ui.selectedGround = Picture(636, 440, corners: Theme.Corners.Card).Holding(ui.selectedPicture);
        ui.selectedNameText = Text("", 32, weight: FontWeight.Bold);
        ui.selectedDescText = Text("", 20, Theme.Text2OverWorld).But(static label => label.Wraps = true);
        ui.actionButtonLabel = Text("", 26, weight: FontWeight.SemiBold);
        ui.actionButton = Button(ButtonStyle.Accent, 84, ui.actionButtonLabel).Named("WardrobeAction");
        // The space takes up what height is left, so the button stays at the bottom however long
        // the description is.
        return Column(8, ui.selectedGround, ui.selectedNameText, ui.selectedDescText, Space(), ui.actionButton).Size(636, 656);
    }

    private static Column Cards(WardrobePanelUI ui)
    {
        ui.hintText = Text("", 18, Theme.Text2).Grow();
        // Three cards of 180 and two gaps of 16 give 572, the width of this column.
        var cards = SkinCards.Strip(out ui.strip, columns: 3, cardWidth: 180, cardHeight: 280, gap: 16);
        return Column(8, cards, Space(), Row(10, Icon("info", 22, Theme.Text2), ui.hintText).Height(48)).Size(572, 656);
    }
}
