namespace Quarnby;

/// <summary>Gives a pack of the first product in stock, past the belt.</summary>
public sealed class MiniFactoryOutputPoint : MiniFactoryHandPoint
{
    public MiniFactoryController? factory;

    public override bool IsAvailable => factory is not null;

    protected override bool IsReady => CanTake(out _);
    protected override InteractionIcon ReadyIcon => InteractionIcon.TakePack;
    protected override Situation Shown =>
        factory is not null && factory.TryGetFirstOutput(out var type)
            ? new(LocalHandsBusy ? 1 : 0, type, factory.PacksAvailable(type))
            : default;

    protected override void Created()
    {
        if ((factory ??= Node.GetInParents<MiniFactoryController>()) is null)
            Log.Warning("[MiniFactoryOutputPoint] Не найден MiniFactoryController — выдача не работает.", this);
    }

    public bool CanTake(out ResourceType type)
    {
        type = ResourceType.Metal;
        return factory is not null && LocalCarry is { HasCargo: false } && factory.TryGetFirstOutput(out type);
    }

    protected override bool TryTransfer(PlayerCarry? hands) => CanTake(out var type) && factory!.TryTakeToHands(type, hands, Node.Position);

    protected override string BuildPrompt(Situation shown) =>
        shown.Packs < 1 ? Loc.GetOr("mf_take_empty_prompt", "Готового пока нет")
        : LocalHandsBusy ? Loc.GetOr("mf_take_hands_busy", "Освободите руки")
        : Loc.GetOr("mf_take_prompt", "Взять: {0} ×{1}", ResourceWarehouse.NameOf(shown.Type), shown.Packs);
}
