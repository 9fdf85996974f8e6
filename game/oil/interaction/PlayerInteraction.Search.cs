/*
 * Picks the focus of both rows from the colliders in reach. Search, run by Frame, resolves each
 * collider to an Interactable, offers it to one Choice per row, and hands the results to
 * FocusBuilding and FocusItem, which raise their events only on a change. A thing can stand in
 * both rows at once: by itself in the lower, by its action in the upper.
 */
namespace Quarnby;

// The search itself. Neither the view nor walls count, only reach.
public sealed partial class PlayerInteraction
{
    private const float StickyMargin = 0.6f;

    private readonly List<Collider> _near = new(32);

    /// <summary>One thing for one row of buttons.</summary>
    private record struct Candidate(Interactable? Thing, IItemSlotAction? Action, int Priority, float Distance)
    {
        public static readonly Candidate None = new(null, null, int.MinValue, float.MaxValue);

        public readonly bool Beats(Candidate other) =>
            Priority > other.Priority || (Priority == other.Priority && Distance < other.Distance);
    }

    /// <summary>The best one so far, and the one in focus if it was found again.</summary>
    private struct Choice(Interactable? focus, bool isByAction)
    {
        private Candidate _best = Candidate.None,
            _current = Candidate.None;

        public void Consider(Candidate candidate)
        {
            if (candidate.Beats(_best))
                _best = candidate;
            // The same thing may be offered by itself or by its action, so both must match before
            // it counts as the one in focus.
            if (candidate.Thing == focus && candidate.Action is not null == isByAction)
                _current = candidate;
        }

        /// <summary>
        /// With the focus at 2.0 and an equal rank at 1.5 the focus stays, as 1.5 is above 1.4; at
        /// 1.3 the newcomer wins.
        /// </summary>
        public readonly Candidate Result =>
            _current.Thing is not null && _current.Priority == _best.Priority && _best.Distance > _current.Distance - StickyMargin
                ? _current
                : _best;
    }

    private void Search()
    {
        var position = Node.Position;
        var (building, item) = (new Choice(_building, false), new Choice(_item, _itemAction is not null));
        Physics.OverlapSphere(position, interactionRadius, _near, interactableLayers, triggers: true);
        foreach (var collider in _near)
        {
            if (Resolve(collider) is not { } thing)
                continue;
            var distance = Vector3.Distance(position, thing.Node.Position);
            if (thing.IsAvailable)
            {
                var candidate = new Candidate(thing, null, thing.FocusPriority, distance);
                if (thing.Slot == InteractionSlot.Item)
                    item.Consider(candidate);
                else
                    building.Consider(candidate);
            }
            // Stands outside the check of IsAvailable, so a thing that can't be used by itself may
            // still take what is carried.
            if (thing.Slot != InteractionSlot.Item && thing is IItemSlotAction action && action.HasItemAction(Carry))
                item.Consider(new(thing, action, 0, distance));
        }
        _near.Clear();
        FocusBuilding(building.Result.Thing);
        FocusItem(item.Result.Thing, item.Result.Action);
    }

    private static Interactable? Resolve(Collider collider)
    {
        for (var node = collider.Node; node is not null; node = node.Parent)
        {
            if (node.Get<Interactable>() is { } found)
                return found;
            // A zone's trigger ends the climb, so being inside the zone doesn't count as reaching
            // an Interactable above it. Solid colliders climb on.
            if (collider.IsTrigger && node.Get<IInteractionZoneTrigger>() is not null)
                return null;
        }
        return null;
    }
}
