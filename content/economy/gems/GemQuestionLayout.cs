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
        ui.costText = Amount("0", 36);
        ui.balanceText = Text("", 20, Theme.Text2);
        ui.notEnoughText = Text("", 20, Theme.CannotPay).Named("NotEnough");
        ui.confirmButtonText = Text("", 24, weight: FontWeight.SemiBold);
        ui.confirmButton = Button(ButtonStyle.Accent, 72, ui.confirmButtonText).Named("Confirm");
        var price = Row(10, Icon("ingot", 36), ui.costText, Space(), ui.balanceText);
        var cancel = Button(ButtonStyle.Neutral, "common_cancel");
        return ui.Around(Dialog(Text(""), ui.descriptionText, cancel, ui.confirmButton, price, ui.notEnoughText));
    }
}
