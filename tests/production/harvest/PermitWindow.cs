using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class PermitWindow : WindowSample<LumberjackPanelUI>
{
    public override void Open(Stage stage) => Panel.Open(PermitOffer.RefineryAccess(null));
}
