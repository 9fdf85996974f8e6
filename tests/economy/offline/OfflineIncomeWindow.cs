using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class OfflineIncomeWindow : WindowSample<OfflineIncomePanelUI>
{
    public override void Fill(Stage stage)
    {
        OilRigController
            .All[0]
            .LoadFromSave(
                new()
                {
                    rigTier = 3,
                    currentFuel = 20,
                    currentCondition = 100,
                    isRunning = true,
                }
            );
        OfflineIncomeManager.Instance!.DebugForceOfflineIncome(4 * 3600);
    }

    public override void Open(Stage stage)
    {
        Panel.Open();
        var rig = OfflineIncomeManager.Instance!.Report[0];
        Panel.rows.Show(Enumerable.Repeat(rig, 12), static (row, report) => row.Show(report));
    }
}
