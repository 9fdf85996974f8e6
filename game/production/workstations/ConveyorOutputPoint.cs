/*
 * Hands the product at the front of a machine's belt to the player. The point is available only
 * while there is output to take; full hands don't hide it but turn its icon, priority and prompt
 * into a hint. Interact checks the hands again and leaves the transfer to TryTakeOutputToHands.
 */
namespace Quarnby;

/// <summary>Gives the front product into the hands.</summary>
public sealed class ConveyorOutputPoint : ConveyorPoint
{
    public override bool IsAvailable => workstation is { HasTakeableOutput: true };
    public override int FocusPriority => LocalHandsBusy ? HintPriority : 0;
    public override InteractionIcon PromptIcon =>
        workstation is null || LocalHandsBusy ? InteractionIcon.Blocked : IconOr(InteractionIcon.TakePack);

    protected override bool IsAtBeltStart => false;
    protected override string MissingMachineWarning => "[ConveyorOutputPoint] Не найден WorkstationController — выход ленты не работает.";

    private static string HandsBusyText => Loc.GetOr("trunk_hands_busy", "Руки заняты");

    public override void Interact(PlayerInteraction player)
    {
        // A missing Carry is logged as a setup error, while full hands are ordinary play and get a
        // toast.
        if (player.Carry is not { } carry)
            Log.Warning("[ConveyorOutputPoint] На игроке нет PlayerCarry — забрать пак невозможно.", this);
        else if (carry.HasCargo)
            HudHintToastUI.Instance?.Show(HandsBusyText);
        else
            workstation?.TryTakeOutputToHands(carry);
    }

    /// <summary>
    /// The lowest bit tells whether the hands are busy and the rest is the resource: resource 3
    /// gives 6 with free hands and 7 with busy ones.
    /// </summary>
    protected override int PromptSignature(WorkstationController machine) =>
        (LocalHandsBusy ? 1 : 0) | ((int)machine.FrontOutputResource << 1);

    protected override string BuildPrompt(WorkstationController machine) =>
        LocalHandsBusy
            ? HandsBusyText
            : Loc.GetOr("harvest_pack_take_prompt", "Взять: {0}", ResourceWarehouse.NameOf(machine.FrontOutputResource));
}
