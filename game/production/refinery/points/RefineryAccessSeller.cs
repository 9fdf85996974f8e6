namespace Quarnby;

/// <summary>The clerk at the gate. He sells the access, and afterwards says that it is paid.</summary>
public sealed class RefineryAccessSeller : Interactable
{
    public RefineryController? refinery;

    public override bool IsAvailable => refinery.Live is not null;
    public override string PromptText => Loc.GetOr("refinery_access_btn", "Доступ к НПЗ");
    public override InteractionIcon PromptIcon => refinery.Live is { HasAccess: true } ? InteractionIcon.Talk : InteractionIcon.Buy;

    protected override void Created() => refinery ??= this.FindOwner<RefineryController>("доступ не продать");

    public override void Interact(PlayerInteraction player) => LumberjackPanelUI.Instance?.Open(refinery.Live?.AccessOffer(null));
}
