/*
 * Lets the player take the foremost finished pack from the end of the belt. It is on offer only
 * while that pack is within reach, and when the hands are full the prompt says so. The conveyor
 * does the transfer and charges the stock.
 */
namespace Quarnby;

public sealed class MiniFactoryBeltOutputPoint : MiniFactoryHandPoint
{
    public MiniFactoryConveyor? conveyor;

    public override bool IsAvailable => conveyor is { HasTakeableOutput: true };

    protected override bool IsReady => conveyor is not null && !LocalHandsBusy;
    protected override InteractionIcon ReadyIcon => InteractionIcon.TakePack;
    /// <summary>
    /// State is 1 for busy hands and 0 for free ones; together with the type it changes whenever
    /// the prompt has to.
    /// </summary>
    protected override Situation Shown => new(LocalHandsBusy ? 1 : 0, conveyor?.FrontOutputType ?? default);

    protected override void Created()
    {
        conveyor ??= Node.GetInParents<MiniFactoryConveyor>();
        if (conveyor is null)
            Log.Warning("[MiniFactoryBeltOutputPoint] Не найден MiniFactoryConveyor — забрать готовое с ленты нельзя.", this);
        else
            SnapToBelt(conveyor, atInputStart: false);
    }

    protected override bool TryTransfer(PlayerCarry? hands)
    {
        if (hands is null)
            Log.Warning("[MiniFactoryBeltOutputPoint] На игроке нет PlayerCarry — забрать пак невозможно.", this);
        // Missing hands are passed on too: the conveyor refuses them and returns false.
        return conveyor?.TryTakeOutputToHands(hands) ?? false;
    }

    protected override string BuildPrompt(Situation shown) =>
        LocalHandsBusy
            ? Loc.GetOr("trunk_hands_busy", "Руки заняты")
            : Loc.GetOr("harvest_pack_take_prompt", "Взять: {0}", ResourceWarehouse.NameOf(shown.Type));
}
