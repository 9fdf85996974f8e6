/*
 * Lists furniture by tab and passes the clicked piece or slot to the edit controller. Show must
 * come first: it sets the controller, which the listeners and lists need, then activates the node,
 * rebuilds the tabs and selects one. SelectTab and each change of decor or wallet end in Refresh,
 * which fills the cards for the selected tab. A tab has both a position in the bar and a number,
 * which stands for a category, the storage or the placed pieces.
 */
using static Quarnby.PartyUiBuild;

namespace Quarnby;

/// <summary>The sheet under the edit mode: a tab for each category, the storage, and what stands. It only hands the choice on.</summary>
public sealed partial class FurnitureCatalogPanelUI : FurnitureScreenPart<FurnitureCatalogPanelUI>
{
    public const string PrefabResourcePath = "UI/FurnitureCatalogPanel";

    /// <summary>The numbers below are the categories.</summary>
    public const int StorageTab = 8,
        PlacedTab = 9;
    public const float SheetHeight = 340,
        TabsHeight = 60,
        CardWidth = 190,
        CardHeight = 240;

    public TabBar tabBar = null!;
    public RowList<Button> tabs = null!;
    public ScrollView cardsScroll = null!;
    public RowList<FurnitureCardUI> cards = null!;
    public Label emptyText = null!;

    /// <summary>By the tab's number, for the image "Icon" of a tab.</summary>
    public Sprite?[] tabIcons = [];

    private FurnitureEditController _controller = null!;
    /// <summary>
    /// Leads from position to tab number. With pieces in categories 0 and 2 only it is 0, 2, 8, 9,
    /// so position 2 is the storage.
    /// </summary>
    private int[] _tabNumbers = [];

    private ApartmentDecorManager Decor => _controller.Decor;
    private static FurnitureCatalog? Catalog => FurnitureCatalog.Instance;

    protected override void Prepare()
    {
        (tabBar.onColor, tabBar.offColor) = (ButtonAccent, ButtonNeutral);
        Listen(tabBar.Chosen, SelectTab);
    }

    /// <summary>
    /// Decor reads _controller, so that must be set before the node becomes active.
    /// </summary>
    protected override void Activated()
    {
        WhileActive.Listen(Decor.OnDecorChanged, Refresh);
        WhileActive.Listen(PlayerWallet.Instance?.OnMoneyChanged, WalletChanged);
        WhileActive.Listen(PlayerWallet.Instance?.OnGemsChanged, WalletChanged);
    }

    protected override void Frame()
    {
        // The reach test comes first, so Tab isn't taken while the keys don't reach this panel.
        // The remainder leads from the last tab back to the first.
        if (Modal.LetsKeysReach(Node) && Input.Take(Key.Tab))
            SelectTab((tabBar.Selected + 1) % _tabNumbers.Length);
    }

    /// <summary>Inside the edit HUD, whose keys and selection it shares.</summary>
    public static FurnitureCatalogPanelUI? Ensure() =>
        Instance
        ?? Make(
            PrefabResourcePath,
            FurnitureEditHudUI.Ensure()?.Node,
            "[FurnitureCatalog] Не нашёл HUD-канвас — каталог мебели не открыть."
        );

    public void Show(FurnitureEditController controller)
    {
        _controller = controller;
        Node.IsActive = true;
        RebuildTabs();
        SelectTab(tabBar.Selected < _tabNumbers.Length ? tabBar.Selected : 0);
    }

    public void Hide() => Node.IsActive = false;

    public void SelectTab(int index)
    {
        if (index < 0 || index >= _tabNumbers.Length)
            return;
        // Must come before Refresh, which reads the selection from the bar.
        tabBar.Select(index);
        Refresh();
        cardsScroll.StopMovement();
        cardsScroll.Offset = Vector2.Zero;
        // Without a gamepad the key selection moves only if it is already in this panel, so a
        // click on a tab doesn't pull it from elsewhere.
        if (Input.Device == InputDevice.Gamepad || Interface.Selected?.Node.IsBelow(Node) == true)
            StartKeysAt(0);
    }

    public void Refresh()
    {
        var tab = _tabNumbers[tabBar.Selected];
        // The placed tab is last in _tabNumbers; RebuildTabs gives it the storage text, and this
        // replaces it with the current count.
        LabelOf(tabs[^1]).Text = Loc.GetOr("furn_edit_placed_tab_fmt", "В квартире ({0})", Decor.PlacedCount);
        if (tab == PlacedTab)
            cards.Show(PlacedSlots(), (card, slot) => card.BindPlaced(Decor.ItemAt(slot)!, slot, _controller.SelectPlaced));
        else
            cards.Show(
                ItemsOf(tab),
                (card, item) => card.Bind(item, Decor.Inventory.GetCount(item.no), CanAfford(item), _controller.BeginPlace)
            );
        emptyText.Node.IsActive = cards.Count == 0;
        emptyText.Text = tab == StorageTab ? FurnitureTexts.StorageEmpty : Loc.GetOr("furn_edit_cat_empty", "В этой категории пока пусто");
        // A shorter list can leave the selected card inactive; the keys then go to the last card,
        // or to the tab when no card is left.
        if (Interface.Selected is { Node.IsActive: false } gone && gone.Node.IsBelow(Node))
            StartKeysAt(cards.Count - 1);
    }

    private static Label LabelOf(Button tab) => tab.Node.GetInChildren<Label>(evenInactive: true)!;

    /// <summary>
    /// Without a wallet it is false, even for a free piece. A piece from a set asks whether the set
    /// is owned.
    /// </summary>
    private static bool CanAfford(FurnitureItemData item) =>
        PlayerWallet.Instance is { } wallet
        && item.priceType switch
        {
            FurniturePriceType.Money => wallet.CanAfford(CurrencyType.Soft, item.moneyPrice),
            FurniturePriceType.Gems => wallet.CanAfford(CurrencyType.Hard, item.gemPrice),
            FurniturePriceType.Set => ApartmentDecorManager.Section?.HasFurnitureSet(item.setId) ?? false,
            _ => true,
        };

    private void StartKeysAt(int card) => Interface.Selected = cards.Count > 0 ? cards[card].button : tabs[tabBar.Selected];

    private void WalletChanged(int balance) => Refresh();

    private void RebuildTabs()
    {
        _tabNumbers = [.. Enumerable.Range(0, FurnitureCatalog.CategoryCount).Where(tab => ItemsOf(tab).Any()), StorageTab, PlacedTab];
        tabs.Show(
            _tabNumbers,
            (tab, number) =>
            {
                tab.Node.Name = $"Tab{tabs.Count - 1}";
                LabelOf(tab).Text = number < StorageTab ? FurnitureTexts.Category((FurnitureCategory)number) : FurnitureTexts.StorageTab;
                tab.Node.Find("Icon")?.Get<Image>()?.ShowOrHide(tabIcons.ElementAtOrDefault(number));
                // A button can come round again at the next opening, so it is added to the bar
                // only once.
                if (!tabBar.tabs.Contains(tab))
                    tabBar.AddTab(tab);
            }
        );
    }

    /// <summary>
    /// Slots without a known piece are left out, yet the others keep their own numbers: slots 0 and
    /// 2 become two cards that select 0 and 2.
    /// </summary>
    private IEnumerable<int> PlacedSlots() => Enumerable.Range(0, Decor.PlacedCount).Where(slot => Decor.ItemAt(slot) is not null);

    /// <summary>
    /// The storage shows hidden pieces too, as long as they have a model; a category shows visible
    /// ones only. Without a catalog both are empty.
    /// </summary>
    private IEnumerable<FurnitureItemData> ItemsOf(int tab) =>
        tab == StorageTab
            ? from entry in Enumerable.Range(0, Decor.Inventory.DistinctCount)
            let item = Catalog?.GetByNo(Decor.Inventory.EntryNoAt(entry))
            where item is { HasPrefab: true }
            select item
            : Catalog?.GetCategory((FurnitureCategory)tab).Where(static item => item.IsVisible) ?? [];
}
