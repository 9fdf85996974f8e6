/*
 * Opens the settings, then the server panel with its address choice clicked and the field blurred.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class ServerChoiceWindow : MenuWindow<ServerChoiceUI>
{
    public override void Open(Stage stage)
    {
        SettingsPanelUI.Instance!.Open();
        Panel.Open();
        Panel.addressButton.Click();
        Panel.addressInput.Blur();
    }
}
