namespace Quarnby;

// An order brings jobs for the ingredients that the factory makes itself, where stocks and queue don't cover them.
public sealed partial class MiniFactoryController
{
    public const int QueueLimit = 16;
    private const int MaxPlanDepth = 6;

    public enum OrderVerdict
    {
        Ok,
        Locked,
        ToolBlocked,
        MissingInput,
        PartLocked,
        QueueFull,
    }

    public sealed class OrderPlan
    {
        /// <summary>Part jobs first, the ordered recipe last.</summary>
        public readonly List<WorkstationRecipe> recipes = [];
        public readonly List<int> cycles = [];
        public OrderVerdict verdict;
        public ResourceType missingType = ResourceType.Metal;
        public int missingUnits;

        /// <summary>All that has to be brought; the first of it stands above.</summary>
        public readonly List<ContractRequirement> missing = [];
        public WorkstationRecipe? lockedPart;
        public float seconds;

        public int Count => recipes.Count;
        public int PartJobs => Math.Max(0, Count - 1);

        public int CyclesFor(ResourceType output)
        {
            for (var i = 0; i < PartJobs; i++)
                if (Makes(recipes[i], output))
                    return cycles[i];
            return 0;
        }

        public void Reset()
        {
            recipes.Clear();
            cycles.Clear();
            (verdict, lockedPart, seconds) = (OrderVerdict.Ok, null, 0);
            (missingType, missingUnits) = (ResourceType.Metal, 0);
            missing.Clear();
        }
    }

    private readonly OrderPlan _orderPlan = new(),
        _probePlan = new();

    // Scratch of one pass: the window plans some hundred times for a refresh.
    private readonly List<WorkstationRecipe> _planNodes = [];
    private readonly List<int> _planCycles = [];
    private readonly List<ResourceType> _planTouched = [];
    private readonly ResourceCounts _gross = new();

    /// <summary>What the cycles that haven't started will still take.</summary>
    public int ReservedUnits(ResourceType type)
    {
        var units = 0;
        foreach (var job in _jobs)
            units += Math.Max(0, job.cyclesLeft - (job.started ? 1 : 0)) * UnitsNeeded(job.recipe, type);
        return units;
    }

    /// <param name="type">Null for all that it makes.</param>
    public int PlannedOutputUnits(ResourceType? type)
    {
        var units = 0;
        foreach (var job in _jobs)
            if (type is not { } one || Makes(job.recipe, one))
                units += job.cyclesLeft * OutputUnitsPerCycle(job.recipe);
        return units;
    }

    /// <summary>What is left when the queue is through; negative if it lacks some.</summary>
    public int OrderBalance(ResourceType type) => IngredientUnits(type) + PlannedOutputUnits(type) - ReservedUnits(type);

    public int InputUnitsFree(ResourceType type) => Math.Max(0, IngredientUnits(type) - ReservedUnits(type));

    public int InputUnitsFreePlanned(ResourceType type) => Math.Max(0, OrderBalance(type));

    public int QueuedCycles(WorkstationRecipe recipe) => _jobs.Sum(job => job.recipe == recipe ? job.cyclesLeft : 0);

    /// <summary>Without any part job.</summary>
    public int MaxCycles(WorkstationRecipe? recipe, bool withPlanned)
    {
        if (recipe is null)
            return 0;
        var most = MaxCyclesPerJob;
        foreach (var type in IngredientsOf(recipe))
            if (UnitsNeeded(recipe, type) is > 0 and var need)
                most = Math.Min(most, (withPlanned ? InputUnitsFreePlanned(type) : InputUnitsFree(type)) / need);
        return most;
    }

    public int MaxCyclesAffordable(WorkstationRecipe? recipe) => MaxCycles(recipe, withPlanned: true);

    public int MaxCyclesAffordableNow(WorkstationRecipe? recipe) => MaxCycles(recipe, withPlanned: false);

    public bool TryGetFirstMissing(WorkstationRecipe? recipe, out ResourceType missing)
    {
        foreach (var type in recipe is null ? [] : IngredientsOf(recipe))
        {
            missing = type;
            if (InputUnitsFreePlanned(type) < UnitsNeeded(recipe!, type))
                return true;
        }
        missing = ResourceType.Metal;
        return false;
    }

    public OrderVerdict PlanOrder(WorkstationRecipe? recipe, int cycles, OrderPlan plan)
    {
        plan.Reset();
        if (recipe is null || !IsRecipeUnlocked(recipe))
            return plan.verdict = OrderVerdict.Locked;
        if (recipe.IsToolOutput && (IsBetterToolOwned(recipe) || QueuedCycles(recipe) > 0))
            return plan.verdict = OrderVerdict.ToolBlocked;
        BeginPlan(recipe, Math.Clamp(cycles, 1, CycleCap(recipe)));
        if (!PlanParts(plan))
            return plan.verdict = OrderVerdict.PartLocked;
        if (!CoversRawMaterials(plan))
            return plan.verdict = OrderVerdict.MissingInput;
        FillPlan(plan);
        var newJobs = plan.Count - (JoinsLastJob(plan.recipes[0]) ? 1 : 0);
        return plan.verdict = _jobs.Count + newJobs > QueueLimit ? OrderVerdict.QueueFull : OrderVerdict.Ok;
    }

    /// <summary>What somebody has to bring before it can make so many, with those in its queue.</summary>
    public IReadOnlyList<ContractRequirement> MissingFor(ResourceType product, int units)
    {
        if (ProducerOf(product) is not { } recipe || units - PlannedOutputUnits(product) is not (> 0 and var open))
            return [];
        var perCycle = OutputUnitsPerCycle(recipe);
        PlanOrder(recipe, (open + perCycle - 1) / perCycle, _probePlan);
        return [.. _probePlan.missing];
    }

    public int MaxOrderCycles(WorkstationRecipe? recipe)
    {
        if (recipe is null)
            return 0;
        var (possible, tooMany) = (0, CycleCap(recipe));
        switch (PlanOrder(recipe, tooMany, _probePlan))
        {
            case OrderVerdict.Ok:
                return tooMany;
            case OrderVerdict.Locked or OrderVerdict.ToolBlocked:
                return 0;
        }
        while (tooMany - possible > 1)
        {
            var middle = (possible + tooMany) / 2;
            (possible, tooMany) = PlanOrder(recipe, middle, _probePlan) == OrderVerdict.Ok ? (middle, tooMany) : (possible, middle);
        }
        return possible;
    }

    /// <summary>How many it could begin with what it has.</summary>
    public int MaxOrderUnits(ResourceType product) =>
        ProducerOf(product) is { } recipe ? MaxOrderCycles(recipe) * OutputUnitsPerCycle(recipe) : 0;

    public bool TryEnqueue(WorkstationRecipe? recipe, int cycles, out int queued, out string? error) =>
        TryEnqueueOrder(recipe, cycles, out queued, out _, out error);

    /// <summary>Queues as many of the cycles as are possible.</summary>
    public bool TryEnqueueOrder(WorkstationRecipe? recipe, int cycles, out int queued, out int partJobs, out string? error)
    {
        queued = 0;
        partJobs = 0;
        error = recipe is null ? "?" : null;
        if (recipe is null)
            return false;
        if (recipe.IsToolOutput && PurgeObsoleteToolJobs())
            AnnounceChange();
        if (PlanOrder(recipe, Math.Min(cycles, MaxOrderCycles(recipe)), _orderPlan) != OrderVerdict.Ok)
        {
            error = OrderErrorText(recipe, _orderPlan);
            return false;
        }
        for (var i = 0; i < _orderPlan.Count; i++)
            AddJob(_orderPlan.recipes[i], _orderPlan.cycles[i]);
        (queued, partJobs) = (_orderPlan.cycles[^1], _orderPlan.PartJobs);
        AnalyticsManager.Track(
            "mf_enqueue",
            AnalyticsParam.Of("recipe", recipe.recipeId),
            AnalyticsParam.Of("cycles", queued),
            AnalyticsParam.Of("part_jobs", partJobs)
        );
        AnnounceChange();
        return true;
    }

    /// <summary>Why it can't be ordered, whatever is brought.</summary>
    public string? LockTextOf(ResourceType product) =>
        ProducerOf(product) is { } recipe && PlanOrder(recipe, 1, _probePlan) is OrderVerdict.Locked or OrderVerdict.PartLocked
            ? OrderErrorText(recipe, _probePlan)
            : null;

    public static string? OrderErrorText(WorkstationRecipe recipe, OrderPlan? plan) =>
        plan?.verdict switch
        {
            OrderVerdict.Locked => GetLockText(recipe, GetLockKind(recipe)) ?? Loc.GetOr("mf_err_locked", "Рецепт закрыт"),
            OrderVerdict.ToolBlocked when IsBetterToolOwned(recipe) => Loc.GetOr(
                "tool_err_better_owned",
                "У вас уже есть инструмент лучше"
            ),
            OrderVerdict.ToolBlocked => Loc.GetOr("tool_craft_already_queued", "Такой инструмент уже в очереди"),
            OrderVerdict.MissingInput => Loc.GetOr(
                "mf3_err_missing",
                "Не хватает сырья: {0} ×{1}",
                ResourceWarehouse.NameOf(plan.missingType),
                plan.missingUnits
            ),
            OrderVerdict.PartLocked => Loc.GetOr(
                "mf3_err_part_locked",
                "Нужна деталь «{0}», а её рецепт закрыт",
                RecipeTitle(plan.lockedPart)
            ),
            OrderVerdict.QueueFull => Loc.GetOr("mf_err_queue_full", "Очередь заполнена"),
            _ => null,
        };

    private static bool Makes(WorkstationRecipe recipe, ResourceType type) => !recipe.IsItemOutput && recipe.outputResource == type;

    private int CycleCap(WorkstationRecipe recipe) => recipe.IsToolOutput ? 1 : Math.Max(1, MaxCyclesPerJob);

    private void BeginPlan(WorkstationRecipe ordered, int cycles)
    {
        _planNodes.Clear();
        _planCycles.Clear();
        _planTouched.Clear();
        _gross.Clear();
        CollectPlanNodes(ordered, 0);
        _planNodes.Remove(ordered);
        _planNodes.Add(ordered);
        foreach (var node in _planNodes)
            _planCycles.Add(node == ordered ? cycles : 0);
        AddDemand(ordered, cycles);
    }

    /// <summary>Lists every producer before those that use its product.</summary>
    private void CollectPlanNodes(WorkstationRecipe recipe, int depth)
    {
        if (depth > MaxPlanDepth || _planNodes.Contains(recipe))
            return;
        foreach (var type in IngredientsOf(recipe))
            if (ProducerOf(type) is { } producer && producer != recipe)
                CollectPlanNodes(producer, depth + 1);
        if (!_planNodes.Contains(recipe))
            _planNodes.Add(recipe);
    }

    /// <summary>From the users down to their producers. False if one that is needed is locked.</summary>
    private bool PlanParts(OrderPlan plan)
    {
        for (var i = _planNodes.Count - 2; i >= 0; i--)
        {
            var (node, type) = (_planNodes[i], _planNodes[i].outputResource);
            if (!_planTouched.Contains(type))
                continue;
            var shortfall = _gross[type] - OrderBalance(type);
            if (shortfall > 0 && !IsRecipeUnlocked(node))
            {
                (plan.lockedPart, plan.missingType, plan.missingUnits) = (node, type, shortfall);
                return false;
            }
            var perCycle = Math.Max(1, OutputUnitsPerCycle(node));
            _planCycles[i] = Math.Max(0, (shortfall + perCycle - 1) / perCycle);
            // An order that counts on a queued job also counts on that job's own ingredients.
            var restsOnQueue = PlannedOutputUnits(type) > 0 && IngredientUnits(type) - ReservedUnits(type) < _gross[type];
            if (_planCycles[i] > 0 || restsOnQueue)
                AddDemand(node, _planCycles[i]);
        }
        return true;
    }

    private void AddDemand(WorkstationRecipe node, int cycles)
    {
        foreach (var type in IngredientsOf(node))
        {
            _gross.Add(type, cycles * UnitsNeeded(node, type));
            if (!_planTouched.Contains(type))
                _planTouched.Add(type);
        }
    }

    private bool CoversRawMaterials(OrderPlan plan)
    {
        foreach (var type in _planTouched)
        {
            var isMadeFirst = ProducerOf(type) is { } producer && producer != _planNodes[^1] && _planNodes.Contains(producer);
            if (!isMadeFirst && _gross[type] - OrderBalance(type) is > 0 and var units)
                plan.missing.Add(new(type, units));
        }
        if (plan.missing is [])
            return true;
        (plan.missingType, plan.missingUnits) = (plan.missing[0].resourceType, plan.missing[0].amount);
        return false;
    }

    private void FillPlan(OrderPlan plan)
    {
        for (var i = 0; i < _planNodes.Count; i++)
        {
            if (_planCycles[i] < 1)
                continue;
            plan.recipes.Add(_planNodes[i]);
            plan.cycles.Add(_planCycles[i]);
            plan.seconds += CycleSeconds(_planNodes[i]) * _planCycles[i];
        }
    }
}
