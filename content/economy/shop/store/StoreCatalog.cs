/*
 * Opens the store before the first scene and lists what it sells. OpenStore puts the practice
 * billing and IAPManager on one kept node and fills the manager's lists: currency packs pass
 * through Gems or Money into Listed, bundles are written out in full, and paid vehicles and pets
 * come from their own catalogues. Prices travel the other way: the billing calls ListedPrice,
 * which asks the manager for a product's price text and parses it.
 */
namespace Quarnby.Content;

/// <summary>What the store sells, in the menu and in the game. Ids are save keys; the prices are those of the practice store.</summary>
public static class StoreCatalog
{
    /// <summary>
    /// Only the ids of currency packs get the prefix; bundle ids such as starter_pack stand without
    /// it.
    /// </summary>
    private const string Prefix = "com.quarnby.",
        Popular = "popular",
        Best = "best value";

    /// <summary>
    /// The billing is made first because the manager's setup needs it. The billing needs the
    /// manager too, but reaches it through IAPManager.Instance only when a price is asked for.
    /// </summary>
    [AtStart(StartStage.BeforeFirstScene)]
    private static void OpenStore()
    {
        var node = Scenes.Kept.Add("[IAPManager]");
        var billing = node.Add<PracticeStore>(static practice =>
        {
            practice.PriceOf = ListedPrice;
            practice.Allowance = new(First: 10, EachMonday: 5, Most: 30);
            // Null means that the time is not confirmed, so an unverified clock never passes for
            // the real date.
            practice.ConfirmedTime = static () => GameClock.IsVerified ? GameClock.UtcNow : null;
            practice.AskPlayer = PracticeSheetUI.Ask;
        });
        node.Add<IAPManager>(store =>
        {
            store.billing = billing;
            // No dearer than the practice store's customers can ever pay.
            store.apartmentFallbackPriceString = "$29.99";
            store.gemPacks = GemPacks();
            store.moneyPacks = MoneyPacks();
            store.bundlePacks = Bundles();
            store.vehicleIAPCatalog = [.. VehicleCatalog.Listed.Where(static vehicle => vehicle.IsRealMoney)];
            // An empty product id marks a pet that is not sold for money; a null one would throw
            // here. Without a pet catalogue the list is empty.
            store.petIAPCatalog = [.. PetCatalog.Instance?.pets.Where(static pet => pet.iapProductId.Length > 0) ?? []];
        });
    }

    /// <summary>
    /// Gives 0 when there is no manager or the text can't be parsed. Rounding to two places after
    /// the cast drops the noise of a binary fraction, so "$2.99" comes out as exactly 2.99.
    /// </summary>
    private static decimal ListedPrice(string productId) =>
        ShopValueMath.TryParsePrice(IAPManager.Instance?.ListedPriceOf(productId), out var price) ? Math.Round((decimal)price, 2) : 0;

    private static GemPackData[] GemPacks() =>
        [
            Gems("Мешочек слитков", 100, 0, "$0.99"),
            Gems("Стопка слитков", 300, 30, "$2.99"),
            Gems("Шкатулка слитков", 500, 75, "$4.99", Popular),
            Gems("Ящик слитков", 1000, 200, "$9.99"),
            Gems("Сейф слитков", 2000, 600, "$19.99"),
            Gems("Поддон слитков", 5000, 2000, "$49.99", Best),
        ];

    private static MoneyPackData[] MoneyPacks() =>
        [
            Money("Пачка долларов", 10_000, 0, "$0.99"),
            Money("Стопка долларов", 50_000, 10_000, "$2.99"),
            Money("Кейс долларов", 150_000, 50_000, "$6.99", Popular),
            Money("Сумка долларов", 400_000, 150_000, "$14.99"),
            Money("Сейф долларов", 1_000_000, 500_000, "$29.99"),
            Money("Поддон долларов", 2_500_000, 1_500_000, "$59.99", Best),
        ];

    /// <summary>
    /// Bundles don't go through Listed, so each states its own id and price text, and must repeat
    /// the id for PictureOf. Without a skin catalogue the magnate's skin is null.
    /// </summary>
    private static BundlePackData[] Bundles() =>
        [
            new()
            {
                // The menu's starter banner looks the bundle up by this id.
                iapProductId = "starter_pack",
                packName = "Стартовый капитал",
                money = 100_000,
                gems = 300,
                orders = 20,
                starterOfferMode = StarterOfferMode.BonusInWindow,
                windowBonusGems = 100,
                windowBonusOrders = 20,
                fallbackPriceString = "$2.99",
                drawPicture = PictureOf("starter_pack"),
            },
            new()
            {
                iapProductId = "bundle_foreman",
                packName = "Набор прораба",
                money = 250_000,
                gems = 400,
                orders = 100,
                fallbackPriceString = "$9.99",
                drawPicture = PictureOf("bundle_foreman"),
            },
            new()
            {
                iapProductId = "bundle_magnate",
                packName = "Набор магната",
                money = 1_000_000,
                gems = 1500,
                orders = 100,
                skinRewardSkin = SkinCatalog.Instance?.GetById("worker_fire"),
                gemsIfSkinOwned = 300,
                fallbackPriceString = "$24.99",
                drawPicture = PictureOf("bundle_magnate"),
            },
        ];

    private static GemPackData Gems(string name, int amount, int bonus, string price, string badge = "") =>
        Listed(new GemPackData { gemsAmount = amount, bonusGems = bonus }, "gems_", name, price, badge);

    private static MoneyPackData Money(string name, int amount, int bonus, string price, string badge = "") =>
        Listed(new MoneyPackData { moneyAmount = amount, bonusMoney = bonus }, "cash_", name, price, badge);

    private static T Listed<T>(T pack, string kind, string name, string price, string badge)
        where T : CurrencyPackData
    {
        // The base amount makes the id: 300 ingots with a bonus of 30 end in "gems_300". Price and
        // bonus can change freely, but a new amount makes a new product, and two packs of one kind
        // can't share an amount.
        pack.iapProductId = Prefix + kind + pack.BaseAmount;
        pack.packName = name;
        pack.fallbackPriceString = price;
        pack.badgeText = badge;
        pack.sortOrder = pack.BaseAmount;
        pack.drawPicture = PictureOf(pack.iapProductId);
        return pack;
    }

    /// <summary>
    /// A function, not a sprite, so the picture is looked up when it is wanted and not while the
    /// catalogue is filled at the start.
    /// </summary>
    private static Func<Sprite?> PictureOf(string productId) => () => PackPictures.Of(productId);
}
