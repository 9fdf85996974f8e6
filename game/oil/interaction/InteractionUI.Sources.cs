/*
 * Decides what the main and alternative button of each row stand for. ResolveSources reads the
 * player's focus, and SetRow weighs it against the best InteractionOffers entry of that row and
 * gives each view a Source. That Source later supplies the caption through Describe and carries
 * out an object's action through Act.
 */
namespace Quarnby;

// Which action each button stands for.
public sealed partial class InteractionUI
{
    public enum SourceKind
    {
        None = 0,
        Interactable = 1,
        MultiPrimary = 2,
        MultiSecondary = 3,

        /// <summary>What an object of the lower row does with the things in the hands.</summary>
        ItemAction = 4,
        Offer = 5,
    }

    /// <summary>
    /// The default value has kind None and no references, and stands for a button without an
    /// action.
    /// </summary>
    private readonly record struct Source(
        SourceKind Kind,
        Interactable? Interactable = null,
        IItemSlotAction? ItemAction = null,
        InteractionOffer? Offer = null
    )
    {
        public Component? Thing => Interactable ?? Offer?.Owner;

        private IMultiInteractable? Multi => Interactable as IMultiInteractable;

        /// <summary>
        /// Handles only the kinds that belong to an object; Offer and None do nothing here. Multi
        /// can be used unchecked because SetRow gives the two Multi kinds only to an
        /// IMultiInteractable.
        /// </summary>
        public void Act(Interactable thing, PlayerInteraction player)
        {
            switch (Kind)
            {
                case SourceKind.Interactable:
                    thing.Interact(player);
                    break;
                case SourceKind.MultiPrimary:
                    Multi!.PrimaryInteract(player);
                    break;
                case SourceKind.MultiSecondary:
                    Multi!.SecondaryInteract(player);
                    break;
                case SourceKind.ItemAction:
                    ItemAction!.ItemInteract(player);
                    break;
            }
        }

        /// <summary>Caption and icon; false when there is nothing to show.</summary>
        public bool Describe(out string text, out InteractionIcon icon, out Sprite? picture)
        {
            (text, icon, picture) = ("", InteractionIcon.Default, null);
            // Offers come first because they carry no Interactable and would fail the check below,
            // which also ends kind None.
            if (Kind == SourceKind.Offer)
            {
                (text, icon) = (Offer!.Text, Offer.Icon);
                return Offer.IsLive;
            }
            if (Interactable.Live is not { } thing)
                return false;
            switch (Kind)
            {
                case SourceKind.Interactable:
                    (text, icon, picture) = (thing.PromptText, thing.PromptIcon, thing.PromptIconSprite);
                    break;
                case SourceKind.MultiPrimary:
                    (text, icon) = (Multi!.PrimaryPromptText, Multi.PrimaryPromptIcon);
                    break;
                case SourceKind.ItemAction:
                    (text, icon) = (ItemAction!.ItemPromptText, ItemAction.ItemPromptIcon);
                    break;
                case SourceKind.MultiSecondary:
                    // The second action can lapse while the button still stands for it, so it is
                    // asked again at each description.
                    if (!Multi!.HasSecondaryAction)
                        return false;
                    (text, icon) = (Multi.SecondaryPromptText, Multi.SecondaryPromptIcon);
                    return text.Length > 0;
            }
            return true;
        }
    }

    /// <summary>True when a button now stands for something else.</summary>
    private bool ResolveSources()
    {
        // While the player isn't searching, the focus counts as empty and the rows show only
        // offers.
        var player = playerInteraction.Live is { IsSearchActive: true } one ? one : null;
        var (building, item, action) = (player?.CurrentBuilding, player?.CurrentItem, player?.CurrentItemAction);
        // Joined below with | rather than ||, because SetRow must run for both rows; a short
        // circuit would leave the upper row stale whenever the lower one changed.
        var hasChanged = SetRow(_bottom, _bottomAlt, InteractionSlot.Building, building, building?.FocusPriority ?? 0);
        if (action is null)
            return hasChanged | SetRow(_top, _topAlt, InteractionSlot.Item, item, item?.FocusPriority ?? 0);
        // With an item action the object ranks at 0, whatever its own FocusPriority says.
        return hasChanged | SetRow(_top, _topAlt, InteractionSlot.Item, item, 0, action);
    }

    /// <summary>In a draw the object wins over the offer.</summary>
    private static bool SetRow(
        ButtonView main,
        ButtonView alternative,
        InteractionSlot slot,
        Interactable? focus,
        int priority,
        IItemSlotAction? action = null
    )
    {
        var offer = InteractionOffers.GetBest(slot);
        Source ofFocus = focus is null ? default
            : action is not null ? new(SourceKind.ItemAction, focus, action)
            : new(focus is IMultiInteractable ? SourceKind.MultiPrimary : SourceKind.Interactable, focus),
            second = default;
        // A focus of 0 beats an offer of 0, while a hint at -50 loses to it. When there is neither
        // focus nor offer, both buttons are cleared here.
        if (offer is null || (focus is not null && priority >= offer.Priority))
        {
            // Only an object with two actions fills the second button; the offer that lost isn't
            // shown there.
            if (ofFocus.Kind == SourceKind.MultiPrimary)
                second = new(SourceKind.MultiSecondary, focus);
            return main.Set(ofFocus) | alternative.Set(second);
        }
        // A further offer goes before the object. Otherwise a whole-load offer leaves the object
        // the second button, unless that is a mere hint. With such an offer at 10 and an object at
        // 0, empty hands get the offer first and the object second; loaded hands lower the offer
        // to 0, and the object wins the draw above.
        if (InteractionOffers.GetBest(slot, exclude: offer) is { } next)
            second = new(SourceKind.Offer, Offer: next);
        else if (offer.IsForWholeLoad && priority > Interactable.HintPriority)
            second = ofFocus;
        return main.Set(new(SourceKind.Offer, Offer: offer)) | alternative.Set(second);
    }
}
