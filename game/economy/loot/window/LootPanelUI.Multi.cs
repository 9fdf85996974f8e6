namespace Quarnby;

// The show of several drops: cards that turn one by one, the best last and by the player's hand.
public sealed partial class LootPanelUI
{
    public Node multiScreen = null!;
    public RowList<LootTileUI> multiCards = null!;
    public Label multiProgressText = null!;
    public Node multiBestRoot = null!;
    public Image multiBestIcon = null!;
    public Label multiBestText = null!;
    public Label multiBestSubText = null!;
    public Label multiTallyText = null!;
    public Button multiOpenLastButton = null!;
    public Button multiDoneButton = null!;
    public float multiFlipInterval = 0.35f;

    /// <summary>The drops as their cards lie.</summary>
    private LootDrop[] _multiOrder = [];
    private int _multiRevealed;

    private void PrepareMulti()
    {
        Listen(multiOpenLastButton.Clicked, OnMultiOpenLastPressed);
        Listen(multiDoneButton.Clicked, OnBackPressed);
    }

    private void BeginMulti(LootOpenResult result)
    {
        StopFlow();
        ShowScreen(PanelScreen.Multi);
        _multiOrder = [.. result.drops.Order(Comparer<LootDrop>.Create(LootDrop.CompareDrops))];
        multiCards.Show(
            _multiOrder,
            static (card, drop) =>
            {
                card.Set(drop.item, drop.rarity);
                card.SetFaceDown(true);
            }
        );
        _multiRevealed = 0;
        UpdateMultiProgress();
        multiTallyText.Text = "";
        multiBestRoot.IsActive = multiOpenLastButton.Node.IsActive = multiDoneButton.Node.IsActive = false;
        GameSfx.Play2D("ui_confirm", 0.9f);
        _flow = Run(MultiRoutine());
    }

    private IEnumerator<Wait> MultiRoutine()
    {
        for (var card = 0; card < _multiOrder.Length - 1; card++)
        {
            yield return Wait.RealSeconds(multiFlipInterval);
            FlipCard(card);
        }
        multiOpenLastButton.Node.IsActive = true;
        SelectUnlessCovered(multiOpenLastButton);
    }

    private void FlipCard(int orderIndex)
    {
        var (card, drop) = (multiCards[orderIndex], _multiOrder[orderIndex]);
        card.SetFaceDown(false);
        card.SetDuplicate(drop.isDuplicate);
        card.SetHighlight(LootRarityUtil.IsPityTier(drop.rarity));
        card.Node.Rect.ScaleTo(1, 0.2f, from: 0.85f).With(Ease.OutBack);
        _multiRevealed = orderIndex + 1;
        UpdateMultiProgress();
        GameSfx.Play2D("ui_counter_tick", 0.7f, 0.05f);
    }

    private void UpdateMultiProgress() =>
        multiProgressText.Text = Loc.GetOr("loot_multi_progress", "{0} из {1} открыто", _multiRevealed, _multiOrder.Length);

    private void OnMultiOpenLastPressed()
    {
        if (Screen != PanelScreen.Multi || _lastResult is not { } result)
            return;
        multiOpenLastButton.Node.IsActive = false;
        StopFlow();
        _flow = Run(LastCardRoutine(result));
    }

    private IEnumerator<Wait> LastCardRoutine(LootOpenResult result)
    {
        yield return Wait.For(FlashRoutine(_multiOrder[^1].rarity));
        FlipCard(_multiOrder.Length - 1);
        FinishMulti(result);
    }

    private void FinishMulti(LootOpenResult result)
    {
        var (best, container) = (result.Best, result.container);
        multiBestRoot.IsActive = true;
        multiBestIcon.ShowOrHide(LootGrantService.ResolveIcon(best.item));
        WriteInColorOf(
            best.rarity,
            multiBestText,
            Loc.Line($"{LootRarityUtil.GetName(best.rarity)} · {LootGrantService.ResolveName(best.item)}")
        );
        var least = LootRarityUtil.GetName(container.multiOpenGuaranteeMin);
        multiBestSubText.Text =
            container.multiOpenCount > 0 ? Loc.GetOr("loot_multi_guarantee", "Гарант десятки выполнен: {0} или выше", least) : "";
        multiTallyText.Text = Tally(result.drops);
        multiDoneButton.Node.IsActive = true;
        SelectUnlessCovered(multiDoneButton);
        RefreshHeader();
    }

    /// <summary>The shop may have been opened over the running show.</summary>
    private void SelectUnlessCovered(Button button)
    {
        if (Modal.Topmost == window.modal)
            StartKeysAt(button);
    }

    private static string Tally(List<LootDrop> drops) =>
        Loc.GetOr(
            "loot_tally",
            "Обычных {0} · Редких {1} · Эпик {2} · Легендарных {3} · Скрап +{4}",
            drops.Count(static drop => drop.rarity == LootRarity.Common),
            drops.Count(static drop => drop.rarity == LootRarity.Rare),
            drops.Count(static drop => drop.rarity == LootRarity.Epic),
            drops.Count(static drop => LootRarityUtil.IsPityTier(drop.rarity)),
            drops.Sum(static drop => drop.scrapGained)
        );
}
