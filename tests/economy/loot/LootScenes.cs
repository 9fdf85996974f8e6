using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>Puts the loot where a test needs it.</summary>
internal static class LootScenes
{
    public static LootManager Loot => LootManager.Instance!;
    public static LootPanelUI Window => LootPanelUI.Instance!;
    public static PlayerWallet Wallet => PlayerWallet.Instance!;
    public static LootContainerData Port => Loot.DefaultContainer!;

    public static LootSaveData Stock(int containers, int keys, int sinceLegendary = 0) =>
        new()
        {
            keys = keys,
            containers =
            [
                new()
                {
                    containerId = "konfiskat",
                    count = containers,
                    openedSinceLegendary = sinceLegendary,
                },
            ],
        };

    public static LootCrateSlotState Crate(int state, long secondsLeft = 0) =>
        new()
        {
            state = state,
            containerId = "yashik",
            readyAtUnix = secondsLeft > 0 ? GameClock.UtcNowUnix + secondsLeft : 0,
        };

    /// <summary>Until the next start, the port's container holds only these of its items.</summary>
    public static void Only(params string[] itemIds)
    {
        var real = LootCatalog.Instance!.Default!;
        Loot.catalog = new() { containers = [new() { items = [.. itemIds.Select(id => real.FindItem(id)!)] }] };
    }

    public static void Win(string itemId)
    {
        Only(itemId);
        Loot.LoadFromSave(Stock(containers: 1, keys: 1));
        Assert.True(Loot.TryOpen(Port, 1, allowGemFallback: false)!.Best.granted);
    }

    public static void StandAtCustoms(this Stage stage)
    {
        PlayerInteraction.Local!.Node.Position = LootPortTerminal.Instance!.Node.ToWorld(new(0, -0.8f, 1.5f));
        stage.Run(0.5);
    }

    public static void SellCrude(int times)
    {
        for (var sale = 0; sale < times; sale++)
            OilRefineryTerminal.OnSold.Raise(4, 3000);
    }
}
