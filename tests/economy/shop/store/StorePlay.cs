using Quarnby.Staging;

namespace Quarnby.Tests;

internal static class StorePlay
{
    public const string Gems = "com.quarnby.gems_300",
        Cash = "com.quarnby.cash_50000",
        Starter = "starter_pack",
        Magnate = "bundle_magnate",
        Tractor = "vehicle_truck_mack";

    public static IAPManager Store => IAPManager.Instance!;
    public static PracticeStore Practice => (PracticeStore)Store.billing;

    /// <summary>A new game whose store has connected.</summary>
    public static Stage InGame()
    {
        var stage = Stage.NewGame();
        stage.AwaitStore();
        return stage;
    }

    /// <summary>Until the next start everything can be afforded; the purse has tests of its own.</summary>
    public static void AskNoPrice() => Practice.PriceOf = static _ => 0;

    /// <summary>Also until it has repeated its open orders.</summary>
    public static void AwaitStore(this Stage stage)
    {
        stage.RunUntil(() => Store.IsInitialized, within: 2);
        stage.Run(0.2);
    }

    /// <summary>Another store that has yet to connect.</summary>
    public static void Replace(Action<PracticeStore> prepare, Action<IAPManager>? stock = null)
    {
        var packs = Store.GemPacks;
        Store.Node.Destroy();
        var billing = Scenes.Kept.Add("Store").Add(prepare);
        billing.Add<IAPManager>(store =>
        {
            (store.billing, store.gemPacks) = (billing, packs);
            stock?.Invoke(store);
        });
    }

    public static void Buy(this Stage stage, string productId)
    {
        AskNoPrice();
        Store.PurchaseProduct(productId);
        stage.Answer("TakeProduct");
    }

    /// <summary>Presses a button of the store's sheet.</summary>
    public static void Answer(this Stage stage, string button)
    {
        stage.Run(0.3);
        stage.Tap(button);
        stage.Run(0.3);
    }

    /// <summary>All that the store announces from now on, in words.</summary>
    public static List<string> Hear()
    {
        List<string> heard = [];
        Store.OnIAPPurchaseSuccess.Join((id, amount) => heard.Add($"{id} +{amount}"));
        Store.OnIAPPurchaseFailed.Join((id, reason) => heard.Add($"{id} failed: {reason}"));
        Store.OnIAPPurchaseDeferred.Join(id => heard.Add($"{id} deferred"));
        Store.OnIAPOwnershipRestored.Join(id => heard.Add($"{id} restored"));
        return heard;
    }

    /// <summary>A folder in the place of its temporary copy keeps a file from being written.</summary>
    public static DirectoryInfo Block(this Stage stage, string temporaryFile) =>
        Directory.CreateDirectory(Path.Combine(stage.Folder, temporaryFile));

    public static string[] Reported(this Stage stage, string eventName)
    {
        stage.Restart();
        return [.. File.ReadLines(Path.Combine(stage.Folder, "analytics.jsonl")).Where(line => line.Contains($"\"{eventName}\""))];
    }
}
