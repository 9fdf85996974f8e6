using Quarnby.Staging;
using static Quarnby.Tests.StaffSetup;

namespace Quarnby.Tests;

/// <summary>Short cuts to a company that may open the management window.</summary>
public static class ManagementSetup
{
    public static ManagementPanelUI Management => ManagementPanelUI.Instance!;

    public static void FoundCompany(Stage stage, int boughtSeats = 0)
    {
        CompanyManager.Instance!.RegisterCompanyPaid("Steppe Oil", 0);
        BuildOffice(stage, boughtSeats);
    }

    public static void GrowToRigs(Stage stage, int count)
    {
        foreach (var site in DrillingSiteController.All.Take(count - OilRigController.All.Count).ToList())
            site.LoadFromSave(new() { siteId = site.SiteId, state = (int)DrillingSiteState.Built });
        stage.Run(0.1);
    }

    public static void Drain(OilRigController rig)
    {
        var record = rig.GetSaveData();
        record.currentFuel = 0;
        rig.LoadFromSave(record);
    }

    /// <summary>Pumps until the pads are full, and stops the rigs.</summary>
    public static void FillPads(Stage stage, params OilRigController[] rigs)
    {
        var usual = rigs[0].speedSecondsPerBarrel;
        foreach (var rig in rigs)
        {
            rig.AddFuel(rig.MaxFuel);
            Assert.True(rig.TryStartProduction());
            rig.speedSecondsPerBarrel = [0.2f];
        }
        stage.RunUntil(() => Array.TrueForAll(rigs, static rig => rig.IsStorageFull), within: 120);
        foreach (var rig in rigs)
        {
            rig.speedSecondsPerBarrel = usual;
            rig.StopProduction();
        }
    }

    /// <summary>Every list is long, and most rows are of another kind than their neighbours.</summary>
    public static void FillAllPages(Stage stage)
    {
        FoundCompany(stage, boughtSeats: 9);
        GrowToRigs(stage, 10);
        Hire("landman_01");
        Hire("sales_03");
        foreach (var id in (string[])["driver_01", "driver_03", "driver_06", "driver_08"])
            HireReadyDriver(id);
        Hire("driver_12").salaryDebt = true;
        VehicleConditionManager.Instance!.SetCondition(AddVehicle("truck_tank"), 0.15f);
        var rigs = OilRigController.All;
        FillPads(stage, rigs[0], rigs[1]);
        Assert.True(Staff.TryStartDelivery(rigs[0], out _));
        Assert.True(rigs[0].TryStartProduction() && rigs[1].TryStartProduction());
        rigs[2].ForceBreakdown();
        Drain(rigs[3]);
    }
}
