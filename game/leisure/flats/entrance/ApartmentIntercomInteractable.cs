/*
 * Offers up to two actions at the door: the primary one opens the building's panel through the
 * zone, the secondary one takes the owner home through the interior loader. Whether the second is
 * offered is worked out on each read from the manager, the loader and the session, so nothing here
 * needs refreshing.
 */
namespace Quarnby;

/// <summary>The intercom beside the door: opens the house's panel, and lets who lives here straight in.</summary>
public sealed class ApartmentIntercomInteractable : Interactable, IMultiInteractable
{
    public ApartmentBuildingZone? zone;
    public string intercomPromptKey = "apt_prompt_intercom";
    public string enterPromptKey = "apt_prompt_enter";

    /// <summary>
    /// Keeps the zone it finds in the field, and searches the parents again only when the stored
    /// one is unset or no longer live.
    /// </summary>
    public ApartmentBuildingZone? Zone => zone = zone.Live ?? Node.GetInParents<ApartmentBuildingZone>();
    /// <summary>
    /// Having a flat is not enough: its building must be this zone's, so a flat elsewhere offers no
    /// entry here.
    /// </summary>
    public bool IsOwnerHere => ApartmentManager.Instance is { HasApartment: true } flats && flats.BuildingId == Zone?.BuildingId;

    public override string PromptText => Loc.GetOr(intercomPromptKey, "Домофон");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.OpenBuilding);

    public string PrimaryPromptText => PromptText;
    public InteractionIcon PrimaryPromptIcon => PromptIcon;
    /// <summary>
    /// The loader must exist and be idle and the player outside, so that no second entry is offered
    /// during a load or a visit.
    /// </summary>
    public bool HasSecondaryAction => IsOwnerHere && ApartmentInteriorLoader.Instance is { IsBusy: false } && !ApartmentSession.IsInside;
    public string SecondaryPromptText => Loc.GetOr(enterPromptKey, "Войти домой");
    public InteractionIcon SecondaryPromptIcon => InteractionIcon.OpenBuilding;

    public override void Interact(PlayerInteraction player)
    {
        if (Zone is { } house)
            house.OpenPanel();
        else
            Log.Warning("[ApartmentIntercom] Нет ApartmentBuildingZone в родителях.");
    }

    public void PrimaryInteract(PlayerInteraction player) => Interact(player);

    public void SecondaryInteract(PlayerInteraction player) => ApartmentInteriorLoader.Instance?.EnterHome();
}
