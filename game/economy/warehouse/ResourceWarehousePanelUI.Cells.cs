/*
 * Makes the cells of the warehouse's window and decides which are seen. BuildSlots runs once and
 * picks the layout: tabs over a grid, sections, or the plain list; each fills _slotByType, by
 * which a cell is found later. RefreshVisibility then follows the stock and the chosen tab.
 * FitGrid sizes the cells and sets _pageRows, which FillPage reads, so it has to run first for the
 * empty cells to match the view. A click on a grid cell shows a tip that goes by time or by
 * scrolling.
 */
namespace Quarnby;

// The cells: in one grid below tabs, or in a section for each category. They are made at the first opening and kept.
public sealed partial class ResourceWarehousePanelUI
{
    /// <summary>
    /// One below the first category, so that taking it away from a category gives the position in
    /// the tab bar.
    /// </summary>
    public const int TabAll = -1;
    private const float TipGap = 6,
        TipScrollHidePixels = 4;

    public ScrollView resourcesScroll = null!;
    public ResourceSlotUI? itemTemplate;
    public WarehouseTabUI? tabTemplate;
    public Node? emptyCellTemplate;
    public int gridColumns = 5;

    /// <summary>For a layout without <see cref="itemTemplate"/>.</summary>
    public WarehouseSectionUI? sectionTemplate;
    public Rectangle itemTip = null!;
    public Label itemTipText = null!;
    public float itemTipSeconds = 1.6f;

    private readonly Dictionary<ResourceType, ResourceSlotUI> _slotByType = [];
    private readonly List<WarehouseSectionUI> _sections = [];
    private readonly List<WarehouseTabUI> _tabs = [];
    private readonly List<Node> _emptyCells = [];
    private int _selectedCategory = TabAll;
    private Grid? _grid;
    private TabBar? _tabBar;
    private float _cellAspect = 0.75f;
    private int _pageRows = 1;
    private float _tipContentY;
    private bool _slotsBuilt;

    /// <summary>
    /// The template needs a parent because its copies are placed beside it. This layout goes before
    /// sections if both templates are set.
    /// </summary>
    public bool UsesTabsGrid => itemTemplate?.Node.Parent is not null;
    public bool UsesSections => !UsesTabsGrid && sectionTemplate is not null;

    private static IEnumerable<ResourceCategory> Categories =>
        Enumerable.Range(0, ResourceCategoryUtil.VisibleCategoryCount).Select(static i => (ResourceCategory)i);

    /// <summary>
    /// At least 1, as FitGrid and FillPage divide by it.
    /// </summary>
    private int Columns => Math.Max(1, gridColumns);

    /// <summary>
    /// Without a warehouse only the always visible resources are shown.
    /// </summary>
    public static bool IsShown(ResourceWarehouse? warehouse, ResourceType type) =>
        ResourceCategoryUtil.AlwaysVisible(type) || warehouse?.GetAmount(type) > 0;

    /// <summary>
    /// TabAll, cast to a category, matches no arm and so gets the key for all.
    /// </summary>
    public static string GetTabKey(int category) =>
        (ResourceCategory)category switch
        {
            ResourceCategory.Raw => "wh_tab_raw",
            ResourceCategory.Materials => "wh_tab_materials",
            ResourceCategory.Fuel => "wh_tab_fuel",
            ResourceCategory.Goods => "wh_tab_goods",
            _ => "wh_tab_all",
        };

    /// <summary>
    /// The warehouse's catalog goes first; the panel's own list, which may contain empty entries,
    /// fills in.
    /// </summary>
    public ResourceData? FindResourceData(ResourceType type) =>
        Warehouse?.GetResourceData(type) ?? resourceCatalog?.Find(data => data?.resourceType == type);

    private static IEnumerable<ResourceType> TypesOf(ResourceCategory category) =>
        ResourceCategoryUtil.AllTypes.Where(type => ResourceCategoryUtil.GetCategory(type) == category);

    private static bool HasItems(int category) =>
        category == TabAll || TypesOf((ResourceCategory)category).Any(static type => IsShown(Warehouse, type));

    /// <summary>
    /// Switches the copy on, so the template itself may stay inactive in the layout.
    /// </summary>
    private static T CopyBeside<T>(T template, string name)
        where T : Component
    {
        var copy = template.Node.Copy(template.Node.Parent);
        (copy.Name, copy.IsActive) = (name, true);
        return copy.Get<T>()!;
    }

    private void BuildSlots()
    {
        if (_slotsBuilt)
            return;
        // Set before building, so a layout with missing references isn't tried again at each
        // opening.
        _slotsBuilt = true;
        if (UsesTabsGrid)
            BuildGrid(itemTemplate!);
        else if (UsesSections)
            BuildSections(sectionTemplate!);
        else
            BuildPlainList();
    }

    private void BuildGrid(ResourceSlotUI template)
    {
        _grid = template.Node.Parent!.Get<Grid>();
        // The shape drawn in the layout is remembered before FitGrid changes the size; a width of
        // 0 keeps the default and avoids dividing by it.
        if (_grid is { CellSize: { X: > 0 } cell })
            _cellAspect = cell.Y / cell.X;
        // Goes category by category, which gives the order of the cells; resources of the Hidden
        // category get none.
        foreach (var type in Categories.SelectMany(TypesOf))
        {
            var slot = _slotByType[type] = CopyBeside(template, "Item_" + type);
            slot.Setup(type, FindResourceData(type));
            Listen(slot.Clicked, ShowTip);
        }
        // Without tabs the grid still works and stays on all resources.
        if (tabTemplate is null)
            return;
        _tabBar = tabTemplate.Node.GetInParents<TabBar>();
        // Must be added first: RefreshVisibility selects by position, with all at 0 and the
        // categories from 1.
        AddTab(tabTemplate, TabAll, "Tab_All");
        foreach (var category in Categories)
            AddTab(tabTemplate, (int)category, "Tab_" + category);
    }

    private void AddTab(WarehouseTabUI template, int category, string name)
    {
        var tab = CopyBeside(template, name);
        tab.Init(category, SelectTab);
        LocalizedText.Attach(tab.Label, GetTabKey(category));
        _tabs.Add(tab);
        _tabBar?.AddTab(tab.button);
    }

    private void BuildSections(WarehouseSectionUI template)
    {
        foreach (var category in Categories)
        {
            var section = CopyBeside(template, "Section_" + category);
            section.SetTitle(ResourceCategoryUtil.GetCategoryTitle(category));
            foreach (var type in TypesOf(category))
                _slotByType[type] = section.AddSlot(type, FindResourceData(type));
            _sections.Add(section);
        }
    }

    private void FitGrid()
    {
        // Before the layout has given the view a height there is nothing to measure, and the
        // earlier size stays.
        if (_grid is not { Padding: var padding, Spacing: var gap } grid || grid.Node.Rect.Parent is not { Height: > 0 } view)
            return;
        // A view 520 wide with 10 of padding on each side, gaps of 5 and 5 columns leaves 480, so
        // cells are 96 wide, and 72 high at an aspect of 0.75.
        var width = MathF.Floor((view.Width - padding.Left - padding.Right - (gap.X * (Columns - 1))) / Columns);
        if (width <= 0)
            return;
        var height = MathF.Max(1, MathF.Round(width * _cellAspect));
        (grid.Columns, grid.CellSize) = (Columns, new(width, height));
        // One gap is added because the last row has none below it. A height of 400 with the same
        // padding and gaps gives 385 / 77 = 5 rows; the 0.05 keeps rounding from losing a row that
        // just fits.
        _pageRows = Math.Max(1, (int)(((view.Height - padding.Top - padding.Bottom + gap.Y) / (height + gap.Y)) + 0.05f));
    }

    private void RefreshVisibility(bool animateTab = false)
    {
        foreach (var section in _sections)
            section.RefreshVisibility(Warehouse);
        if (!UsesTabsGrid)
            return;
        // When the last item of the chosen category is gone its tab disappears too, so the choice
        // returns to all before cells and tabs are set.
        if (!HasItems(_selectedCategory))
            _selectedCategory = TabAll;
        foreach (var (type, slot) in _slotByType)
            slot.Node.IsActive =
                IsShown(Warehouse, type)
                && (_selectedCategory == TabAll || _selectedCategory == (int)ResourceCategoryUtil.GetCategory(type));
        foreach (var tab in _tabs)
        {
            tab.Node.IsActive = HasItems(tab.Index);
            tab.SetSelected(tab.Index == _selectedCategory, animateTab);
        }
        // All is -1 and becomes 0; Raw is 0 and becomes 1.
        _tabBar?.Select(_selectedCategory - TabAll);
        FillPage(_slotByType.Values.Count(static slot => slot.Node.IsActive));
    }

    /// <summary>Empty cells complete the first page, and the last row.</summary>
    private void FillPage(int shown)
    {
        if (emptyCellTemplate is null)
            return;
        // With 5 columns and 3 rows to a page, 7 cells need 15 - 7 = 8 empty ones; 17 cells take 4
        // rows and need 3.
        var needed = (Columns * Math.Max(_pageRows, (shown + Columns - 1) / Columns)) - shown;
        while (_emptyCells.Count < needed)
            _emptyCells.Add(CopyBeside(emptyCellTemplate.Rect, "Empty").Node);
        // Surplus cells are hidden and kept for the next time, so the list only grows.
        for (var i = 0; i < _emptyCells.Count; i++)
            _emptyCells[i].IsActive = i < needed;
    }

    private void SelectTab(int category)
    {
        // A second press on the same tab leaves the scroll position alone.
        if (category == _selectedCategory)
            return;
        _selectedCategory = category;
        RefreshVisibility(animateTab: true);
        ScrollToTop();
    }

    private void ScrollToTop()
    {
        HideTip();
        resourcesScroll.StopMovement();
        resourcesScroll.Offset = Vector2.Zero;
    }

    private void ShowTip(ResourceSlotUI slot)
    {
        itemTipText.Text = slot.GetDisplayName();
        itemTip.Node.IsActive = true;
        var room = itemTip.Parent!;
        var (cell, view) = (TopOf(slot.Node.Rect, room), TopOf(resourcesScroll.Node.Rect, room));
        // How far the tip may move from the middle: 200 for a tip of 200 in a room of 600. Never
        // below 0, since Math.Clamp throws when its lower bound is above the upper one.
        var reach = MathF.Max(0, (room.Width - itemTip.Width) / 2);
        // A cell scrolled partly out above the view would carry the tip along, so its height is
        // held at the view's upper edge.
        itemTip.Position = new(Math.Clamp(cell.X, -reach, reach), MathF.Min(cell.Y, view.Y) + TipGap);
        itemTip.ScaleTo(1, 0.12f, from: 0.85f).With(Ease.OutBack);
        Tween.Start(this, "tip", 0, 1, MathF.Max(0.3f, itemTipSeconds), static _ => { }).Then(HideTip);
        // The scroll position at this moment is what HideTipWhenScrolled measures from.
        _tipContentY = resourcesScroll.Offset.Y;
    }

    /// <summary>The middle of the upper edge, seen from the middle of another element.</summary>
    private static Vector2 TopOf(Rectangle element, Rectangle from) =>
        element.ToOther(from, element.LocalArea.Centre + new Vector2(0, element.Height / 2)) - from.LocalArea.Centre;

    private void HideTipWhenScrolled(Vector2 position)
    {
        // Measured from where the tip appeared, not from the last event, so slow scrolling adds up
        // and hides it too.
        if (MathF.Abs(resourcesScroll.Offset.Y - _tipContentY) > TipScrollHidePixels)
            HideTip();
    }

    private void HideTip() => itemTip.Node.IsActive = false;
}
