/*
 * Holds the nodes, panels and settings that the guide works with, as public fields to be filled
 * from outside. The properties below read the nodes and components through Live at each access, so
 * an object that is gone reads as null and callers need a single null check. Code that uses a
 * field directly, as MarkerTargetOf does with fuelStationPoint, has to go through Live itself.
 * FindCar fills the car and its tank when they were left empty.
 */
namespace Quarnby;

// What the scene gives the guide; any of it may be missing. The other parts of the guide read it here too.
public sealed partial class FtueManager
{
    public Node? player;
    public FtueObjectiveUI? objectiveUI;
    public FtuePopupPanel? popup;
    public Node? walkPoint,
        carPoint,
        fuelStationPoint,
        rigPoint,
        refineryPoint;
    public Node? registrationPoint,
        officePoint,
        contractNpcPoint,
        dealershipPoint;
    public CarDealershipTerminal? dealershipTerminal;
    public CompanyRegistrationTrigger? registrationTrigger;
    public Rectangle? hudWarehouseCounter,
        hudStaffCounter,
        hudRunToggle;

    // Looked for when left empty.
    public CarEnterExit? carSystem;
    /// <summary>
    /// A tank set beforehand stays; FindCar only fills an empty field, from the root of the car it
    /// found.
    /// </summary>
    public Veltra_FuelTank? carFuelTank;
    public OilRigPanelUI? rigPanelUI;

    public float walkReachDistance = 4.5f;
    /// <summary>
    /// It also decides when a dry tank strands the player: 15 away from the goal does, 13 doesn't.
    /// </summary>
    public float arriveRadiusDrive = 14;
    /// <summary>
    /// Read it through RequiredBarrels, which fits it to the slots of the truck.
    /// </summary>
    public int requiredBarrels = 4;
    public string ftueVehicleId = "bus_02";
    public string ftueContractNpcId = "npz_buyer";

    public string carIntroCamId = "CarIntro",
        fuelStationCamId = "FuelStationWide",
        rigCamId = "RigCloseUp",
        refineryCamId = "RefineryWide";
    public float cutscenePopupDelay = 1.4f;
    public float cutsceneShotSeconds = FtueCutscene.DefaultShotSeconds;
    /// <summary>
    /// It doesn't reach the shot of ToCar, which is never cut to.
    /// </summary>
    public bool cutsceneHardCut = true;
    public bool carIntroAutoFrame = true;
    public Vector3 carIntroCamOffset = new(3, 1.4f, 4.4f);
    public Vector2 carIntroScreenPoint = new(0.6f, 0.62f);
    public bool holdBrakeDuringPopup = true;

    public GameBalanceConfig Cfg => GameBalanceConfig.Instance;
    public Node? Player => player.Live;
    public FtuePopupPanel? Popup => popup.Live;
    public Node? WalkPoint => walkPoint.Live;
    public Node? RigPoint => rigPoint.Live;
    public Node? RegistrationPoint => registrationPoint.Live;
    public Node? OfficePoint => officePoint.Live;
    public Node? ContractNpcPoint => contractNpcPoint.Live;
    public Node? DealershipPoint => dealershipPoint.Live;
    public CarDealershipTerminal? DealershipTerminal => dealershipTerminal.Live;
    public CompanyRegistrationTrigger? RegistrationTrigger => registrationTrigger.Live;
    public Rectangle? HudWarehouseCounter => hudWarehouseCounter.Live;
    public Rectangle? HudStaffCounter => hudStaffCounter.Live;
    public Rectangle? HudRunToggle => hudRunToggle.Live;
    public float WalkReachDistance => walkReachDistance;
    public float ArriveRadiusDrive => arriveRadiusDrive;
    public string FtueVehicleId => ftueVehicleId;
    public string FtueContractNpcId => ftueContractNpcId;
    public string CarIntroCamId => carIntroCamId;
    public float CutsceneLineDelay => cutscenePopupDelay;
    public float CutsceneShotSeconds => cutsceneShotSeconds;
    public bool CarIntroAutoFrame => carIntroAutoFrame;
    public Vector3 CarIntroCamOffset => carIntroCamOffset;
    public Vector2 CarIntroScreenPoint => carIntroScreenPoint;
    public bool HoldBrakeDuringPopup => holdBrakeDuringPopup;
}
