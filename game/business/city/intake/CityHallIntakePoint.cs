/*
 * Takes the pack a player carries for the city's active order, or tells why it can't. Evaluate
 * gives the verdict on which the icon, the priority, the prompt and Interact all depend, so a new
 * rule belongs there. Judge adds what the order waits for, and BuildPrompt words the result.
 * Interact takes the pack out of the hands, hides it, and reports it to the manager; it is
 * destroyed if the city took anything and handed back otherwise.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quarnby;

/// <summary>The counter of the city hall's yard, which takes the pack in the player's hands.</summary>
public sealed class CityHallIntakePoint : TellingPoint<CityHallIntakePoint.Situation>
{
    public enum HandsState
    {
        Ready = 0,
        EmptyHands = 1,
        /// <summary>
        /// Also cargo in the hands that isn't a pack.
        /// </summary>
        NotCityGood = 2,
        NotNeeded = 3,
        /// <summary>
        /// Also given when there is no city or no port at all.
        /// </summary>
        NoOrder = 4,
    }

    /// <summary>
    /// Carried belongs to the hands, while Wanted and Remaining belong to the order, so they may
    /// speak of different goods.
    /// </summary>
    public readonly record struct Situation(HandsState State, ResourceType Carried, TradeGoodData? Wanted, int Remaining);

    public CityHallStack? stack;

    /// <summary>With empty hands it tells what the city waits for.</summary>
    public bool showHintWhenHandsEmpty = true;

    public CityHallStack? Stack => stack.Live ?? CityHallStack.Instance;
    /// <summary>
    /// Full hands are enough, even without an order, because the prompt then tells why the pack
    /// isn't taken. Empty hands need the hint switched on and an active order to speak of.
    /// </summary>
    public override bool IsAvailable => City is { } city && (LocalHandsBusy || (showHintWhenHandsEmpty && city.ActiveOrder is not null));
    public override InteractionSlot Slot => InteractionSlot.Item;
    public override int FocusPriority => IsReady ? 0 : HintPriority;
    public override InteractionIcon PromptIcon => IsReady ? IconOr(InteractionIcon.Give) : InteractionIcon.Blocked;

    protected override Situation Shown => Judge(LocalCarry);

    private static CityDevelopmentManager? City => CityDevelopmentManager.Instance;
    private static bool IsReady => Evaluate(LocalCarry, out _, out _) == HandsState.Ready;

    /// <summary>
    /// The type and units keep their defaults unless a pack is in the hands. The kind of good is
    /// judged before the order, so an unsuitable pack gives NotCityGood whether or not an order is
    /// active.
    /// </summary>
    public static HandsState Evaluate(PlayerCarry? carry, out ResourceType type, out int units)
    {
        (type, units) = (default, 0);
        if (City is not { } city || PortTradeManager.Instance is null)
            return HandsState.NoOrder;
        if (carry is not { HasCargo: true })
            return HandsState.EmptyHands;
        if (carry.CarriedPack is not { } pack)
            return HandsState.NotCityGood;
        (type, units) = (pack.CargoType, pack.Units);
        return !ResourceTypeUtil.IsCityGood(type) && !ResourceTypeUtil.IsCraftedGood(type) ? HandsState.NotCityGood
            : city.ActiveOrder is null ? HandsState.NoOrder
            : city.GetRemaining(type) > 0 ? HandsState.Ready
            : HandsState.NotNeeded;
    }

    /// <summary>
    /// Speaks of the order's first line only. False without an active order, or when that line's
    /// good isn't known.
    /// </summary>
    public static bool TryGetOrderNeed([NotNullWhen(true)] out TradeGoodData? good, out int remaining)
    {
        good = CityPortLink.OfferGood(City?.ActiveOrder);
        remaining = City?.GetRemainingNeed(good?.goodId) ?? 0;
        return good is not null;
    }

    public string BuildPrompt(PlayerCarry? carry) => BuildPrompt(Judge(carry));

    public override void Interact(PlayerInteraction player)
    {
        var carry = player.Carry.Live ?? player.Node.GetInParents<PlayerCarry>();
        // The pack is taken only after a Ready verdict, so a refused one never leaves the hands.
        // The prompt then explains the refusal.
        if (Evaluate(carry, out var type, out var units) != HandsState.Ready || carry?.TakeCarriedPack() is not { } pack)
        {
            HudHintToastUI.Instance?.Show(BuildPrompt(carry));
            return;
        }
        // The starting position is passed on while the pack still exists; after a delivery it is
        // destroyed.
        if (type != ResourceType.Crate)
            Stack?.QueueIncoming(pack.Node.Position);
        // Whoever hears of the delivery may save at once, and must not find the pack lying here as well.
        pack.Node.IsActive = false;
        // Without a city the comparison with null is false, so the pack goes back to the player.
        if (City?.Deliver(type, units) > 0)
        {
            pack.Node.Destroy();
            PortDeliveryTask.NotifyPortAction();
            return;
        }
        Log.Warning($"[CityHallIntakePoint] Мэрия не приняла {type} ×{units} — возвращаю в руки", this);
        // Undoes the hiding above; otherwise the player would get back a pack that is switched
        // off.
        pack.Node.IsActive = true;
        carry.TryPickUpPack(pack);
    }

    /// <summary>
    /// The order of the arms matters: while the wanted good is known, empty hands and unsuitable
    /// goods both get told what the city waits for. Only without it does an unsuitable good get the
    /// general refusal, and whatever is left is asked to accept an order first.
    /// </summary>
    protected override string BuildPrompt(Situation shown) =>
        shown switch
        {
            { State: HandsState.Ready } => Loc.GetOr(
                "city_intake_put_prompt",
                "Сдать городу: {0}",
                ResourceWarehouse.NameOf(shown.Carried)
            ),
            { State: HandsState.NotNeeded } => Loc.GetOr(
                "city_intake_not_needed",
                "Мэрии не нужно: {0} — верните на причал",
                ResourceWarehouse.NameOf(shown.Carried)
            ),
            { State: HandsState.EmptyHands or HandsState.NotCityGood, Wanted: { } wanted } => PortBerthTexts.CityWaitsFor(
                wanted,
                shown.Remaining
            ),
            { State: HandsState.NotCityGood } => Loc.GetOr("city_intake_wrong", "Мэрия принимает только товары из порта"),
            _ => Loc.GetOr("city_intake_no_order", "Сначала примите заказ в мэрии"),
        };

    /// <summary>
    /// Leaves out the pack's units, since the prompts name only its type.
    /// </summary>
    private static Situation Judge(PlayerCarry? carry)
    {
        var state = Evaluate(carry, out var type, out _);
        TryGetOrderNeed(out var wanted, out var remaining);
        return new(state, type, wanted, remaining);
    }
}
