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
        resultText.Text = rig.status == RigOfflineStatus.Ok ? ResultOf(rig) : Loc.Get(ReasonKey(rig.leftAs));
    }

    private static string ResultOf(OfflineRigReport rig) =>
        rig.wasCapped ? Loc.Get("offline_income_barrels_full", rig.barrels)
        : rig.tankAdded > 0 ? Loc.Get("offline_income_barrels_tank", rig.barrels, rig.tankAdded)
        : Loc.Get("offline_income_barrels", rig.barrels);

    private static string ReasonKey(RigStatus leftAs) =>
        leftAs switch
        {
            RigStatus.Broken => "offline_income_broken",
            RigStatus.NoFuel => "offline_income_no_fuel",
            _ => "rig_purchase_status_stopped",
        };
}
