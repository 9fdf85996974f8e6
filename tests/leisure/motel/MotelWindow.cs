using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class MotelWindow : WindowSample<MotelPanelUI>
{
    public override bool ListsFit => true;

    public override void Open(Stage stage) => Panel.Open(MotelZone.Instance!, preselect: 4);
}
