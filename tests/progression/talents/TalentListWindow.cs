/*
 * Supplies the talent list panel as a window sample.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class TalentListWindow : WindowSample<TalentPanelUI>
{
    public override void Open(Stage stage) => TalentPanelUI.Open();
}
