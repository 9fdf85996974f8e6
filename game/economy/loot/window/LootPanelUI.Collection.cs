namespace Quarnby;

// The collection, where what is missing is crafted from scrap.
public sealed partial class LootPanelUI
{
    public Node collectionScreen = null!;
    public Label collectionTitleText = null!;
    public Label collectionScrapText = null!;
    public RowList<LootTileUI> collectionTiles = null!;
    public Image collectionSelectedIcon = null!;
    public Label collectionSelectedNameText = null!;
    public Label collectionSelectedSubText = null!;
    public Button collectionCraftButton = null!;
    public Label collectionCraftText = null!;
    public Button collectionBackButton = null!;

    private LootItemDef? _collectionSelected;

    private void PrepareCollection()
    {
        Listen(collectionCraftButton.Clicked, OnCraftPressed);
        Listen(collectionBackButton.Clicked, OnBackPressed);
    }

    private string CollectionLine(LootContainerData container) =>
        Loc.GetOr(
            "loot_collection",
            "Коллекция «{0}»: {1} / {2}",
            container.LocalizedName,
            _loot.GetCollectionProgress(container, out var total),
            total
        );

    private void RefreshCollection(bool rebuild)
    {
        if (rebuild)
            _collectionSelected = null;
        collectionTitleText.Text = CollectionLine(_container);
        collectionScrapText.Text = Loc.GetOr("loot_collection_scrap", "Скрап: {0}", _loot.Scrap);
        collectionTiles.Show(
            _container.Collectibles,
            (tile, item) =>
            {
                tile.Set(item, item.rarity);
                tile.SetDimmed(!_loot.IsItemOwned(item));
                tile.SetSelected(item == _collectionSelected);
                tile.Pressed = () => OnCollectionTilePressed(item);
            }
        );
        RefreshCollectionSelection();
    }

    private void OnCollectionTilePressed(LootItemDef item)
    {
        _collectionSelected = item;
        GameSfx.Play2D("ui_click", 0.7f);
        RefreshCollection(rebuild: false);
    }

    private void RefreshCollectionSelection()
    {
        collectionCraftButton.IsInteractable = _loot.CanCraft(_container, _collectionSelected, out var reason);
        collectionCraftText.Text = reason switch
        {
            LootRefusal.NoItem => Loc.GetOr("loot_craft_title", "Крафт"),
            LootRefusal.Owned => Loc.GetOr("loot_craft_owned", "Уже в коллекции"),
            LootRefusal.NotCraftable => Loc.GetOr("loot_craft_unavailable", "Только из контейнера"),
            _ => Loc.GetOr("loot_craft_btn", "Скрафтить за {0} скрапа", _loot.GetCraftPrice(_container, _collectionSelected)),
        };
        collectionSelectedIcon.ShowOrHide(
            _collectionSelected is null ? _container.icon : LootGrantService.ResolveIcon(_collectionSelected)
        );
        if (_collectionSelected is { } item)
        {
            WriteInColorOf(item.rarity, collectionSelectedNameText, LootGrantService.ResolveName(item));
            collectionSelectedSubText.Text = $"{LootRarityUtil.GetName(item.rarity)} · {KindName(item.kind)}";
            return;
        }
        collectionSelectedNameText.Text = Loc.GetOr("loot_craft_select", "Выбери предмет");
        collectionSelectedNameText.Color = Theme.Text;
        collectionSelectedSubText.Text = "";
    }

    private void OnCraftPressed()
    {
        if (_collectionSelected is not { } item)
            return;
        if (!_loot.CanCraft(_container, item, out var reason) || !_loot.TryCraft(_container, item))
        {
            if (reason == LootRefusal.NotEnoughScrap)
                ShowCollectionHint(Loc.GetOr("loot_craft_not_enough", "Не хватает скрапа"));
            GameSfx.Play2D("ui_error", 0.8f);
            return;
        }
        ShowCollectionHint(Loc.GetOr("loot_craft_done", "Скрафчено: {0}", LootGrantService.ResolveName(item)));
        StartKeysAt(collectionTiles.First(tile => tile.Item == item).Button);
    }

    private void ShowCollectionHint(string text)
    {
        if (HudHintToastUI.Instance is { } toast)
            toast.Show(text);
        else
            collectionSelectedSubText.Text = text;
    }
}
