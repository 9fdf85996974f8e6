namespace Quarnby;

/// <summary>The motel's desk: opens the panel, and leads a tenant straight into his room.</summary>
public sealed class MotelReceptionInteractable : Interactable, IMultiInteractable
{
    public MotelZone? zone;

    public static bool CanEnter =>
        MotelManager.Instance is { IsBooked: true } && ApartmentInteriorLoader.Instance is { IsInside: false, IsBusy: false };

    public override string PromptText => Loc.GetOr("motel_prompt_reception", "Ресепшн");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.Talk);

    public string PrimaryPromptText => PromptText;
    public InteractionIcon PrimaryPromptIcon => PromptIcon;
    public bool HasSecondaryAction => CanEnter;
    public string SecondaryPromptText => Loc.GetOr("motel_prompt_enter", "В номер");
    public InteractionIcon SecondaryPromptIcon => InteractionIcon.OpenBuilding;

    public override void Interact(PlayerInteraction player)
    {
        if ((zone = zone.Live ?? Node.GetInParents<MotelZone>()) is { } motel)
            motel.OpenPanel(preselect: 0);
        else
            Log.Warning("[MotelReception] Нет MotelZone в родителях.");
    }

    public void PrimaryInteract(PlayerInteraction player) => Interact(player);

    public void SecondaryInteract(PlayerInteraction player) => MotelManager.Instance?.EnterRoom();
}
