using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class LanguageWindow : WindowSample<LanguageSelectPanelUI>
{
    public override void Open(Stage stage)
    {
        SettingsPanelUI.Instance!.Open();
        Panel.Open();
    }
}
