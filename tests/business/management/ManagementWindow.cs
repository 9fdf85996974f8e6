/*
 * Offers the management panel as a window sample: a new game is filled by the setup helpers, gains
 * an owned station with an operator, and then the panel opens.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class ManagementWindow : WindowSample<ManagementPanelUI>
{
    public override Func<Stage>? OwnStage => static () => Stage.NewGame();

    public override void Fill(Stage stage)
    {
        ManagementSetup.FillAllPages(stage);
        BusyDay.FillRefinery();
        GasStationBusinessManager.Instance!.LoadFromSave(new() { owned = true, operatorHired = true });
    }

    public override void Open(Stage stage) => Panel.Open();
}
