using static Quarnby.MiniFactoryController;

namespace Quarnby;

// The lines' tabs, the recipe cards, and which of them is selected.
public sealed partial class MiniFactoryPanelUI
{
    [Authored]
    public sealed class RoadsRefs
    {
        public Node root = null!;
        public Label title = null!;
        public Label info = null!;
        public Button upgrade = null!;
    }

    private static string? s_lastRecipeId;

    public TabBar tabBar = null!;
    public List<Label> tabLabels = [];
    public ScrollView listScroll = null!;
    public RowList<MiniFactoryRecipeRowUI> recipeRows = null!;
    public Node lineLockRoot = null!;
    public Label lineLockText = null!;
    public Button lineLockButton = null!;
    public RoadsRefs roads = new();

    /// <summary>By <see cref="RecipeTier"/>.</summary>
    public Color[] tierColors = [];

    /// <summary>What was selected last on each line, since the window opened.</summary>
    private readonly WorkstationRecipe?[] _tabRecipe = new WorkstationRecipe?[MiniFactoryLineUtil.Count];
    private readonly OrderPlan _cardPlan = new();
    private MiniFactoryLine _tab;
    private WorkstationRecipe? _selected;

    /// <summary>The good that the city waits for, if it is made here.</summary>
    private ResourceType? _cityType;
    private int _cityLeft,
        _cityCratesLeft;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_lastRecipeId = null;

    public void SelectRecipe(WorkstationRecipe? recipe)
    {
        if (recipe is not null && recipe != _selected)
            Select(_tab, recipe);
    }

    private void SelectTab(MiniFactoryLine line)
    {
        if (line == _tab)
            return;
        ScrollToStart(listScroll);
        Select(line, PickDefaultRecipe(line));
    }

    private void JumpTo(WorkstationRecipe recipe)
    {
        Select(LineOf(recipe), recipe);
        EnsureCardVisible(recipe);
    }

    private void Select(MiniFactoryLine line, WorkstationRecipe? recipe)
    {
        (_tab, _selected, _quantity) = (line, recipe, 1);
        if (recipe is not null)
            (_tabRecipe[(int)line], s_lastRecipeId) = (recipe, recipe.recipeId);
        ScrollToStart(inputsScroll);
        RefreshAll();
    }

    private void PickStartSelection()
    {
        // What the HUD's card has sent the player to make, and as much of it.
        if (
            HudTaskFocus.Now.Haul is { What: HaulStep.Kind.Make, To: HaulPlace.Factory, Goods: [var task, ..] }
            && _factory.ProducerOf(task.resourceType) is { } producer
        )
        {
            JumpTo(producer);
            ChangeQuantity((task.amount - 1) / Math.Max(1, OutputUnitsPerCycle(producer)));
            return;
        }
        if ((_factory.GetRecipeById(s_lastRecipeId) ?? RecipeForCity()) is { } recipe)
        {
            JumpTo(recipe);
            return;
        }
        var line = Enum.GetValues<MiniFactoryLine>().FirstOrDefault(MiniFactoryLineUtil.IsResearched);
        Select(line, PickDefaultRecipe(line));
    }

    private WorkstationRecipe? RecipeForCity()
    {
        RefreshCityOrder();
        var producer = _cityType is { } good && _cityLeft > 0 ? _factory.ProducerOf(good) : null;
        return MiniFactoryLineUtil.IsResearched(LineOf(producer)) ? producer : null;
    }

    private WorkstationRecipe? PickDefaultRecipe(MiniFactoryLine line) =>
        _tabRecipe[(int)line]
        ?? RecipesOf(line).FirstOrDefault(recipe => _factory.MaxOrderCycles(recipe) > 0)
        ?? RecipesOf(line).FirstOrDefault(IsRecipeUnlocked)
        ?? RecipesOf(line).FirstOrDefault();

    private IEnumerable<WorkstationRecipe> RecipesOf(MiniFactoryLine line) => _factory.Recipes.Where(recipe => LineOf(recipe) == line);

    /// <summary>In the next frame, when the list is laid out.</summary>
    private void EnsureCardVisible(WorkstationRecipe recipe) =>
        After(
            0,
            () =>
            {
                if (recipeRows.FirstOrDefault(card => card.Recipe == recipe) is { } card)
                    listScroll.Show(card.Node.Rect);
            }
        );

    private void RefreshCityOrder()
    {
        (_cityType, _cityLeft, _cityCratesLeft) = (null, 0, 0);
        if (!CityPortLink.TryGetActiveChain(out var chain) || chain is not { isLocal: true, good: { } good })
            return;
        _cityType = good.resourceType;
        _cityLeft = Math.Max(0, chain.remaining - chain.held - chain.warehouse - FactoryFreePacks(good.resourceType));
        const ResourceType crate = ResourceType.Crate;
        var cratesOwned = InWarehouse(crate) + PortDeliveryTask.CountCityUnitsHeld(crate) + FactoryFreePacks(crate);
        _cityCratesLeft = Math.Max(0, chain.cratesRequired - chain.cratesDelivered - cratesOwned);
    }

    private int FactoryFreePacks(ResourceType type) => _factory.InputUnitsFreePlanned(type) / UnitsPerPack(type);

    private int CityNeed(WorkstationRecipe recipe) =>
        recipe.IsItemOutput ? 0
        : recipe.outputResource == _cityType ? _cityLeft
        : recipe.outputResource == ResourceType.Crate ? _cityCratesLeft
        : 0;

    private void RefreshTabs()
    {
        tabBar.Select((int)_tab);
        foreach (var line in Enum.GetValues<MiniFactoryLine>())
        {
            var (name, isOpen) = (MiniFactoryLineUtil.LocalizedName(line), MiniFactoryLineUtil.IsResearched(line));
            tabLabels[(int)line]
                .Show(
                    isOpen ? name : $"{name}\n<size=60%>{Loc.GetOr("mf_tab_locked", "закрыта")}</size>",
                    isOpen || line == _tab ? Theme.Text : Theme.TextOff
                );
        }
    }

    private void RefreshRecipes()
    {
        lineLockRoot.IsActive = !MiniFactoryLineUtil.IsResearched(_tab);
        lineLockText.Text = Loc.GetOr(
            "mf_line_locked",
            "Линия закрыта: исследуйте «{0}» у учёного",
            MiniFactoryLineUtil.ResearchTitle(_tab)
        );
        RefreshRoads();
        recipeRows.Show(RecipesOf(_tab), RefreshCard);
    }

    private void RefreshCard(MiniFactoryRecipeRowUI card, WorkstationRecipe recipe)
    {
        var (tier, kind) = (BookTier(recipe), GetLockKind(recipe));
        card.Recipe = recipe;
        card.icon.ShowOrHide(RecipeIcons.For(recipe));
        card.title.Text = RecipeTitle(recipe);
        card.highlight.IsEnabled = recipe == _selected;
        (card.tierDot.IsEnabled, card.tierDot.Color) = (tier is not null, TierColor(tier ?? default));
        card.lockIcon.Node.IsActive = kind != LockKind.None;
        var (state, color) = kind == LockKind.None ? OpenCardState(recipe) : (LockedCardState(recipe, kind), SubColor);
        card.state.Show(state, color);
        card.SetQueued(_factory.QueuedCycles(recipe));
        card.cityBadge.IsActive = CityNeed(recipe) > 0;
    }

    /// <summary>None for a base material.</summary>
    private static RecipeTier? BookTier(WorkstationRecipe recipe) =>
        DefOf(recipe) is { } def && RecipeCatalog.IsBookRecipe(def.id) ? def.tier : null;

    private Color TierColor(RecipeTier tier) => (uint)tier < tierColors.Length ? tierColors[(int)tier] : SubColor;

    private static string LockedCardState(WorkstationRecipe recipe, LockKind kind) =>
        LockLevel(recipe, kind) is > 0 and var level
            ? Loc.GetOr("mf3_card_level", "ур. {0}", level)
            : Loc.GetOr("mf3_card_locked", "закрыт");

    private static int LockLevel(WorkstationRecipe recipe, LockKind kind) =>
        kind switch
        {
            LockKind.ProfessionLevel when DefOf(recipe) is { } def => RecipeBookManager.RequiredProfessionLevel(def.tier),
            LockKind.PlayerLevel => recipe.requiredPlayerLevel,
            _ => 0,
        };

    private (string, Color) OpenCardState(WorkstationRecipe recipe)
    {
        if (_factory.MaxOrderCycles(recipe) is > 0 and var most)
            return Math.Min(most, _factory.MaxCyclesAffordableNow(recipe)) is > 0 and var now
                ? (Times(now), OkColor)
                : (Times(most), PlannedColor);
        return _factory.PlanOrder(recipe, 1, _cardPlan) switch
        {
            OrderVerdict.ToolBlocked when _factory.QueuedCycles(recipe) > 0 => (QueuedText, SubColor),
            OrderVerdict.ToolBlocked => (Loc.GetOr("mf3_card_better", "есть лучше"), SubColor),
            OrderVerdict.PartLocked => (Loc.GetOr("mf3_card_need_part", "нужна деталь"), BadColor),
            OrderVerdict.QueueFull => (Loc.GetOr("mf3_card_queue_full", "очередь полна"), SubColor),
            _ => (Loc.GetOr("mf3_card_no_input", "нет сырья"), BadColor),
        };
    }

    private void RefreshRoads()
    {
        var manager = _tab == MiniFactoryLine.Asphalt ? RoadManager.Instance : null;
        roads.root.IsActive = manager is not null;
        if (manager is null)
            return;
        var (isAtTop, stock) = (manager.Level >= manager.MaxLevel, InWarehouse(ResourceType.Asphalt));
        roads.title.Text = Loc.GetOr(
            "roads_level",
            "Дороги: уровень {0}/{1} — рейсы водителей −{2}%",
            manager.Level,
            manager.MaxLevel,
            manager.TripTimeReductionPercent
        );
        roads.info.Text = isAtTop
            ? Loc.GetOr("roads_max", "Дороги максимального уровня")
            : Loc.GetOr(
                "roads_next",
                "Следующий уровень: {0} асфальта (на складе {1}). Асфальт делается здесь и сдаётся на склад.",
                manager.NextCost,
                stock
            );
        roads.upgrade.IsInteractable = !isAtTop && stock >= manager.NextCost;
    }

    private void OnRoadsClicked()
    {
        if (RoadManager.Instance is not { } manager)
            return;
        if (!manager.TryUpgrade(out var error))
        {
            Refuse(error);
            return;
        }
        GameSfx.Play2D("company_stamp");
        ShowMessage(
            Loc.GetOr(
                "roads_toast_upgraded",
                "Дороги улучшены до уровня {0}: рейсы водителей −{1}%",
                manager.Level,
                manager.TripTimeReductionPercent
            )
        );
    }
}
