using Quarnby.Staging;

namespace Quarnby.Tests;

public class ToastPlaceTests
{
    [Fact]
    public void A_toast_leaves_the_last_row_of_a_tall_window_free_and_comes_back_afterwards()
    {
        using var stage = Stage.NewGame();
        var toast = HudHintToastUI.Instance!;
        toast.Show("A line");
        stage.Run(0.3);
        var usual = toast.panelRoot!.Rect.ScreenArea;

        var window = Scenes.Find<SettingsPanelUI>(evenInactive: true)!;
        window.Open();
        stage.Run(0.4);
        var inset = 24 * Interface.PixelsPerUnit;
        var lastRow = window.window.card.Node.Rect.ScreenArea.Min.Y + inset;
        Assert.True(usual.Max.Y > lastRow);
        Assert.InRange(toast.panelRoot!.Rect.ScreenArea.Max.Y, usual.Max.Y - usual.Min.Y, lastRow);

        stage.Press(Key.Escape);
        stage.Run(0.4);
        Assert.Equal(usual, toast.panelRoot!.Rect.ScreenArea);

        ChatPanelUI.Instance!.Open();
        toast.Show(string.Join(' ', Enumerable.Repeat("Many words", 20)));
        stage.Run(0.4);
        Assert.False(toast.panelRoot!.Rect.ScreenArea.Overlaps(ChatPanelUI.Instance.window.card.Node.Rect.ScreenArea));
    }
}
