using Quarnby.Staging;

namespace Quarnby.Tests;

public class ScannerTests
{
    [Fact]
    public void Its_buttons_stay_on_its_card_in_every_language_and_a_gamepad_reads_Select_only_there()
    {
        using var stage = Stage.NewGame();
        var map = Scenes.Find<MapPadKey>()!;
        stage.Press(Key.GamepadLeft);
        Assert.True(map.cap.IsActive);
        foreach (var (language, _) in LocalizationManager.SupportedLanguages)
        {
            LocalizationManager.Instance!.SetLanguage(language);
            Assert.True(DrillingSiteController.All[0].TryStartScout());
            stage.Run(0.3);
            Assert.False(map.cap.IsActive);
            var scanner = Scenes.Find<ScannerHUD>()!;
            var (card, last) = (scanner.panelRoot!.Rect.ScreenArea, scanner.commitButton!.Node.Rect.ScreenArea);
            Assert.True(card.Contains(last.Min) && card.Contains(last.Max), language);
            stage.Press(Key.GamepadSelect);
            stage.Run(0.3);
            Assert.False(DrillingSiteController.All[0].IsScanning || FullMapPanelUI.Instance!.IsOpen);
        }
    }
}
