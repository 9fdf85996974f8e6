/*
 * Gives the pier tests their shortcuts to the berths, the truck and the carrying player, and the
 * steps that bring a stage to a starting point. The shortcuts look their objects up at each use,
 * so they hold nothing from before a restart. ParkAt sets the vehicle down in the bay at once,
 * while DriveTo covers the way by driving.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

internal static class PierScenes
{
    public static PortExportBerth ExportPier => PortExportBerth.Instance!;
    public static PortImportBerth ImportPier => PortImportBerth.Instance!;
    public static PlayerCarry Carry => PlayerInteraction.FindLocalCarry()!;
    public static Node Pickup => PortScenes.Truck.Node.Root;

    public static List<CargoPack> PacksOn(PortPad pad) => pad.Node.GetAllInChildren<CargoPack>();

    public static MissionRuntime SkipToMission(string id)
    {
        var missions = MissionManager.Instance!;
        var wanted = missions.GetMission(id)!;
        // Earlier story missions are completed and claimed in story order, so that the wanted one
        // can become active.
        foreach (var earlier in missions.GetStoryMissions().TakeWhile(mission => mission != wanted))
        {
            missions.DebugCompleteMission(earlier.Data.missionId);
            missions.ClaimWithoutReward(earlier);
        }
        missions.TrackMission(wanted);
        Assert.Equal(MissionStatus.Active, wanted.Status);
        return wanted;
    }

    /// <summary>Ends at the wheel.</summary>
    public static void ParkAt(this Stage stage, Node bay, Node? vehicle = null)
    {
        vehicle ??= Pickup;
        if (CarEnterExit.CurrentDrivenCar is null)
            stage.GetIn(vehicle);
        // Set down 0.3 above the bay and turned a quarter from its heading; the run then lets the
        // vehicle settle.
        Veltra.Transport(vehicle.Get<Veltra_CarController>(), bay.ToWorld(new(0, 0.3f, 0)), bay.Rotation * Maths.Yaw(90));
        stage.Run(1.5);
    }

    public static void DriveTo(this Stage stage, Node bay)
    {
        stage.DriveTo(bay.Position.X, bay.Position.Z);
        stage.Run(0.5);
    }

    /// <summary>From the bay, around the posts.</summary>
    public static void WalkToGangway(this Stage stage)
    {
        var gangway = Scenes.Find<PortExportGangway>()!;
        stage.WalkTo(gangway.Node.Position.X, 673);
        stage.WalkBefore(gangway);
    }
}
