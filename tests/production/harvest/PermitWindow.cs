using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class PermitWindow : WindowSample<LumberjackPanelUI>
{
    public override void Open(Stage stage) => Scenes.Find<RefineryAccessSeller>()!.Interact(PlayerInteraction.Local!);
}
