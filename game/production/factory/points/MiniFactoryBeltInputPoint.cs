/*
 * Lets the player lay a carried pack on the start of the belt. Shown asks the conveyor for its
 * input state, and readiness, icon and prompt follow from the answer. The transfer goes to the
 * conveyor, which checks the state again for itself.
 */
using static Quarnby.MiniFactoryConveyor;

namespace Quarnby;

public sealed class MiniFactoryBeltInputPoint : MiniFactoryHandPoint
{
    public MiniFactoryConveyor? conveyor;
    public bool showHintWhenHandsEmpty = true;

    /// <summary>
    /// With the hint switched off, the point appears only once the hands hold something.
    /// </summary>
    public override bool IsAvailable => conveyor is { HasInLane: true, Factory: not null } && (showHintWhenHandsEmpty || LocalHandsBusy);

    protected override bool IsReady => Shown.State == (int)InputState.Ready;
    protected override InteractionIcon ReadyIcon => InteractionIcon.PutPack;
    /// <summary>
    /// The default has state 0, which is NotConfigured, so a point without a conveyor is never
    /// ready.
    /// </summary>
    protected override Situation Shown =>
        conveyor is null ? default : new((int)conveyor.EvaluateInput(LocalCarry, out var type), type, PacksInHands);

    protected override void Created()
    {
        conveyor ??= Node.GetInParents<MiniFactoryConveyor>();
        if (conveyor is null)
            Log.Warning("[MiniFactoryBeltInputPoint] Не найден MiniFactoryConveyor — класть на ленту нельзя.", this);
        else
            SnapToBelt(conveyor, atInputStart: true);
    }

    protected override bool TryTransfer(PlayerCarry? hands) => conveyor?.TryPutFromHands(hands) ?? false;

    protected override string BuildPrompt(Situation shown) =>
        (InputState)shown.State switch
        {
            InputState.Ready => Loc.GetOr("conveyor_put_prompt", "Положить на ленту: {0}", ResourceWarehouse.NameOf(shown.Type)),
            InputState.BeltBusy => Loc.GetOr("conveyor_belt_full_prompt", "Лента занята — подождите"),
            var state => IntakeRefusal(shown, state == InputState.StockFull),
        };
}
