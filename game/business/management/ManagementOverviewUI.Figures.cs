/*
 * Fills the six figure tiles of the overview. RefreshTiles reads the managers and rigs, and each
 * figure passes through Changed, so that a label is written when its number differs from the one
 * on screen. The Tile value is the index into both label lists and into _shownFigures, so these
 * have to keep the same order and length. A missing manager shows as zeros.
 */
namespace Quarnby;

public sealed partial class ManagementOverviewUI
{
    private enum Tile
    {
        Rigs,
        Barrels,
        Drivers,
        Income,
        Warehouse,
        GasStation,
    }

    private enum StationState
    {
        NotBought,
        Selling,
        Idle,
    }

    /// <summary>Six of each, in the order of <see cref="Tile"/>. Only the gas station's small line changes.</summary>
    public List<Label> tileValues = [],
        tileSubs = [];

    /// <summary>
    /// An array and not a list, because Changes has to alter the element in place; a list would
    /// hand out a copy of the struct.
    /// </summary>
    private readonly Shown<(int, int)>[] _shownFigures = new Shown<(int, int)>[Enum.GetValues<Tile>().Length];

    private void RefreshTiles()
    {
        RefreshRigTiles();
        RefreshDriverTiles();
        SetShare(Tile.Warehouse, ResourceWarehouse.Instance?.TotalAmount ?? 0, ResourceWarehouse.Instance?.Capacity ?? 0);
        RefreshStationTile();
    }

    private void RefreshRigTiles()
    {
        var (rigs, running, barrels) = (OilRigController.All, 0, 0);
        for (var i = 0; i < rigs.Count; i++)
        {
            running += rigs[i].IsRunning ? 1 : 0;
            barrels += rigs[i].BarrelsAround;
        }
        SetShare(Tile.Rigs, running, rigs.Count);
        if (Changed(Tile.Barrels, barrels))
            SetTile(Tile.Barrels, $"{barrels}");
    }

    private void RefreshDriverTiles()
    {
        var (drivers, onRun) = (StaffManager.Instance?.Drivers ?? [], 0);
        for (var i = 0; i < drivers.Count; i++)
            onRun += drivers[i].isOnDelivery ? 1 : 0;
        SetShare(Tile.Drivers, onRun, drivers.Count);
        var income = StaffManager.Instance?.GetTotalPassiveIncomePerDay() ?? 0;
        if (Changed(Tile.Income, income))
            SetTile(Tile.Income, Dollars.Of(income));
    }

    private void RefreshStationTile()
    {
        var station = GasStationBusinessManager.Instance;
        // The amount has two meanings: the price until the station is bought, and what it has
        // earned from then on.
        var (state, money) = (StationState.NotBought, station?.PurchaseCost ?? 0);
        if (station is { IsOwned: true })
        {
            state = station.IsSelling ? StationState.Selling : StationState.Idle;
            // The pair in _shownFigures holds ints, so larger earnings are held at 2,147,483,647
            // instead of wrapping to a negative number.
            money = (int)Math.Min(station.TotalEarned, int.MaxValue);
        }
        // The state is compared too: a price of 5000 and earnings of 5000 would otherwise pass for
        // the same figure.
        if (!Changed(Tile.GasStation, (int)state, money))
            return;
        SetTile(
            Tile.GasStation,
            state switch
            {
                StationState.NotBought => Loc.GetOr("mgmt_ov_gas_none", "Не куплена"),
                StationState.Selling => Loc.GetOr("mgmt_ov_gas_selling", "Продаёт"),
                _ => Loc.GetOr("mgmt_ov_gas_idle", "Стоит"),
            }
        );
        tileSubs[(int)Tile.GasStation].Text =
            state == StationState.NotBought
                ? Loc.GetOr("mgmt_ov_gas_price", "Цена ${0}", $"{money:N0}")
                : Loc.GetOr("mgmt_ov_gas_earned", "Заработано ${0}", $"{money:N0}");
    }

    private void SetShare(Tile tile, int part, int whole)
    {
        if (Changed(tile, part, whole))
            SetTile(tile, $"{part} / {whole}");
    }

    /// <summary>
    /// Asking also records the pair, as nothing else stores it; so ask once for each write of the
    /// label. Tiles with one number leave b at 0.
    /// </summary>
    private bool Changed(Tile tile, int a, int b = 0) => _shownFigures[(int)tile].Changes((a, b));

    private void SetTile(Tile tile, string value) => tileValues[(int)tile].Text = value;
}
