namespace Quarnby;

// Using an item: at once, or at the end of its animation. Until then the unit stays in its slot.
public sealed partial class PlayerInventory
{
    private const int AnySlot = -1;

    public Signal<ItemData> OnItemUsed { get; } = new();
    public Signal<ItemData> OnItemUseStarted { get; } = new();

    /// <summary>An animated use has ended without effect.</summary>
    public Signal<ItemData> OnItemUseCancelled { get; } = new();

    /// <summary>Why the player can't drink or smoke now. An effect that refuses keeps its own reason.</summary>
    public string? LastUseDeclineMessage { get; private set; }

    /// <summary>True when the use is complete or has begun.</summary>
    public bool TryUseFromSlot(int index)
    {
        LastUseDeclineMessage = null;
        if (SlotAt(index).item is not { canUse: true } item)
            return false;
        if (item.useAnimation != ItemUseAnimation.None)
        {
            if (PlayerConsumeAnimator.Local is { } animator)
                return TryBeginUse(item, animator);
            Log.Warning($"[PlayerInventory] {item.itemId}: нет PlayerConsumeAnimator на игроке — эффект без анимации, сразу", this);
        }
        return CompleteUse(item, index, playSound: true);
    }

    private bool TryBeginUse(ItemData item, PlayerConsumeAnimator animator)
    {
        if (!animator.CanPlay(item.useAnimation, out var reason))
        {
            LastUseDeclineMessage = reason;
            return false;
        }
        if (item.useEffect?.CanApply(item) == false || !animator.TryPlay(item, OnUseAnimFinished, OnUseAnimCancelled))
            return false;
        PlayUseSound(item);
        OnItemUseStarted.Raise(item);
        return true;
    }

    private void OnUseAnimFinished(ItemData item, float seconds)
    {
        if (item.consumeOnUse && GetCount(item) < 1)
            Log.Warning($"[PlayerInventory] {item.itemId}: к концу анимации предмета нет в инвентаре — эффект не применён", this);
        else if (CompleteUse(item, AnySlot, playSound: false))
            return;
        OnUseAnimCancelled(item);
    }

    private void OnUseAnimCancelled(ItemData item) => OnItemUseCancelled.Raise(item);

    private bool CompleteUse(ItemData item, int slotIndex, bool playSound)
    {
        if (item.useEffect?.Apply(item) == false)
            return false;
        if (item.consumeOnUse && slotIndex == AnySlot)
            TryRemoveItem(item, 1);
        else if (item.consumeOnUse)
            RemoveFromSlot(slotIndex, 1);
        if (playSound)
            PlayUseSound(item);
        OnItemUsed.Raise(item);
        SaveSoon();
        return true;
    }

    private static void PlayUseSound(ItemData item) =>
        GameSfx.Play3DClip(GameSfx.GetClip(item.useSound), LocalPlayerRig.PlayerTransform?.Position ?? default);
}
