/*
 * Builds the dialog that asks before ingots are spent. Panel creates the HardCurrencyConfirmUI
 * component and fills its fields with the texts, the parts of the price row and three answers made
 * by Answer. The wording of these is left blank here and is for the component to set.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The question before ingots are spent: for what, how many, and how many there are.</summary>
internal static class GemQuestionLayout
{
    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("GemQuestion").Add<HardCurrencyConfirmUI>();
        ui.descriptionText = Text("");
        ui.gemIcon = Icon("ingot", 36);
        ui.costText = Amount("0", 36);
        ui.balanceText = Text("", 20, Theme.Text2);
        ui.notEnoughText = Text("", 20, Theme.CannotPay).Named("NotEnough");
        (ui.confirmButton, ui.confirmButtonText) = Answer(ButtonStyle.Accent, "Confirm");
        (ui.directBuyButton, ui.directBuyButtonText) = Answer(ButtonStyle.Accent, HardCurrencyConfirmUI.DirectBuyButtonObjectName);
        (ui.buyGemsButton, ui.buyGemsButtonText) = Answer(ButtonStyle.Neutral, "BuyGems");
        var price = Row(10, ui.gemIcon, ui.costText, Space(), ui.balanceText);
        var cancel = Button(ButtonStyle.Neutral, "common_cancel");
        return ui.Around(
            Dialog(Text(""), ui.descriptionText, cancel, ui.confirmButton, price, ui.notEnoughText, ui.directBuyButton, ui.buyGemsButton)
        );
    }

    /// <summary>
    /// Returns the label beside the button it lies in, since the component keeps both and the words
    /// start empty.
    /// </summary>
    private static (Button, Label) Answer(ButtonStyle style, string name)
    {
        var text = Text("", 24, weight: FontWeight.SemiBold);
        return (Button(style, 72, text).Named(name), text);
    }
}
