/*
 * Builds the node trees of the shop's confirmation and reward sheets. Both methods go the same
 * way: they put the component on a new node, hand it the controls through its fields, lay these
 * out in a column, and let Sheet give the column its width, ground and opening. Around then joins
 * the framed sheet to the component, which is returned with its amounts and messages still empty.
 */
using static Quarnby.Content.Elements;
using static Quarnby.Content.PaperParts;

namespace Quarnby.Content;

/// <summary>The two sheets over the shop: the question for gems, and what a purchase has brought.</summary>
internal static class ShopPopups
{
    private const float Width = 640;

    public static ShopConfirmDialogUI Confirmation()
    {
        var ui = new Node("ShopConfirm").Add<ShopConfirmDialogUI>();
        var title = Ink(30, FontWeight.Bold).Wrapping(2);
        ui.artImage = ShopCardParts.Art(12);
        ui.descriptionText = Note(20).Wrapping(4);
        ui.costText = Amount("", 36);
        ui.balanceText = Note(20);
        ui.shortText = Text("", 20, Theme.InkBad, FontWeight.SemiBold);
        ui.confirmButton = Button(ButtonStyle.Gold, "econ_confirm").Named("ShopConfirmYes");
        ui.toGemsButton = Button(ButtonStyle.Go, "econ_buy_gems").Named("ShopToGems");
        var cancel = Button(ButtonStyle.Go, "common_cancel").Quiet();
        // Confirm and to-gems share the last row, and nothing in this method hides either, so
        // choosing between them is left to the code that holds the component.
        var sheet = Column(
            16,
            Area(ui.artImage).Height(250).OnSky(),
            title,
            ui.descriptionText,
            Row(10, Icon("ingot", 36), ui.costText, Space(), ui.balanceText),
            ui.shortText,
            Row(16, cancel.Grow(), ui.confirmButton.Grow(), ui.toGemsButton.Grow())
        );
        ui.Around(Framed(Sheet(sheet, Theme.PaperCard), title, cancel).Dimming());
        return ui;
    }

    public static ShopRewardPopupUI Reward()
    {
        var ui = new Node("ShopReward").Add<ShopRewardPopupUI>();
        var title = Text("", 30, Theme.Gold, FontWeight.Bold).Centred();
        ui.rays = ShopCardParts.Rays(440, Theme.Gold.WithAlpha(0.45f));
        ui.artImage = ShopCardParts.Art(40);
        ui.linesText = Text("", 26, weight: FontWeight.SemiBold).Centred().Wrapping(6);
        var ok = Button(ButtonStyle.Accent, "shop_reward_ok").Named("ShopRewardOk");
        var sheet = Sheet(Column(16, title, Area(ui.rays, ui.artImage).Height(360), ui.linesText, ok), Theme.Panel.WithAlpha(1));
        // This relies on Sheet having ended with Softly, since OpensSoftly is taken for granted.
        // Its length comes from the component's showDuration, so change it there.
        sheet.Get<OpensSoftly>()!.But(softly => (softly.startSize, softly.seconds) = (0.8f, ui.showDuration));
        ui.Around(Framed(sheet, title, ok).Dimming());
        return ui;
    }

    /// <summary>
    /// OnWindow comes before the recolouring, which needs an Image on the column and would fail on
    /// null without one.
    /// </summary>
    private static Column Sheet(Column parts, Color ground) =>
        parts.Padded(32).Width(Width).At(Anchor.Centre).OnWindow().But(sheet => sheet.Get<Image>()!.Color = ground).Softly();
}
