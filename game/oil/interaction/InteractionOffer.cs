namespace Quarnby;

/// <summary>An action that an area offers to whoever stands in it, on foot or at the wheel.</summary>
public sealed class InteractionOffer(Component owner, InteractionSlot slot, InteractionIcon icon, Action? execute, int priority = 0)
{
    public Component Owner { get; } = owner;
    public InteractionSlot Slot { get; } = slot;

    /// <summary>Rank among offers and against the object in focus, which wins a draw.</summary>
    public int Priority => IsForWholeLoad && PlayerInteraction.Local?.Carry is { HasCargo: true } ? Math.Min(priority, 0) : priority;

    /// <summary>
    /// Beside it single pieces can still be taken, by the second button. And whoever carries something wants to put it down first.
    /// </summary>
    public bool IsForWholeLoad { get; init; }

    /// <summary>The owner says in each frame whether the offer stands.</summary>
    public bool Visible { get; set; }
    public string Text { get; set; } = "";
    public InteractionIcon Icon { get; set; } = icon;

    public bool IsLive => Visible && !Owner.IsDestroyed;

    public void Execute()
    {
        if (IsLive)
            execute?.Invoke();
    }
}
