/*
 * Fills the panel's two lists, the goods and the level rewards, and explains a good when its tile
 * is pressed. BuildListsOnce makes the rows, and RefreshGoods and RefreshRewards later only update
 * them. When texts go stale, MarkTextsStale sets a flag, and RebindStaleTexts has to run before
 * the refreshes, because binding clears the state from which tiles are sorted and counted. Presses
 * arrive at ShowGoodInfo, which picks the description by the good's source.
 */
using System.Text;
using static Quarnby.CityDevelopmentManager;

namespace Quarnby;

// The goods that the city buys, and the rewards of its levels. Both are made at the first opening.
public sealed partial class CityHallPanelUI
{
    public RowList<CityGoodTileUI> goodTiles = null!;
    public Label goodsCountText = null!,
        bonusesText = null!;
    public RowList<CityRewardRowUI> rewardRows = null!;

    /// <summary>By level.</summary>
    public Dictionary<int, Sprite> rewardIcons = [];

    private readonly StringBuilder _bonuses = new(128);
    private bool _areListsBuilt,
        _areTextsStale;

    private void BuildListsOnce(CityDevelopmentManager city)
    {
        if (_areListsBuilt)
            return;
        _areListsBuilt = true;
        if (Port is { } port)
            foreach (var good in InOrder(port.ImportCatalog, areLocal: false).Concat(InOrder(port.LocalCatalog, areLocal: true)))
                goodTiles.Add($"Tile_{good.goodId}").Bind(good, ShowGoodInfo);
        // Starts at 2, so a highest level of 5 gives four rows. A level without an entry in
        // rewardIcons is bound with a null icon.
        for (var level = 2; level <= city.MaxLevel; level++)
            rewardRows.Add($"Level_{level}").Bind(level, rewardIcons.GetValueOrDefault(level));

        // Keeps only goods whose flag fits the catalog they are listed in, then sorts by
        // sortOrder; imports thus come before local goods.
        static IEnumerable<TradeGoodData> InOrder(IEnumerable<TradeGoodData> goods, bool areLocal) =>
            goods.Where(good => good.isLocal == areLocal).OrderBy(static good => good.sortOrder);
    }

    private void MarkTextsStale() => (_areTextsStale, _isDirty) = (true, true);

    private void RebindStaleTexts()
    {
        if (!_areTextsStale)
            return;
        _areTextsStale = false;
        // Binds each tile to the good it already has: this rewrites name and points at once and
        // makes the next Refresh redo the chip.
        foreach (var tile in goodTiles)
            tile.Bind(tile.Good, ShowGoodInfo);
        foreach (var row in rewardRows)
            row.MarkTextsStale();
    }

    private void RefreshGoods()
    {
        var activeGoodId = CityPortLink.TryGetActiveChain(out var chain) ? chain.good.goodId : "";
        // Must come before the sorting and the count below, as both read the State set here.
        foreach (var tile in goodTiles)
            tile.Refresh(Port, activeGoodId);
        // Open tiles go first, since false sorts before true, and the sort is stable, so each
        // group keeps its order: locked A, open B, open C become B, C, A. Places are set from the
        // lowest up, so a later move does not disturb those already set, and a tile in its place
        // is left alone.
        foreach (var (place, tile) in goodTiles.OrderBy(IsLocked).Index())
            if (tile.Node.SiblingIndex != place)
                tile.Node.SiblingIndex = place;
        var open = goodTiles.Count - goodTiles.Count(IsLocked);
        goodsCountText.Text = Loc.GetOr("city3_goods_count", "Открыто {0} из {1} · нажмите — подробности", open, goodTiles.Count);

        static bool IsLocked(CityGoodTileUI tile) => tile.State == CityGoodTileUI.TileState.Locked;
    }

    private void RefreshRewards(CityDevelopmentManager city)
    {
        foreach (var row in rewardRows)
            row.Refresh(city.Level, city.Points);
        // The condition also fills the builder, so it has to be evaluated before ToString. Clear
        // lets the same builder serve each refresh.
        bonusesText.Text =
            CityRewardTexts.AppendActiveBonuses(_bonuses.Clear(), city.Level) > 0
                ? Loc.GetOr("city3_bonuses", "Действует: {0}", _bonuses.ToString())
                : Loc.GetOr("city3_bonuses_none", "Бонусов пока нет — первый откроется на ур. 2");
    }

    private void ShowGoodInfo(TradeGoodData good)
    {
        if (City is { } city && Port is { } port)
            ShowMessage(good.isLocal ? DescribeLocal(good, city) : DescribeImport(good, port), isError: false);
    }

    private static string DescribeLocal(TradeGoodData good, CityDevelopmentManager city)
    {
        // The checks run from open to furthest away: available, then recipe not released, then
        // released but still to be unlocked in the laboratory. Only the first case quotes units
        // and points.
        if (good.IsLocalAvailable)
            return Loc.GetOr(
                "city3_good_info_factory",
                "{0}: город просит ×{1} (+{2} очк.). Делается на минизаводе, в ящиках — +{3}% очков",
                good.LocalizedName,
                UnitsAsked(good),
                PointsOffered(good),
                city.CrateBonusPercent
            );
        if (!CityGoodTileUI.IsRecipeReleased(good))
            return Loc.GetOr("city3_good_info_soon", "{0}: рецепт ещё в разработке", good.LocalizedName);
        return Loc.GetOr(
            "city3_good_info_lab",
            "{0}: откройте рецепт «{1}» в лаборатории — и мэрия начнёт его заказывать",
            good.LocalizedName,
            RecipeCatalog.Title(RecipeCatalog.Get(good.recipeId))
        );
    }

    /// <summary>
    /// An open import is described with its order cost and voyage, a locked one with the trips
    /// still missing: 5 required and 3 made leave 2.
    /// </summary>
    private static string DescribeImport(TradeGoodData good, PortTradeManager port) =>
        port.IsImportUnlocked(good)
            ? Loc.GetOr(
                "city3_good_info_port",
                "{0}: город просит ×{1} (+{2} очк.). Судно ({3}): ×{4} за {5} орд., {6:0} мин",
                good.LocalizedName,
                UnitsAsked(good),
                PointsOffered(good),
                good.CountryName,
                good.batchUnits,
                port.GetImportOrderCost(good),
                good.deliveryMinutes
            )
            : Loc.GetOr(
                "city3_good_info_locked",
                "{0}: до открытия осталось рейсов экспорта — {1}. Отправляйте суда из порта",
                good.LocalizedName,
                good.requiredExportTrips - port.ExportTrips
            );
}
