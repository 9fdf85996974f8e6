using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class SleepWindow : WindowSample<SleepPanelUI>
{
    public override void Open(Stage stage) => Panel.Open(force: true);
}
