using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class TalentTreeWindow : WindowSample<TalentTreePanelUI>
{
    public override void Open(Stage stage) => TalentTreePanelUI.Open();
}
