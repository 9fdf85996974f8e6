/*
 * Keeps the factory's books in two unit counters, one for inputs and parts, one for finished
 * goods. Created digests the recipe catalog into lists of accepted types, products and their
 * producers, and the queries on types read those lists. Each frame settles the time away if a save
 * was just loaded, then either advances the queue or, with the simulation idle, polls the outlet
 * while a canister waits. Ingredients are drawn from both counters and go back by type.
 * AnnounceChange follows a change of stock: it wakes the factory, tells the listeners and requests
 * a deferred save.
 */
namespace Quarnby;

/// <summary>
/// The mini factory: a stock of raw materials and parts, a queue of jobs, and a stock of finished goods. Everything in it is
/// counted in units; recipes count packs.
/// </summary>
public sealed partial class MiniFactoryController : Manager<MiniFactoryController>, ISaved<MiniFactorySaveData>
{
    private const float SaveDelay = 10;
    private const float SoundNear = 5,
        SoundFar = 35;

    public WorkstationRecipe[] recipeCatalog = [];

    /// <summary>Where packs and canisters appear.</summary>
    public Node? outputSpawnPoint;
    public Node? canisterPrefab;

    /// <summary>Shown while a cycle runs.</summary>
    public Node? workingFx;
    public string workLoopSfxId = "workstation_loop";
    public string intakeSfxId = "conveyor_put";
    public string outputSfxId = "workstation_output";
    public string titleKey = "mf_title";

    public static Signal<ResourceType, int> OnResourceProduced { get; } = new();

    /// <summary>Stocks or queue have changed.</summary>
    public Signal OnStateChanged { get; } = new();

    /// <summary>With its units. Not for work that was done while the game was closed.</summary>
    public Signal<WorkstationRecipe, int> OnCycleFinished { get; } = new();
    public Signal<ResourceType> OnVehiclePackIntake { get; } = new();
    public Signal OnLoaded { get; } = new();

    public IReadOnlyList<ResourceType> AcceptedInputs => _accepted;
    public IReadOnlyList<ResourceType> Products => _products;

    public int InputCapacity => GameBalanceConfig.Instance.miniFactoryInputCapacity;
    public int OutputCapacity => GameBalanceConfig.Instance.miniFactoryOutputCapacity;
    public int MaxCyclesPerJob => GameBalanceConfig.Instance.miniFactoryMaxCyclesPerJob;

    /// <summary>Raw materials only: parts take no room.</summary>
    public int InputTotal => _input.Total - PartsTotal;
    public int OutputTotal => _output.Total;
    /// <summary>
    /// Held at 0 because the total can pass the capacity: ReturnIngredients adds without looking
    /// for room. With 210 units in a stock for 200 this gives 0, not -10.
    /// </summary>
    public int InputFreeSpace => Math.Max(0, InputCapacity - InputTotal);
    public int OutputFreeSpace => Math.Max(0, OutputCapacity - OutputTotal);
    /// <summary>
    /// Without a live spawn point, one unit above the factory's own node.
    /// </summary>
    public Vector3 OutputSpawnPosition => outputSpawnPoint.Live?.Position ?? (Node.Position + Vector3.UnitY);

    /// <summary>Where vehicles bring materials.</summary>
    public Node IntakeBay => field ??= Node.GetInChildren<MiniFactoryIntakeZone>()?.Node ?? Node;

    /// <summary>Where the player orders.</summary>
    public Node Terminal => field ??= Node.GetInChildren<MiniFactoryTerminal>()?.Node ?? Node;

    /// <summary>Where they get the products.</summary>
    public Node LoadingBay => field ??= Node.GetInChildren<MiniFactoryLoadingZone>()?.Node ?? Node;

    /// <summary>
    /// Summed anew at each read. InputTotal subtracts it, so 50 units in the input stock with 12 of
    /// them parts weigh only 38 against the capacity.
    /// </summary>
    public int PartsTotal
    {
        get
        {
            var parts = 0;
            for (var i = 0; i < _input.Types.Count; i++)
                if (RecipeCatalog.IsPart(_input.Types[i]))
                    parts += _input.Counts[i];
            return parts;
        }
    }

    /// <summary>
    /// The input stock also holds the parts, even those that are products of the catalog; StockOf
    /// draws that line.
    /// </summary>
    private readonly ResourceCounts _input = new(),
        _output = new();

    /// <summary>What was taken back out of the input stock: bringing it again teaches nothing.</summary>
    private readonly ResourceCounts _expFree = new();

    private readonly List<ResourceType> _accepted = [],
        _products = [];
    /// <summary>
    /// Runs parallel to _products: the recipe at an index makes the product at the same index, and
    /// ProducerOf relies on it. Neither list may be sorted or filtered alone.
    /// </summary>
    private readonly List<WorkstationRecipe> _producers = [];
    /// <summary>
    /// Filled by IngredientsOf when a recipe is first asked for. Input lines changed after that are
    /// not noticed.
    /// </summary>
    private readonly Dictionary<WorkstationRecipe, ResourceType[]> _ingredients = [];

    protected override void Created()
    {
        // Ingredients of all recipes count here, those for tools and canisters included.
        _accepted.AddRange(recipeCatalog.SelectMany(IngredientsOf).Distinct());
        // If several recipes make the same resource, the first in the catalog is its producer.
        // Recipes for items have no resource to stock and are left out.
        _producers.AddRange(recipeCatalog.Where(static recipe => !recipe.IsItemOutput).DistinctBy(static recipe => recipe.outputResource));
        _products.AddRange(_producers.Select(static recipe => recipe.outputResource));
        StopWorkFx();
    }

    protected override void Started()
    {
        Listen(ToolManager.Instance?.OnToolBroken, OnToolBroken);
        Listen(GameLoop.Slept, WorkOffSleep);
    }

    protected override void Frame()
    {
        // Settled before the queue moves, so AdvanceQueue starts from the state that the time away
        // has left.
        if (_isJustLoaded)
            SettleTimeAway();
        if (_simActive)
            AdvanceQueue();
        else if (_canisterWaitPoll && Time.Now >= _nextCanisterPoll)
            PollOutlet();
    }

    protected override void Deactivated() => StopWorkFx();

    /// <summary>
    /// At least 1, since PacksAvailable and ReturnablePacks divide by it.
    /// </summary>
    public static int UnitsPerPack(ResourceType type) => Math.Max(1, CargoPackCatalog.Instance.UnitsPerPack(type));

    /// <summary>For one cycle.</summary>
    public static int UnitsNeeded(WorkstationRecipe recipe, ResourceType type) => recipe.RequiredAmount(type) * UnitsPerPack(type);

    /// <summary>0 for a tool or a canister.</summary>
    public static int OutputUnitsPerCycle(WorkstationRecipe recipe) =>
        recipe.IsItemOutput ? 0 : Math.Max(1, recipe.outputAmount) * UnitsPerPack(recipe.outputResource);

    /// <summary>
    /// Null and item recipes give false, so callers need not check for them first.
    /// </summary>
    public static bool IsPartOutput(WorkstationRecipe? recipe) =>
        recipe is { IsItemOutput: false } && RecipeCatalog.IsPart(recipe.outputResource);

    public bool AcceptsInput(ResourceType type) => _accepted.Contains(type);

    public bool IsProduct(ResourceType type) => _products.Contains(type);

    /// <summary>
    /// A type that no recipe makes has index -1 and gives null.
    /// </summary>
    public WorkstationRecipe? ProducerOf(ResourceType type) => _products.IndexOf(type) is >= 0 and var found ? _producers[found] : null;

    public int InputUnits(ResourceType type) => _input[type];

    public int OutputUnits(ResourceType type) => _output[type];

    /// <summary>One recipe's product may be another's ingredient, so both stocks count.</summary>
    public int IngredientUnits(ResourceType type) => _input[type] + _output[type];

    public void GetInputStock(List<ResourceType> types, List<int> counts) => _input.CopyTo(types, counts);

    public void GetOutputStock(List<ResourceType> types, List<int> counts) => _output.CopyTo(types, counts);

    /// <summary>
    /// Whole packs only: 25 units at 10 to the pack are 2 packs, and the other 5 stay until more
    /// are made.
    /// </summary>
    public int PacksAvailable(ResourceType type) => _output[type] / UnitsPerPack(type);

    /// <summary>The first product of the catalog of which there is a whole pack.</summary>
    public bool TryGetFirstOutput(out ResourceType type)
    {
        foreach (var product in _products)
        {
            type = product;
            if (PacksAvailable(product) > 0)
                return true;
        }
        // Only fills the out parameter; with a false result the type means nothing.
        type = ResourceType.Metal;
        return false;
    }

    /// <summary>Parts never leave the factory.</summary>
    public bool CanReturnInput(ResourceType type) => !RecipeCatalog.IsPart(type);

    /// <summary>
    /// Rounded down to whole packs, and 0 for parts however many there are.
    /// </summary>
    public int ReturnablePacks(ResourceType type) => CanReturnInput(type) ? _input[type] / UnitsPerPack(type) : 0;

    public void DebugAddAllInputs(int units)
    {
        // Free space is read again for each type, so the first in the list fill the room. With 50
        // free and 20 asked for, two raw materials get 20, the third 10 and the rest nothing.
        // Parts get the full number.
        foreach (var type in _accepted)
            _input.Add(type, RecipeCatalog.IsPart(type) ? units : Math.Min(units, InputFreeSpace));
        AnnounceChange();
    }

    /// <summary>Each type once.</summary>
    private ResourceType[] IngredientsOf(WorkstationRecipe recipe)
    {
        if (!_ingredients.TryGetValue(recipe, out var types))
            _ingredients[recipe] = types = [.. recipe.InputLines.Select(static line => line.Resource).Distinct()];
        return types;
    }

    /// <summary>
    /// Doesn't check that there is enough; IngredientUnits, which adds up both stocks, is the
    /// figure to compare beforehand.
    /// </summary>
    private void TakeIngredients(WorkstationRecipe recipe)
    {
        foreach (var type in IngredientsOf(recipe))
        {
            var units = UnitsNeeded(recipe, type);
            // The input stock pays first and the finished goods cover the rest. If 30 are needed
            // and the input holds 20, its Take gives 20 and the output gives the other 10.
            _output.Take(type, units - _input.Take(type, units));
        }
    }

    /// <summary>
    /// Where the units came from is not remembered: StockOf decides by type alone, so a product
    /// taken from the input stock comes back to the output. Capacity is not checked, and a total
    /// may end above it.
    /// </summary>
    private void ReturnIngredients(WorkstationRecipe recipe)
    {
        foreach (var type in IngredientsOf(recipe))
            StockOf(type).Add(type, UnitsNeeded(recipe, type));
    }

    /// <summary>
    /// A product that is also a part belongs to the input stock, where it waits for other recipes
    /// and takes no room. Other products go to the output, and what the factory doesn't make goes
    /// to the input.
    /// </summary>
    private ResourceCounts StockOf(ResourceType type) => IsProduct(type) && !RecipeCatalog.IsPart(type) ? _output : _input;

    private void AnnounceChange()
    {
        Wake();
        OnStateChanged.Raise();
        SaveManager.Instance?.RequestDeferredSave(SaveDelay);
    }

    private static void PlaySfx(string id, string fallbackId, Vector3 position) =>
        GameSfx.Play3D(GameSfx.KnownOr(id, fallbackId), position, 1, SoundNear, SoundFar, minInterval: 0.1f);
}
