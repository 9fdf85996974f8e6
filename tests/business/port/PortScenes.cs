/*
 * Gives the port tests short names for the managers, and helpers that put trade, city, wallet and
 * news into a known state. Much of it works by loading a small save record, so what a test does
 * not name falls back to the record's defaults. The accessors look up the instance at each use,
 * which lets tests go on after a restart.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>Puts port and city where a test needs them.</summary>
internal static class PortScenes
{
    public static PortTradeManager Trade => PortTradeManager.Instance!;
    public static PortManager Gate => PortManager.Instance!;
    public static CityDevelopmentManager City => CityDevelopmentManager.Instance!;
    public static ContractManager Contracts => ContractManager.Instance!;
    public static PlayerWallet Wallet => PlayerWallet.Instance!;
    /// <summary>
    /// The first vehicle of the garage; vehicles that a test adds are told apart by their id.
    /// </summary>
    public static VehicleCargo Truck => GarageManager.Instance!.GetAllVehicles()[0].GetInChildren<VehicleCargo>()!;

    /// <summary>
    /// Loads a city whose one open order asks for a single good. Whether it is a local order is
    /// read from the good, so the trade must still exist and know the id.
    /// </summary>
    public static void CityOrders(string goodId, int units, int crates = 0) =>
        City.LoadFromSave(
            new()
            {
                activeOrder = new()
                {
                    orderId = 1,
                    pointsReward = 280,
                    positions = [new() { goodId = goodId, required = units }],
                    isLocal = Trade.FindImport(goodId)!.isLocal,
                    cratesRequired = crates,
                },
            }
        );

    /// <summary>
    /// Spends all orders there are before adding, so the count is exact whatever the new game began
    /// with.
    /// </summary>
    public static void SetOrders(int orders)
    {
        Contracts.TrySpendOrders(Contracts.Orders);
        Contracts.AddOrders(orders);
    }

    /// <summary>A ship at sea and a begun batch, one import under way and one on the pier.</summary>
    public static PortTradeSaveData BusyDay(bool hasSecondSlot) =>
        new()
        {
            exportTrips = 41,
            activeExportTypeInt = (int)ResourceType.HeavyFuelOil,
            exportLoaded = 9,
            tankerBusy = true,
            tankerEndUnix = GameClock.UtcNowUnix + 190,
            tankerPayout = 12_420,
            tankerGoodInt = (int)ResourceType.Oil,
            secondImportSlotUnlocked = hasSecondSlot,
            importSlots = [new() { goodId = "medicine", endUnix = GameClock.UtcNowUnix + 400 }],
            importStock = [new() { goodId = "medicine", units = 3 }],
        };

    /// <summary>
    /// Asserts each pack, so a truck that is too full fails here and not later in a count.
    /// </summary>
    public static void Load(VehicleCargo cargo, ResourceType type, int packs)
    {
        for (var i = 0; i < packs; i++)
            Assert.True(cargo.TrySpawnPack(type));
    }

    /// <summary>
    /// Compares with the title unformatted; news whose title takes arguments are not found this
    /// way.
    /// </summary>
    public static int NewsTitled(string key) => NewsFeedManager.Instance!.Items.Count(item => item.title == Loc.Get(key));

    public static void PayGems(this Stage stage)
    {
        // The confirm button ignores taps until its guard time is over, so the wait comes first,
        // with a little to spare.
        stage.Run(HardCurrencyConfirmUI.ConfirmGuardSeconds + 0.1);
        stage.Tap(HardCurrencyConfirmUI.Instance!.confirmButton.Node.Name);
        stage.Run(0.3);
    }

    /// <summary>As in a scene of the earlier port.</summary>
    public static Stage WithoutTrade(this Stage stage)
    {
        Trade.Destroy();
        // Lets the removal take effect before the test goes on.
        stage.RunFrames(2);
        return stage;
    }
}
