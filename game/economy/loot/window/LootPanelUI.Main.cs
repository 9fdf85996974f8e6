namespace Quarnby;

// The main screen: the containers, the way to the guaranteed legendary, and opening and buying keys.
public sealed partial class LootPanelUI
{
    private const int Ten = LootManager.MaxOpenPerCall,
        PreviewCount = 6;
    private const string OpenSource = "loot_open",
        KeysSource = "loot_keys";

    public Node mainScreen = null!;
    public Image containerIcon = null!;
    public Label containersCountText = null!;
    public Label pityValueText = null!;
    public Image pityFill = null!;
    public Label pityNoteText = null!;
    public Label allItemsText = null!;
    public Button allItemsButton = null!;
    public RowList<LootTileUI> previewTiles = null!;
    public Button openButton = null!;
    public Label openButtonText = null!;
    public Button openTenButton = null!;
    public Label openTenButtonText = null!;
    public Button[] buyKeysButtons = [];
    public Label[] buyKeysButtonTexts = [];
    public Label hintText = null!;
    public int[] buyKeysCounts = [1, 5, 10];

    private static string KeysTitle => Loc.GetOr("loot_buy_keys_title", "Пломбы");
    private static string PityOff => Loc.GetOr("loot_pity_off", "Гарант выключен");
    private static string OpenFailed => Loc.GetOr("loot_open_failed", "Открыть не удалось");

    internal static string ReasonToText(string? reason) =>
        reason switch
        {
            LootRefusal.NotEnoughContainers => Loc.GetOr("loot_no_containers", "Контейнеры выпадают за продажи на НПЗ и за новые уровни"),
            LootRefusal.NotEnoughGems => Loc.GetOr("loot_no_gems", "Не хватает слитков"),
            LootRefusal.NotEnoughKeys => Loc.GetOr("loot_no_keys", "Нет пломб"),
            LootRefusal.EmptyTable => Loc.GetOr("loot_empty_table", "Контейнер пуст"),
            _ => OpenFailed,
        };

    private void PrepareMain()
    {
        Listen(openButton.Clicked, () => OnOpenPressed(1));
        Listen(openTenButton.Clicked, () => OnOpenPressed(Ten));
        Listen(allItemsButton.Clicked, () => ShowScreen(PanelScreen.Collection));
        foreach (var (index, button) in buyKeysButtons.Index())
            Listen(button.Clicked, () => OnBuyKeysPressed(index));
    }

    private void RefreshMain()
    {
        var count = _loot.GetContainerCount(_container);
        containerIcon.ShowOrHide(_container.icon);
        containersCountText.Text = Loc.GetOr("loot_containers_count", "Контейнеров: {0}", count);
        RefreshPity();
        FillPreview();
        var owned = _loot.GetCollectionProgress(_container, out var total);
        allItemsText.Text = Loc.GetOr("loot_all_items_progress", "Коллекция {0} / {1}", owned, total);
        RefreshOpenButtons(openButton, openButtonText, openTenButton, openTenButtonText);
        foreach (var (text, keys) in buyKeysButtonTexts.Zip(buyKeysCounts))
            text.Text = Loc.GetOr("loot_buy_keys_btn", "{0} за {1}", keys, keys * _loot.GetKeyPrice(_container));
        hintText.Text = count < 1 ? ReasonToText(LootRefusal.NotEnoughContainers) : "";
        RefreshCrates();
        if (_oddsTabActive)
            FillOdds();
    }

    private void RefreshPity()
    {
        var (progress, due) = (_loot.GetPityProgress(_container), _container.legendaryPityAt);
        pityValueText.Text = due < 1 ? "—" : $"{progress} / {due}";
        pityFill.FillAmount = due < 1 ? 0 : Math.Min(1, (float)progress / due);
        pityNoteText.Text =
            due < 1
                ? PityOff
                : Loc.GetOr(
                    "loot_pity_note",
                    "Легендарный не позже {0}-го открытия · осталось {1}",
                    due,
                    _loot.GetPityRemaining(_container)
                );
    }

    private void FillPreview() =>
        previewTiles.Show(_container.Collectibles.Take(PreviewCount), static (tile, item) => tile.Set(item, item.rarity));

    private void RefreshOpenButtons(Button one, Label oneText, Button ten, Label tenText)
    {
        var (keys, price, held) = (_loot.Keys, _loot.GetKeyPrice(_container), _loot.GetContainerCount(_container));
        oneText.Text =
            keys >= 1 ? Loc.GetOr("loot_open_key", "Открыть · 1 пломба") : Loc.GetOr("loot_open_gems", "Открыть · {0} сл.", price);
        tenText.Text =
            keys >= Ten
                ? Loc.GetOr("loot_open_ten_keys", "×10 · 10 пломб")
                : Loc.GetOr("loot_open_ten_gems", "×10 · {0} сл.", price * (Ten - keys));
        one.IsInteractable = held >= 1;
        ten.IsInteractable = held >= Ten;
    }

    private void OnOpenPressed(int count)
    {
        if (Screen == PanelScreen.Spin)
            return;
        if (!_loot.CanOpen(_container, count, allowGemFallback: true, out var keys, out var gems, out var reason))
        {
            Refuse(ReasonToText(reason));
            if (reason == LootRefusal.NotEnoughGems)
                TrackGemsShortfall(OpenSource, gems);
        }
        else if (gems == 0)
            StartOpen(count);
        else if (HardCurrencyConfirmUI.Instance is { } dialog)
        {
            var question = Loc.GetOr("loot_open_for_gems_desc", "Докупить пломб: {0}, и открыть", count - keys);
            dialog.Show(KeysTitle, question, gems, BuyAndOpen, source: OpenSource);
        }
        else
            BeginFlow(_loot.TryOpen(_container, count, allowGemFallback: true));

        void BuyAndOpen()
        {
            _loot.AddPurchasedKeys(count - keys, gems);
            StartOpen(count);
        }
    }

    private void StartOpen(int count) => BeginFlow(_loot.TryOpen(_container, count, allowGemFallback: false));

    private void OnBuyKeysPressed(int index)
    {
        var count = buyKeysCounts[index];
        var cost = count * _loot.GetKeyPrice(_container);
        if (HardCurrencyConfirmUI.Instance is { } dialog)
        {
            var question = Loc.GetOr("loot_buy_keys_desc", "{0} шт. для контейнера «{1}»", count, _container.LocalizedName);
            dialog.Show(KeysTitle, question, cost, () => _loot.AddPurchasedKeys(count, cost), source: KeysSource);
        }
        else if (!_loot.TryBuyKeys(_container, count))
        {
            ShowHint(ReasonToText(LootRefusal.NotEnoughGems));
            TrackGemsShortfall(KeysSource, cost);
        }
    }

    private static void TrackGemsShortfall(string source, int need)
    {
        if (PlayerWallet.Instance is { } wallet)
            MonetizationAnalytics.TrackShortfall("gems", source, need, wallet.Gems);
    }

    private void Refuse(string why)
    {
        ShowHint(why);
        GameSfx.Play2D("ui_error", 0.8f);
    }

    private void ShowHint(string text)
    {
        hintText.Text = text;
        if (Screen != PanelScreen.Main)
            HudHintToastUI.Instance?.Show(text);
    }
}
