/*
 * Runs the switch between crates and drop odds in the window's right-hand column. The tab button,
 * the odds button and the close button end in SetRightTab, which keeps _oddsTabActive equal to the
 * visibility of the odds block, fills the texts when they are about to show and has the crates
 * refreshed. The texts are built from _container and _loot, so both must be set before the odds
 * are filled. Opening the window comes through here too, silently and with the odds off.
 */
namespace Quarnby;

// The odds, which take the place of the crates in the right-hand column.
public sealed partial class LootPanelUI
{
    private const int ExampleCount = 3;

    public Node oddsInlineRoot = null!;
    public Button oddsButton = null!;
    public Button oddsCloseButton = null!;
    public Button rightTabButton = null!;
    public Label rightTabButtonText = null!;

    /// <summary>A row for each rarity, the rarest first.</summary>
    public Label[] oddsRarityTexts = [],
        oddsPercentTexts = [],
        oddsExamplesTexts = [];
    public Label oddsPityText = null!;
    public Label oddsMultiText = null!;

    private bool _oddsTabActive;

    private void PrepareOdds()
    {
        Listen(oddsButton.Clicked, OnOddsButtonPressed);
        Listen(oddsCloseButton.Clicked, OnOddsClosePressed);
        Listen(rightTabButton.Clicked, OnRightTabPressed);
    }

    private void OnOddsButtonPressed() => SetRightTab(odds: true, playSfx: true);

    private void OnRightTabPressed() => SetRightTab(!_oddsTabActive, playSfx: true);

    private void OnOddsClosePressed()
    {
        SetRightTab(odds: false, playSfx: true);
        // The close button goes away together with the odds block, so key control moves to the tab
        // button, which stays.
        StartKeysAt(rightTabButton);
    }

    private void SetRightTab(bool odds, bool playSfx)
    {
        // One assignment sets both the block and the flag, so OnRightTabPressed can flip the tab
        // by negating the flag. RefreshCrates comes after it and thus runs with the new state in
        // place.
        oddsInlineRoot.IsActive = _oddsTabActive = odds;
        if (odds)
            FillOdds();
        RefreshCrates();
        // The button names the tab it leads to, not the one in view: with the odds open it offers
        // the crates.
        rightTabButtonText.Text = odds ? Loc.GetOr("loot_tab_crates", "Мои контейнеры") : Loc.GetOr("loot_odds", "Шансы выпадения");
        if (playSfx)
            GameSfx.Play2D("ui_click", 0.8f);
    }

    private void FillOdds()
    {
        // Reversing the list puts its last rarity in row 0. The three label arrays are indexed by
        // the same row, so each needs at least as many labels as there are rarities.
        foreach (var (row, rarity) in LootRarityUtil.All.Reverse().Index())
        {
            WriteInColorOf(rarity, oddsRarityTexts[row], LootRarityUtil.GetName(rarity));
            oddsPercentTexts[row].Text = Percents.Of(_loot.GetOddsPercent(_container, rarity));
            oddsExamplesTexts[row].Text = ExamplesFor(rarity);
        }
        oddsPityText.Text = _container.legendaryPityAt < 1 ? PityOff : PityRule();
        oddsMultiText.Text = _container.multiOpenCount < 1 ? "" : BatchRule();
    }

    /// <summary>
    /// Takes the first three items of that rarity in the container's own order, so reordering the
    /// items changes which examples are shown.
    /// </summary>
    private string ExamplesFor(LootRarity rarity) =>
        Loc.List(_container.items.Where(item => item.rarity == rarity).Take(ExampleCount).Select(LootGrantService.ResolveName));

    private string PityRule() =>
        Loc.GetOr(
            "loot_odds_pity",
            "Гарант: Легендарный не позже {0}-го открытия подряд без легендарного. Ваш счётчик: {1} из {0}.",
            _container.legendaryPityAt,
            _loot.GetPityProgress(_container)
        );

    private string BatchRule() =>
        Loc.GetOr(
            "loot_odds_multi",
            "Пачка ×{0}: минимум один предмет не ниже «{1}».",
            _container.multiOpenCount,
            LootRarityUtil.GetName(_container.multiOpenGuaranteeMin)
        );
}
