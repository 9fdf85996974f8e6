using System.Globalization;

namespace Quarnby;

/// <summary>One of two saves, with what tells them apart.</summary>
public sealed class SaveCardUI : Widget
{
    public Label nameText = null!;
    public Label levelText = null!;
    public Label moneyText = null!;
    public Label earnedText = null!;
    public Label savedText = null!;
    public Button keepButton = null!;

    public void Show(SaveData save)
    {
        nameText.Text = DisplayNameSanitizer.Clean(save.playerName, 40);
        levelText.Text = $"{save.playerLevel}";
        moneyText.Text = Dollars.Of(save.money);
        earnedText.Text = Dollars.Of(save.lifetimeEarnedMoney);
        var saved = DateTimeOffset.FromUnixTimeSeconds(Math.Clamp(save.timestamp, 0, LiveOps.MaxUnix)).ToLocalTime();
        savedText.Text = $"{saved:d} {saved:HH:mm}";
    }
}
