/*
 * Supplies the passport panel, opened on its own, as a window sample.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class PassportWindow : WindowSample<PassportPanelUI>
{
    public override void Open(Stage stage) => PassportPanelUI.Open();
}
