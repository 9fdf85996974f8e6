namespace Quarnby;

/// <summary>Where packs pass between the player's hands and the factory. One that can't be used now says why.</summary>
public abstract class MiniFactoryHandPoint : Interactable
{
    /// <summary>All that the prompt depends on. It is asked for in every frame, and built only when this changes.</summary>
    protected readonly record struct Situation(int State, ResourceType Type, int Packs = 0);

    private Situation _promptSignature;
    private string? _promptCache;

    public override InteractionSlot Slot => InteractionSlot.Item;
    public override int FocusPriority => IsReady ? 0 : HintPriority;
    public override InteractionIcon PromptIcon => IsReady ? IconOr(ReadyIcon) : InteractionIcon.Blocked;

    public override string PromptText
    {
        get
        {
            var now = Now;
            if (_promptCache is null || now != _promptSignature)
                (_promptSignature, _promptCache) = (now, BuildPrompt(now));
            return _promptCache;
        }
    }

    protected abstract bool IsReady { get; }
    protected abstract InteractionIcon ReadyIcon { get; }
    protected abstract Situation Now { get; }

    protected static int PacksInHands => LocalCarry is { HasPack: true } ? 1 : 0;

    protected override void Activated() => WhileActive.Listen(LocalizationManager.OnLanguageChanged, InvalidatePrompt);

    public override void Interact(PlayerInteraction player)
    {
        if (!TryTransfer(player.Carry) && !IsReady)
            HudHintToastUI.Instance?.Show(PromptText);
    }

    protected abstract bool TryTransfer(PlayerCarry? hands);

    protected abstract string BuildPrompt(Situation now);

    /// <summary>Why what the hands hold can't go in.</summary>
    protected static string IntakeRefusal(Situation now, bool isStockFull) =>
        isStockFull ? Loc.GetOr("mf_intake_full_prompt", "Склад завода полон")
        : now.Packs > 0 ? Loc.GetOr("mf_intake_wrong_prompt", "Завод это не берёт: {0}", ResourceWarehouse.NameOf(now.Type))
        : Loc.GetOr("mf_intake_need_prompt", "Сюда сдают сырьё для рецептов");

    protected void SnapToBelt(MiniFactoryConveyor conveyor, bool atInputStart)
    {
        if (conveyor.TryGetInteractionAnchor(atInputStart, out var anchor))
            Node.Position = anchor;
    }

    private void InvalidatePrompt() => _promptCache = null;
}
