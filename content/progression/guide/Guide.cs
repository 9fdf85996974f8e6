/*
 * Sets up the scene's FtueManager in two steps. AddTo creates it and fills in what the map's plan
 * already tells: six points on the ground, the arrival radius and the shot of the car. Started
 * then finds what other features have put into the scene, such as the player, parts of the HUD and
 * the building slots. It hands these to the same manager, and some of them to the camera director,
 * the target marker and the intro.
 */
namespace Quarnby.Content;

/// <summary>The guide in the scene, and what it points at there: the plan's spots, and what the other features have built.</summary>
// Before the save is applied.
[CallOrder(-110)]
internal sealed class Guide : Component
{
    /// <summary>In the rig's yard and under the terminal's roof, so that the way with a barrel is short and the offer there.</summary>
    private static readonly Vector3 BeforeRig = new(2, 0, 8),
        InSaleZone = new(0, 0, 12);

    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        var points = scene.Add("GuidePoints");
        var guide = scene.Add("FtueManager").Add<FtueManager>();
        guide.walkPoint = Point(points, "Walk", SpotOf("walk_point"));
        guide.carPoint = Point(points, "Car", SpotOf("pickup"));
        guide.fuelStationPoint = Point(points, "Fuel", SpotOf("fuel_point"));
        guide.rigPoint = Point(points, "Rig", On("rig_first", BeforeRig));
        guide.refineryPoint = Point(points, "Sale", On("refinery_sale", InSaleZone));
        guide.dealershipPoint = Point(points, "Dealer", SpotOf("dealer_point"));
        // A drive ends in the yard, not on the road that passes it.
        guide.arriveRadiusDrive = 9;
        guide.cutsceneShotSeconds = 3.2f;
        (guide.carIntroCamOffset, guide.carIntroScreenPoint) = (new(4.4f, 1, 6.2f), new(0.55f, 0.46f));
        // On the manager's own node, because Started gets the manager from there.
        guide.Add<Guide>();
        guide.walkPoint.Add<WalkRing>();
    }

    protected override void Started()
    {
        var guide = Get<FtueManager>()!;
        guide.player = Scenes.FindTagged("Player");
        guide.objectiveUI = FtueObjectiveUI.Instance;
        guide.dealershipTerminal = Scenes.Find<CarDealershipTerminal>();
        guide.registrationTrigger = Scenes.Find<CompanyRegistrationTrigger>();
        guide.registrationPoint = guide.registrationTrigger?.Node;
        guide.officePoint = Scenes.FindAll<BuildingSlot>().Find(static slot => slot.AllowedBuildingType == BuildingType.Office)?.Node;
        guide.contractNpcPoint = ContractNPC.FindByNpcId(guide.FtueContractNpcId)?.Node;
        guide.hudWarehouseCounter = Scenes.Find<TopBarUI>()?.warehouseButton?.Node.Rect;
        guide.hudStaffCounter = Scenes.FindNamed("StaffSeats", evenInactive: true)?.Rect;
        guide.popup = Scenes.FindNamed("GuidePopup")?.Get<FtuePopupPanel>();
        var hud = Scenes.FindNamed(nameof(ScreenLayer.Hud))!;
        guide.popup?.canvasGroupsToHide = [hud.Child(0).GetOrAdd<AlphaGroup>()];
        var playerCamera = guide.player is { } player ? WalkingView.Find(player) : null;
        FtueStepCamDirector.Instance?.defaultPlayerCam = playerCamera;
        FtueTargetMarker.Instance?.persistentUIRoot = hud.Child(0);
        // Without a marker the right side isn't evaluated. With one, the task card and OnlineCount
        // must both exist, since neither is checked for null.
        FtueTargetMarker.Instance?.hangingHud = [guide.objectiveUI!.root.Rect, Scenes.FindNamed("OnlineCount", evenInactive: true)!.Rect];
        if (GameIntroFTUE.Instance is not { } intro)
            return;
        intro.ftueManager = guide;
        intro.playerCamera = playerCamera;
        intro.introCamera = Scenes.FindNamed(GuideCameras.Intro)?.Get<VirtualCamera>();
        intro.componentsToDisableDuringIntro = [.. hud.GetAllInChildren<Canvas>()];
    }

    private static Vector3 SpotOf(string name) => WorldMap.Plan.SpotOf(name).Position;

    /// <summary>
    /// Turns the offset with the place before adding the place's position, so that the point stays
    /// on the same side of a turned building. In an unturned place at (100, 0, 50), BeforeRig gives
    /// (102, 0, 58).
    /// </summary>
    private static Vector3 On(string placeId, Vector3 local)
    {
        var place = WorldMap.Plan.PlaceOf(placeId);
        return place.Position + Vector3.Transform(local, place.Rotation);
    }

    /// <summary>
    /// Takes X and Z alone and leaves the height to Land.On, so a height in the plan or in an
    /// offset has no effect.
    /// </summary>
    private static Node Point(Node parent, string name, Vector3 at) => new(name + "Point", parent) { Position = Land.On(at.X, at.Z) };
}
