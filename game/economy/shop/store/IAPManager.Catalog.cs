namespace Quarnby;

// What is sold. A product's id belongs to the first that claims it; a faulty entry is left out, and the rest is sold.
public sealed partial class IAPManager
{
    public GemPackData[] gemPacks = [];
    public MoneyPackData[] moneyPacks = [];
    public BundlePackData[] bundlePacks = [];

    /// <summary>The older list of skins; those of the <see cref="SkinCatalog"/> are sold without being named here.</summary>
    public CharacterData[] skinIAPCatalog = [];
    public VehicleData[] vehicleIAPCatalog = [];
    public PetData[] petIAPCatalog = [];
    public string apartmentIapProductId = "apartment_elite";
    public bool apartmentIapEnabled = true;
    public string apartmentFallbackPriceString = ApartmentTierData.DefaultFallbackPrice;
    public string vipFallbackPriceString = "$4.99";

    private readonly Dictionary<string, GemPackData> _packByProductId = [];
    private readonly Dictionary<string, MoneyPackData> _moneyPackByProductId = [];
    private readonly Dictionary<string, BundlePackData> _bundleByProductId = [];
    private readonly Dictionary<string, SkinData> _skinByProductId = [];
    private readonly Dictionary<string, VehicleData> _vehicleByProductId = [];
    private readonly Dictionary<string, PetData> _petByProductId = [];
    private List<ProductDefinition>? _builder;

    public GemPackData[] GemPacks => gemPacks;
    public MoneyPackData[] MoneyPacks => moneyPacks;
    public BundlePackData[] BundlePacks => bundlePacks;
    public CharacterData[] SkinIAPCatalog => skinIAPCatalog;
    public VehicleData[] VehicleIAPCatalog => vehicleIAPCatalog;
    public PetData[] PetIAPCatalog => petIAPCatalog;
    public string ApartmentIapProductId => apartmentIapEnabled ? apartmentIapProductId : "";

    /// <summary>Empty while no subscription is registered.</summary>
    public string RegisteredVipProductId { get; private set; } = "";

    public bool HasRestorableProducts => NonConsumableIds.Any() || RegisteredVipProductId.Length > 0;

    private IEnumerable<string> NonConsumableIds =>
        _skinByProductId.Keys.Concat(_petByProductId.Keys).Append(ApartmentIapProductId).Where(static id => id.Length > 0);

    public GemPackData? GetPackByProductId(string? productId) => _packByProductId.GetValueOrDefault(productId ?? "");

    public MoneyPackData? GetMoneyPackByProductId(string? productId) => _moneyPackByProductId.GetValueOrDefault(productId ?? "");

    public BundlePackData? GetBundleByProductId(string? productId) => _bundleByProductId.GetValueOrDefault(productId ?? "");

    public SkinData? GetSkinByProductId(string? productId) => _skinByProductId.GetValueOrDefault(productId ?? "");

    public VehicleData? GetVehicleByProductId(string? productId) => _vehicleByProductId.GetValueOrDefault(productId ?? "");

    public PetData? GetPetByProductId(string? productId) => _petByProductId.GetValueOrDefault(productId ?? "");

    public bool IsApartmentProduct(string? productId) => !string.IsNullOrEmpty(productId) && productId == ApartmentIapProductId;

    public bool IsVipProduct(string? productId) => !string.IsNullOrEmpty(productId) && productId == RegisteredVipProductId;

    public bool IsProductIdTaken(string id) => IsConsumableCatalogProduct(id) || NonConsumableIds.Contains(id);

    public bool IsConsumableCatalogProduct(string? productId) =>
        productId is not null
        && (
            _packByProductId.ContainsKey(productId)
            || _moneyPackByProductId.ContainsKey(productId)
            || _bundleByProductId.ContainsKey(productId)
            || _vehicleByProductId.ContainsKey(productId)
        );

    /// <summary>How the catalog lists it; a store may name another price.</summary>
    public string ListedPriceOf(string productId) =>
        GetPackByProductId(productId)?.fallbackPriceString
        ?? GetMoneyPackByProductId(productId)?.fallbackPriceString
        ?? GetBundleByProductId(productId)?.fallbackPriceString
        ?? GetSkinByProductId(productId)?.iapFallbackPriceString
        ?? GetPetByProductId(productId)?.iapFallbackPriceString
        ?? GetVehicleByProductId(productId)?.fallbackPriceString
        ?? (IsVipProduct(productId) ? vipFallbackPriceString : apartmentFallbackPriceString);

    public static SkinData CreateLegacySkin(CharacterData legacy) =>
        new()
        {
            skinId = legacy.characterId,
            classId = legacy.characterId,
            displayName = legacy.displayName,
            localizationKey = legacy.localizationKey,
            description = legacy.description,
            drawPicture = legacy.portrait is { } portrait ? _ => portrait() : null,
            gemPrice = legacy.gemPrice,
            iapProductId = legacy.iapProductId,
            iapFallbackPriceString = legacy.iapFallbackPriceString,
            priceType = SkinPriceType.Iap,
        };

    private void BuildProductDictionaries()
    {
        RegisterPacks();
        RegisterSkins();
        RegisterVehicles();
        foreach (var pet in petIAPCatalog.Where(static pet => !pet.IsSoftCurrency))
            Register(_petByProductId, pet.iapProductId, pet, $"Pet '{pet.petId}' in IAP catalog but iapProductId is empty!", Twin("pet"));
    }

    private void RegisterPacks()
    {
        foreach (var (i, pack) in gemPacks.Index())
            Register(_packByProductId, pack.iapProductId, pack, $"GemPack at index {i} has no product ID!", "Duplicate GemPack product ID");
        foreach (var (i, pack) in moneyPacks.Index())
            Register(_moneyPackByProductId, pack.iapProductId, pack, $"MoneyPack at index {i} has no product ID!", Twin("money"));
        foreach (var (i, bundle) in bundlePacks.Index())
        {
            bundle.Validate();
            Register(_bundleByProductId, bundle.iapProductId, bundle, $"BundlePack at index {i} has no product ID!", Twin("bundle"));
        }
    }

    private void RegisterSkins()
    {
        var catalog = SkinCatalog.Instance;
        foreach (var skin in catalog?.All.Where(static skin => skin is { IsIap: true, HasPrefab: true }) ?? [])
            Register(_skinByProductId, skin.iapProductId, skin, "", Twin("skin"));
        foreach (var legacy in skinIAPCatalog.Where(legacy => !IsProductIdTaken(legacy.iapProductId)))
        {
            var id = legacy.iapProductId;
            var skin =
                catalog?.GetDefaultForClass(legacy.characterId) is { } own && own.iapProductId == id ? own : CreateLegacySkin(legacy);
            Register(_skinByProductId, id, skin, $"Skin '{legacy.characterId}' in IAP catalog but iapProductId is empty!", Twin("skin"));
        }
    }

    private void RegisterVehicles()
    {
        foreach (var (i, vehicle) in vehicleIAPCatalog.Index())
        {
            var withoutId = $"IAP Vehicle at index {i} has no iapProductId!";
            if (vehicle.IsRealMoney)
                Register(_vehicleByProductId, vehicle.iapProductId, vehicle, withoutId, Twin("vehicle"));
            else
                Log.Warning($"[IAPManager] Vehicle '{vehicle.vehicleName}' in IAP catalog but currencyType is not Real!");
        }
    }

    private static string Twin(string kind) => $"Duplicate product ID ({kind})";

    private void Register<T>(Dictionary<string, T> products, string id, T product, string whenEmpty, string whenTaken)
    {
        if (id.Length == 0)
            Log.Warning($"[IAPManager] {whenEmpty}");
        else if (IsProductIdTaken(id))
            Log.Warning($"[IAPManager] {whenTaken}: {id}");
        else
            products[id] = product;
    }

    /// <summary>The products as the store is told of them, at the first attempt and at all later ones.</summary>
    private List<ProductDefinition> EnsureBuilder()
    {
        if (_builder is not null)
            return _builder;
        List<ProductDefinition> builder = [];
        Add(_packByProductId.Keys, ProductKind.Consumable);
        Add(_moneyPackByProductId.Keys, ProductKind.Consumable);
        Add(_bundleByProductId.Keys, ProductKind.Consumable);
        Add(_skinByProductId.Keys, ProductKind.NonConsumable);
        Add(_vehicleByProductId.Keys, ProductKind.Consumable);
        Add(_petByProductId.Keys, ProductKind.NonConsumable);
        if (ApartmentIapProductId.Length > 0)
            Add([ApartmentIapProductId], ProductKind.NonConsumable);
        RegisterVipSubscription(builder);
        return _builder = builder;

        void Add(IEnumerable<string> ids, ProductKind kind) => builder.AddRange(ids.Select(id => new ProductDefinition(id, kind)));
    }

    private void RegisterVipSubscription(List<ProductDefinition> builder)
    {
        if (VipManager.ConfiguredProductId is not { Length: > 0 } id)
            return;
        if (IsProductIdTaken(id))
        {
            Log.Warning($"[IAPManager] vipProductId '{id}' уже занят каталогом — VIP-подписка не зарегистрирована.");
            return;
        }
        builder.Add(new(id, ProductKind.Subscription));
        RegisteredVipProductId = id;
    }
}
