using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class RigWindow : WindowSample<OilRigPanelUI>
{
    public override void Open(Stage stage) => Panel.Open(OilRigController.All[0]);
}
