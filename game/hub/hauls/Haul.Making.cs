namespace Quarnby;

// What nobody has yet must be made, and what that takes must be fetched.
public sealed partial class Haul
{
    /// <summary>What somebody has to do before so many units of it are made. Nothing if they will be.</summary>
    public HaulStep ToMake(ResourceType type, int units) =>
        MiniFactoryController.Instance is { } factory && factory.ProducerOf(type) is not null ? ToMakeAt(factory, type, units)
        : NearestPlace.Refinery() is { } refinery && refinery.GetLine(type) is { } line ? ToRefine(refinery, line, units)
        : FindMachine(type) is { } machine ? ToFeed(machine, type, units)
        : default;

    private HaulStep ToGet(ContractRequirement good, HaulPlace to)
    {
        if ((_supply ??= new()).ToMake(good.resourceType, good.amount) is { What: not HaulStep.Kind.None } step)
            return step;
        if (to == HaulPlace.Warehouse && SellerOf(good) is { } trader)
            return new(HaulStep.Kind.Fetch, trader.Node, to, HaulPlace.Trader, Listed([good], null));
        if (ToOpen(good.resourceType, to) is { What: not HaulStep.Kind.None } first)
            return first;
        var (from, place) =
            good.resourceType == ResourceType.Oil
                ? (HaulPlace.Rig, ContractDeliveryTask.FindRigForOil())
                : (HaulPlace.None, MissionPlaces.PlaceToMake(good.resourceType));
        return new(HaulStep.Kind.Fetch, place, to, from, Listed([good], null));
    }

    /// <summary>He sells a little each day, into the warehouse.</summary>
    private static ResourceTraderNpc? SellerOf(ContractRequirement good) =>
        ResourceTraderManager.IsLotType(good.resourceType)
        && ResourceTraderManager.Instance is { IsUnlocked: true } trader
        && good.amount <= trader.LotsLeftToday * trader.LotUnits
            ? ResourceTraderNpc.Current
            : null;

    private HaulStep ToMakeAt(MiniFactoryController factory, ResourceType type, int units)
    {
        if (factory.OutputFreeSpace < 1 && factory.OutputUnits(type) is > 0 and var made)
            return new(HaulStep.Kind.Fetch, factory.LoadingBay, HaulPlace.Warehouse, HaulPlace.Factory, Listed([new(type, made)], null));
        var toOrder = units - factory.PlannedOutputUnits(type);
        // It works on what it has while the rest is fetched. Its plan is asked first, for what is missing stands in the same one.
        var possible = IsPlayerAt(factory.Node) ? Math.Min(toOrder, factory.MaxOrderUnits(type)) : 0;
        // Whoever has filled it up begins with what there is.
        if (factory.InputFreeSpace > 0 && factory.MissingFor(type, units) is { Count: > 0 } missing)
        {
            var isAboard = missing.Any(static good => GoodsAboard.Units(good.resourceType, HaulPlace.Factory) > 0);
            if (possible > 0 && !isAboard)
                return new(HaulStep.Kind.Make, factory.Node, HaulPlace.Factory, Goods: Listed([new(type, possible)], null));
            return !isAboard && ToFeedFirst(missing) is { What: not HaulStep.Kind.None } raw
                ? raw
                : Supply(HaulPlace.Factory, factory.IntakeBay, missing);
        }
        return toOrder > 0
            ? new(HaulStep.Kind.Make, factory.Node, HaulPlace.Factory, Goods: Listed([new(type, toOrder)], null))
            : new(HaulStep.Kind.BeingMade, factory.Node, HaulPlace.Factory, Goods: Listed([new(type, units)], null));
    }

    /// <summary>A few of many aren't worth the way while a machine can make them: they come along with its own.</summary>
    private HaulStep ToFeedFirst(IReadOnlyList<ContractRequirement> missing)
    {
        var supply = _supply ??= new();
        foreach (var (type, units) in missing)
        {
            if (FindMachine(type) is not { } machine)
                continue;
            var stored = ContractBoardUtil.WarehouseAmount(type);
            var areFew = 2 * (stored + machine.CountComing()) < Math.Min(units, GoodsAboard.Capacity);
            if (
                (areFew || supply.IsUnderWayWith(machine.HintInputResource, GoodsStore.OfMachine(type)))
                && supply.ToFeed(machine, type, units - stored) is { What: HaulStep.Kind.Fetch } step
            )
                return step;
        }
        return default;
    }

    /// <summary>Crude is asked for when the next batch lacks it, then as much as the units take.</summary>
    private HaulStep ToRefine(RefineryController refinery, RefineryLine line, int units)
    {
        var state = refinery.GetLineState(line);
        if (state == RefineryController.LineState.Full)
            return new(
                HaulStep.Kind.Fetch,
                refinery.LoadingBay,
                HaulPlace.Warehouse,
                HaulPlace.Refinery,
                Listed([new(line.Product, refinery.GetLineReadyUnits(line))], null)
            );
        if (state != RefineryController.LineState.Locked && refinery.CrudeUnits < line.recipe.inputAmount)
        {
            var batches = MathF.Ceiling((float)units / Math.Max(1, refinery.GetLineBatchOutput(line)));
            var crude = Math.Min(refinery.CrudeFreeSpace, (int)batches * line.recipe.inputAmount);
            return Supply(HaulPlace.Refinery, refinery.IntakeBay, [new(ResourceType.Oil, Math.Min(crude, GoodsAboard.Capacity))]);
        }
        var what = state == RefineryController.LineState.Running ? HaulStep.Kind.BeingMade : HaulStep.Kind.Make;
        return new(what, refinery.Node, HaulPlace.Refinery, Goods: Listed([new(line.Product, units)], null));
    }

    private HaulStep ToFeed(WorkstationController machine, ResourceType type, int units, int most = int.MaxValue)
    {
        var recipe = machine.Recipes.First(one => one?.outputResource == type)!;
        var perPack = Math.Max(1, recipe.outputAmount);
        var packs = Math.Min((units - machine.CountComing() + perPack - 1) / perPack, most);
        return packs > 0
            ? Supply(GoodsStore.OfMachine(type), machine.Node, [new(recipe.PrimaryInput, packs)], anyLoadWillDo: true)
            : default;
    }

    /// <summary>Whoever is at the machine lays all that he has brought before he takes what was made of the first.</summary>
    private HaulStep ToFeedFromAboard()
    {
        foreach (var (product, units) in _lacking)
            if (
                FindMachine(product) is { IsOutputBlocked: false, HintInputResource: var raw } machine
                && IsPlayerAt(machine.Node)
                && (_supply ??= new()).ToFeed(machine, product, units, GoodsAboard.Units(raw, GoodsStore.OfMachine(product)))
                    is { What: not HaulStep.Kind.None } step
            )
                return step;
        return default;
    }

    /// <summary>Who has the materials aboard is told to bring them: to whoever wants the product, that isn't the delivery.</summary>
    private HaulStep Supply(HaulPlace to, Node target, IReadOnlyList<ContractRequirement> materials, bool anyLoadWillDo = false)
    {
        var step = Next(to, target, materials, anyLoadWillDo);
        return step.What == HaulStep.Kind.Deliver ? step with { What = HaulStep.Kind.Fetch } : step;
    }

    private static WorkstationController? FindMachine(ResourceType product)
    {
        foreach (var machine in WorkstationController.All)
        foreach (var recipe in machine.Recipes)
            if (recipe?.outputResource == product)
                return machine;
        return null;
    }
}
