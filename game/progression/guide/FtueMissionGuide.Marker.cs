/*
 * Chooses what the world marker points at for the current stage and keeps track of whether this
 * guide put it there. UpdateMarker is called from ApplyStage when the stage changes and from
 * Frame's poll afterwards; it asks FindMarkerTarget for a node, then shows, moves or hides the
 * marker. The flags _markerOwned and _isPutOff that it leaves behind decide whether Frame calls it
 * again.
 */
namespace Quarnby;

// Where the marker points on the first day.
public sealed partial class FtueMissionGuide
{
    /// <summary>
    /// Searched for on first use; the result is kept, even if it is null.
    /// </summary>
    private readonly Lazy<CarDealershipPanelUI?> _dealerPanel = new(static () => Scenes.Find<CarDealershipPanelUI>(evenInactive: true));

    /// <summary>A need hint may show the marker too, which is then left alone.</summary>
    private bool _markerOwned;

    /// <summary>While he can't go on, as for want of money, or has taken other work, card and maps lead elsewhere.</summary>
    private bool _isPutOff;

    private static bool IsManagementOpen => ManagementPanelUI.Instance is { IsOpen: true };
    private static bool IsContractDialogOpen => ContractDialogPanelUI.Instance is { IsOpen: true };

    private bool IsDealerOpen => _dealerPanel.Value.Live is { IsOpen: true };

    private void UpdateMarker()
    {
        if (FtueTargetMarker.Instance is not { } marker || Core is not { Player: { } player } core)
            return;
        // Put off when the tracked mission isn't the next one, or when the HUD's focus is no goal.
        // Contract stages are exempt from the second test.
        _isPutOff =
            IsActive
            && MissionManager.Instance is { } missions
            && (missions.NextMission != missions.TrackedMission || !(IsContractStage || HudTaskFocus.Now.IsGoal));
        if (_isPutOff || FindMarkerTarget(core, player.Position) is not { } target)
        {
            // Hides the marker just when this guide showed it, so a need hint's marker survives.
            if (_markerOwned)
                marker.Hide();
            _markerOwned = false;
        }
        else if (target != marker.GetCurrentTarget())
        {
            marker.Show(target, player);
            _markerOwned = true;
        }
    }

    /// <summary>
    /// A null means no marker, as while the window that the stage needs is open. In GatherCargo a
    /// carried barrel comes first and points to the vehicle; otherwise it is the nearest barrel on
    /// the ground, then the rig, then RigPoint.
    /// </summary>
    private Node? FindMarkerTarget(FtueManager core, Vector3 from) =>
        CurrentStage switch
        {
            Stage.BuyTruck when !IsDealerOpen => core.DealershipPoint,
            Stage.BuyDriverVehicle when !IsDealerOpen && !IsManagementOpen => core.DealershipPoint,
            Stage.EnterTruck => _purchasedTruck.Live,
            Stage.RegisterCompany => core.RegistrationPoint,
            Stage.BuildOffice => core.OfficePoint,
            Stage.HireLandman or Stage.HireDriver or Stage.AssignDriver or Stage.SendDelivery when !IsManagementOpen => core.OfficePoint,
            Stage.TakeContract when !IsContractDialogOpen => NearestPlace.CustomerWithOffer()?.Node
                ?? FigureOf(core.FtueContractNpcId)
                ?? core.ContractNpcPoint,
            Stage.GatherCargo when core.CarriesBarrel => PlayerVehicle,
            Stage.GatherCargo => RigToLoadAt(core) is { } rig ? rig.FindNearestGroundBarrel(from) ?? rig.Node : core.RigPoint,
            Stage.DeliverContract when !IsContractDialogOpen => FigureOf(RunningContract?.NpcId) ?? core.ContractNpcPoint,
            _ => null,
        };

    /// <summary>The one that the card names, if there are several.</summary>
    private static OilRigController? RigToLoadAt(FtueManager core) =>
        HudTaskFocus.Now.Haul is { From: HaulPlace.Rig, Target: { } place } ? place.Get<OilRigController>() : core.GetFtueRig();

    /// <summary>
    /// Gives null when no figure is found, which lets the callers fall back to ContractNpcPoint.
    /// </summary>
    private static Node? FigureOf(string? npcId) => ContractNPC.FindByNpcId(npcId)?.Node;
}
