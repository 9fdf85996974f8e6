namespace Quarnby;

/// <summary>The one window of all shopkeepers: items and barter offers at the left, the chosen one at the right.</summary>
public sealed partial class ItemShopPanelUI : WindowPanel<ItemShopPanelUI>
{
    private const float WatchInterval = 0.25f,
        StatusSeconds = 3;

    public Label balanceText = null!,
        emptyText = null!;
    public ScrollView listScroll = null!;
    public RowList<ItemShopRowUI> rows = null!;
    public Node detailsRoot = null!;
    public Image detailIcon = null!;
    public Label detailNameText = null!,
        detailEffectText = null!,
        detailDescriptionText = null!,
        detailOwnedText = null!,
        quantityText = null!,
        totalText = null!,
        buyLabel = null!;
    public Button minusButton = null!,
        plusButton = null!,
        maxButton = null!,
        buyButton = null!;
    public TimedMessage status = null!;

    /// <summary>For each row, the one or the other.</summary>
    private readonly List<(ItemShopCatalog.Entry? Entry, ItemShopCatalog.BarterOffer? Offer)> _listed = new(16);
    private ItemShopNPC? _npc;
    private int _selectedRow = -1;
    private float _watchTimer;

    public static Signal OnOpened { get; } = new();
    public static Signal OnClosed { get; } = new();

    public static new bool IsOpen => Instance?._npc is not null;
    public ItemShopCatalog.Entry? SelectedEntry => _listed.ElementAtOrDefault(_selectedRow).Entry;
    public ItemShopCatalog.BarterOffer? SelectedBarter => _listed.ElementAtOrDefault(_selectedRow).Offer;

    private static int Money => PlayerWallet.Instance?.Money ?? 0;
    private string ShopId => _npc?.Catalog?.ShopId ?? "";

    protected override void Prepare()
    {
        Listen(minusButton.Clicked, OnMinusClicked);
        Listen(plusButton.Clicked, OnPlusClicked);
        Listen(maxButton.Clicked, OnMaxClicked);
        Listen(buyButton.Clicked, OnBuyClicked);
    }

    protected override void Frame()
    {
        if (_npc is null)
            return;
        FollowKeys();
        _watchTimer += Time.RealDelta;
        if (_watchTimer < WatchInterval)
            return;
        _watchTimer = 0;
        if (!IsShopkeeperNear())
            Close();
        else if (SelectedBarter is { } offer)
            PollBarterCargo(offer);
    }

    public static void Show(ItemShopNPC? npc)
    {
        if (npc.Live is { Catalog: not null } keeper)
            Ensure()?.Open(keeper);
    }

    public static void Hide() => Instance?.Close();

    public void Open(ItemShopNPC npc)
    {
        if (_npc == npc || npc.Catalog is not { } catalog)
            return;
        Close();
        (_npc, _watchTimer, _selectedRow) = (npc, 0, -1);
        ShowWindow();
        GameSfx.Play2D("ui_panel_open");
        RebuildRows(catalog);
        SelectRow(0);
        status.Hide();
        listScroll.Offset = default;
        StartKeysAt(rows.Count > 0 ? rows[0].button : null);
        if (PlayerInventory.Instance is null)
            status.Show(ItemShopTexts.NoInventory, StatusSeconds, Theme.CannotPay);
        OnOpened.Raise();
    }

    public override void Close()
    {
        if (_npc is null)
            return;
        _npc = null;
        base.Close();
        OnClosed.Raise();
    }

    protected override void CloseAsked()
    {
        GameSfx.Play2D("ui_panel_close");
        Close();
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(PlayerWallet.Instance?.OnMoneyChanged, MoneyChanged);
        events.Listen(PlayerInventory.Instance?.OnInventoryChanged, Refresh);
        events.Listen(LocalizationManager.OnLanguageChanged, Refresh);

        void MoneyChanged(int money) => Refresh();
    }

    private bool IsShopkeeperNear() =>
        _npc is { IsActiveAndEnabled: true } npc
        && (
            npc.AutoCloseDistance <= 0
            || LocalPlayerRig.PlayerTransform is not { } player
            || Vector3.Distance(player.Position, npc.Node.Position) <= npc.AutoCloseDistance
        );

    /// <summary>The arrows choose the row that they come to, so that Enter is free to buy.</summary>
    private void FollowKeys()
    {
        if (Interface.Selected?.Get<ItemShopRowUI>() is { } row && row.Index != _selectedRow)
            SelectRow(row.Index);
    }

    private void OnRowClicked(int index)
    {
        GameSfx.Play2D("ui_click", 0.8f);
        if (index == _selectedRow && Interface.Selected == rows[index].button)
            OnBuyClicked();
        else
            SelectRow(index);
    }

    private void RebuildRows(ItemShopCatalog catalog)
    {
        _listed.Clear();
        foreach (var entry in catalog.entries.Where(static entry => entry.item is not null))
            _listed.Add((entry, null));
        foreach (var offer in catalog.barterOffers.Where(static offer => offer.item is not null))
            _listed.Add((null, offer));
        rows.Show(Enumerable.Range(0, _listed.Count), (row, index) => row.Setup(index, OnRowClicked));
        emptyText.Node.IsActive = _listed.Count == 0;
    }

    private void SelectRow(int index)
    {
        if (index != _selectedRow)
            _quantity = 1;
        (_selectedRow, _barterPollTimer) = (index < _listed.Count ? index : -1, 0);
        RefreshBarterCargo(SelectedBarter);
        Refresh();
    }

    private void Refresh()
    {
        if (_busy || _npc?.Catalog is not { } catalog)
            return;
        window.title.Text = catalog.Title;
        balanceText.Text = Dollars.Of(Money);
        RefreshRows();
        RefreshDetails();
    }

    private void RefreshRows()
    {
        foreach (var row in rows)
        {
            var (isSelected, (entry, offer)) = (row.Index == _selectedRow, _listed[row.Index]);
            // Only the cargo for the chosen offer is read.
            if (offer is not null)
                row.RefreshBarter(offer, !isSelected || _barterCargo?.Removable >= offer.giveUnits, isSelected);
            else
                row.Refresh(entry!, Money >= ItemShopCatalog.GetPrice(entry), isSelected);
        }
    }

    private void RefreshDetails()
    {
        var item = SelectedEntry?.item ?? SelectedBarter?.item;
        detailsRoot.IsActive = item is not null;
        if (item is null)
            return;
        item.ShowOn(detailIcon);
        detailDescriptionText.Text = item.Description;
        detailEffectText.ShowOrHide(item.EffectLine);
        if (SelectedBarter is { } offer)
            RefreshBarterDetails(offer);
        else
            RefreshEntryDetails(SelectedEntry!, item);
    }

    private void ShowQuantity(int quantity, int most)
    {
        quantityText.Text = $"{quantity}";
        minusButton.IsInteractable = quantity > 1;
        plusButton.IsInteractable = maxButton.IsInteractable = quantity < most;
    }

    /// <summary>A button that can't be pressed says why.</summary>
    private void SetBuyState(string? refusal, string action) =>
        (buyButton.IsInteractable, buyLabel.Text) = (refusal is null, refusal ?? action);

    private void Fail(string message)
    {
        GameSfx.Play2D("ui_error");
        status.Show(message, StatusSeconds, Theme.CannotPay);
        Refresh();
    }

    private void Succeed(string message)
    {
        GameSfx.Play2D("ui_confirm");
        status.Show(message, StatusSeconds, Theme.Good);
        PlayerInventory.SaveSoon();
        Refresh();
    }
}
