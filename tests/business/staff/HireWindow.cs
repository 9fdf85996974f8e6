using Quarnby.Staging;
using static Quarnby.Tests.StaffSetup;

namespace Quarnby.Tests;

/// <summary>In a game of its own, whose office has free seats.</summary>
public class HireWindow : WindowSample<HireStaffPanelUI>
{
    public override Func<Stage>? OwnStage => static () => Stage.NewGame();

    public override void Fill(Stage stage) => BuildOffice(stage);

    public override void Open(Stage stage) => Panel.OpenForDriver();
}
