/*
 * Hands a carried pack directly to the factory's stock. EvaluateIntake supplies the state from
 * which readiness and prompt are derived, and TryIntakeFromHands does the booking. No conveyor is
 * involved, so a busy belt doesn't hold it up.
 */
using static Quarnby.MiniFactoryController;

namespace Quarnby;

/// <summary>Takes a pack straight into the stock, past the belt.</summary>
public sealed class MiniFactoryIntakePoint : MiniFactoryHandPoint
{
    public MiniFactoryController? factory;
    public bool showHintWhenHandsEmpty = true;

    /// <summary>
    /// Without a factory the point is not offered, whatever the hands hold.
    /// </summary>
    public override bool IsAvailable => factory is not null && (showHintWhenHandsEmpty || LocalHandsBusy);

    protected override bool IsReady => Shown.State == (int)IntakeState.Ready;
    protected override InteractionIcon ReadyIcon => InteractionIcon.PutPack;
    /// <summary>
    /// The state is IntakeState cast to int, and IsReady and BuildPrompt compare it with the same
    /// enum.
    /// </summary>
    protected override Situation Shown =>
        factory is null ? default : new((int)factory.EvaluateIntake(LocalCarry, out var type, out _), type, PacksInHands);

    protected override void Created()
    {
        if ((factory ??= Node.GetInParents<MiniFactoryController>()) is null)
            Log.Warning("[MiniFactoryIntakePoint] Не найден MiniFactoryController — приём сырья не работает.", this);
    }

    protected override bool TryTransfer(PlayerCarry? hands) => factory?.TryIntakeFromHands(hands, Node.Position) ?? false;

    /// <summary>
    /// Every state but Ready ends in a refusal, and IntakeRefusal tells wrong cargo from empty
    /// hands by the number of packs.
    /// </summary>
    protected override string BuildPrompt(Situation shown) =>
        shown.State == (int)IntakeState.Ready
            ? Loc.GetOr("mf_intake_prompt", "Сдать на завод: {0}", ResourceWarehouse.NameOf(shown.Type))
            : IntakeRefusal(shown, shown.State == (int)IntakeState.Full);
}
