namespace Quarnby;

/// <summary>One rig in the report of what was earned while the game was closed.</summary>
public sealed class OfflineRigRowUI : Widget
{
    public Label nameText = null!;
    public Label resultText = null!;
    public Label moneyText = null!;

    public void Show(OfflineRigReport rig)
    {
        nameText.Text = RigNames.Display(rig.rigName);
        moneyText.Text = rig.income > 0 ? $"+${rig.income}" : "";
        resultText.Text = rig.status switch
        {
            RigOfflineStatus.NoFuel => Loc.Get("offline_income_no_fuel"),
            RigOfflineStatus.Broken => Loc.Get("offline_income_broken"),
            RigOfflineStatus.Inactive => Loc.Get("rig_purchase_status_stopped"),
            _ when rig.tankAdded > 0 => Loc.Get("offline_income_barrels_tank", rig.barrels, rig.tankAdded),
            _ => Loc.Get("offline_income_barrels", rig.barrels),
        };
    }
}
