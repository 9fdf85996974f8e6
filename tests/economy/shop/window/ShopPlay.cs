using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>A player in the shop, with only a mouse or only a gamepad.</summary>
internal sealed class ShopPlay(Stage stage, bool byGamepad = false)
{
    private const int MostPresses = 24;

    public static GemShopPanelUI Shop => GemShopPanelUI.Instance!;
    public static string? Message => Shop.messagePanel.IsShown ? Shop.messagePanel.text.Text : null;
    public static string? Recommended => Shop.Cards.SingleOrDefault(static card => card.IsRecommended)?.ProductKey;

    public static (int Money, int Gems, int Orders) Held =>
        (PlayerWallet.Instance!.Money, PlayerWallet.Instance.Gems, ContractManager.Instance!.Orders);

    public static ShopCardBase Card(string key) => Shop.Cards.Single(card => card.ProductKey == key);

    public void Open()
    {
        stage.Run(0.3);
        if (byGamepad)
        {
            stage.Press(Key.GamepadStart);
            stage.Run(0.3);
            Press(Modal.Topmost!.Node.GetAllInChildren<Label>().Single(static l => l.Text == "Shop").Node.GetInParents<Button>()!);
        }
        else
            Tap("ShopButton");
        Assert.True(Shop.IsOpen);
    }

    /// <summary>Goes to the card's tab, and presses its button.</summary>
    public void Choose(string key)
    {
        var card = Card(key);
        var tab = Array.Find(Shop.tabs.tabs, tab => card.Node.IsBelow(tab.content))!;
        if (!byGamepad)
            Press(tab.button);
        for (var presses = 0; !tab.content.IsActive && presses < MostPresses; presses++)
            stage.Press(Key.GamepadRightShoulder);
        Press(card.buyButton);
    }

    /// <summary>Also says yes on the store's sheet, and reads the reward.</summary>
    public string Take(string key)
    {
        StorePlay.AskNoPrice();
        Choose(key);
        Press(PracticeSheetUI.Instance!.takeButton);
        return ReadReward();
    }

    public string ReadReward()
    {
        Assert.True(Shop.rewardPopup.IsOpen, Message);
        var lines = Shop.rewardPopup.linesText.Text;
        Press(Shop.rewardPopup.okButton);
        return lines;
    }

    public void Tap(string textOrName)
    {
        stage.Tap(textOrName);
        stage.Run(0.4);
    }

    public void Press(Button button)
    {
        if (byGamepad)
        {
            for (var presses = 0; Interface.Selected != button && presses < MostPresses; presses++)
                stage.Press(ArrowTo(button));
            Assert.Same(button, Interface.Selected);
            stage.Press(Key.GamepadSouth);
        }
        else
            stage.Click(button.Node.Rect.ScreenArea.Centre);
        stage.Run(0.4);
    }

    private static Key ArrowTo(Button button) =>
        (button.Node.Rect.ScreenArea.Centre - Interface.Selected?.Node.Rect.ScreenArea.Centre) switch
        {
            null or { Y: < -10 } => Key.GamepadDown,
            { Y: > 10 } => Key.GamepadUp,
            { X: < 0 } => Key.GamepadLeft,
            _ => Key.GamepadRight,
        };
}
