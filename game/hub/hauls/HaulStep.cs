namespace Quarnby;

/// <summary>What to do next for goods that are wanted at a place, and where.</summary>
/// <param name="First">What has to be built, bought or felled before anybody makes them, or what they are to build.</param>
/// <param name="WhyAway">The text for goods that are only in the way.</param>
/// <param name="CanWait">There is nothing that he can do for it now, so whatever else there is goes first.</param>
public readonly record struct HaulStep(
    HaulStep.Kind What,
    Node? Target = null,
    HaulPlace To = HaulPlace.None,
    HaulPlace From = HaulPlace.None,
    IReadOnlyList<ContractRequirement>? Goods = null,
    MissionStep? First = null,
    bool CanWait = false,
    string? WhyAway = null
)
{
    public enum Kind
    {
        /// <summary>Nothing is wanted.</summary>
        None,

        /// <summary>The load is aboard.</summary>
        Deliver,

        /// <summary>From a place that has the goods, or from where they are to be had.</summary>
        Fetch,

        /// <summary>All that it takes is there, but nobody has ordered it.</summary>
        Make,

        BeingMade,

        /// <summary>Nobody makes the goods yet.</summary>
        Open,

        /// <summary>Nobody knows how to make them.</summary>
        Research,

        /// <summary>What he drives can't carry them.</summary>
        ChangeVehicle,

        /// <summary>What is aboard would have to go to the warehouse first, which is full.</summary>
        SellStock,

        /// <summary>Nobody takes what is aboard, and there is no market either.</summary>
        PutDown,
    }

    /// <summary>Something comes before the delivery.</summary>
    public bool IsDetour => What >= Kind.Fetch;

    /// <summary>The same, but the mission itself says what to order.</summary>
    public bool IsOnTheWay => IsDetour && What != Kind.Make;

    public bool Equals(HaulStep other) =>
        (What, Target, To, From, First, CanWait) == (other.What, other.Target, other.To, other.From, other.First, other.CanWait)
        && (Goods ?? []).SequenceEqual(other.Goods ?? []);

    public override int GetHashCode() => HashCode.Combine(What, Target, To, From);

    public bool IsFor(ResourceType type) => Goods?.Any(good => good.resourceType == type) == true;

    public string Text
    {
        get
        {
            var goods = ContractBoardUtil.ListOf(Goods ?? []);
            var line = What switch
            {
                Kind.Open => FirstText,
                Kind.Research => HaulTexts.Research(Goods![0].resourceType),
                Kind.SellStock => Loc.Get("haul_sell_stock"),
                Kind.PutDown => Loc.Get("haul_put_down", goods),
                Kind.ChangeVehicle => HaulTexts.ChangeVehicle(Target, CanWait),
                Kind.Make when To == HaulPlace.Factory => Loc.Get("porttask_make_obj", goods),
                Kind.Make => Loc.Get("haul_refine", goods),
                Kind.BeingMade when To == HaulPlace.Factory => Loc.Get("porttask_making_obj", goods),
                Kind.BeingMade => Loc.Get("haul_refining", goods),
                _ when WhyAway is not null => Loc.Get(WhyAway, HaulTexts.ToOther(To, Target), goods),
                _ when From == HaulPlace.None => Loc.Get("haul_bring", HaulTexts.To(To), goods),
                _ => Loc.Get("haul_fetch", HaulTexts.From(From), HaulTexts.To(To), goods),
            };
            line = Loc.Capitalized(line);
            return What != Kind.Open && First is not null ? $"{FirstText} · {line}" : line;
        }
    }

    private string FirstText => MissionSteps.GetText(null, new() { step = First, check = First!.check });
}
