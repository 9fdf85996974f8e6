using System.Text.Json.Serialization;

namespace Quarnby;

/// <summary>One vehicle model of the catalog: what it is called, carries and costs, and the template of its vehicles.</summary>
public sealed class VehicleData
{
    /// <summary>Shown as <see cref="LocalizedName"/>.</summary>
    public string vehicleName = "Новая машина";
    public string description = "Описание транспорта";

    /// <summary>A picture of its own; without one the model is drawn, see <see cref="PictureIn"/>.</summary>
    [JsonIgnore]
    public Sprite? icon;

    /// <summary>What the first colour of <see cref="VehiclePaint"/> is on this model.</summary>
    [JsonIgnore]
    public Color? factoryColor;

    /// <summary>Draws the model in a colour of <see cref="VehiclePaint"/>.</summary>
    [JsonIgnore]
    public Func<int, Sprite?>? drawPicture;

    /// <summary>Places of its own body for barrels and packs; none on tankers and tractors.</summary>
    public int cargoCapacity = 4;

    // For the panels; how the vehicle really drives is up to its template.
    /// <summary>In km/h.</summary>
    public float maxSpeed = 120;

    /// <summary>In litres.</summary>
    public float fuelCapacity = 50;

    /// <summary>Units of crude in the tank of a tanker; 0 for all others.</summary>
    public int oilTankCapacity;

    /// <summary>Carries only on trailers, those of its <see cref="hitchClass"/>.</summary>
    public bool isTractor;
    public HitchClass hitchClass;

    /// <summary>Metres and degrees by which the driving camera looks from higher up than usual.</summary>
    public float cameraExtraHeight,
        cameraExtraPitch;

    public CurrencyType currencyType;

    /// <summary>In money, or in chips. What the garage pays back follows from it too.</summary>
    public int price = 10000;

    /// <summary>In gems; 0 takes <see cref="price"/>.</summary>
    public int premiumPrice;
    public bool isAvailable = true;

    /// <summary>Level of the player; 0 asks for none.</summary>
    public int requiredLevel;
    public string requiredUnlockId = "";

    /// <summary>The product in the store, for a model that is sold there. Each purchase brings another vehicle.</summary>
    public string iapProductId = "";
    public string fallbackPriceString = "$4.99";

    /// <summary>The trailer that comes along for free; empty for none.</summary>
    public string bundledTrailerId = "";

    [JsonIgnore]
    public Node? vehiclePrefab;

    /// <summary>Unique in the catalog; see <see cref="VehicleIdentity"/>.</summary>
    public string vehicleId = "vehicle_01";

    private readonly Dictionary<int, Sprite?> _pictures = [];

    public string NameKey => $"vehicle_{vehicleId}_name";
    public string LocalizedName => Loc.GetOr(NameKey, vehicleName);
    public bool IsTanker => oilTankCapacity > 0;
    public bool IsPremium => currencyType == CurrencyType.Hard;
    public bool IsRealMoney => currencyType == CurrencyType.Real;
    public bool IsChips => currencyType == CurrencyType.Chips;
    public bool IsReleased => isAvailable && vehiclePrefab is not null;

    /// <summary>What the wallet is charged; the store takes its money itself.</summary>
    public int EffectivePrice =>
        IsRealMoney ? 0
        : IsPremium && premiumPrice > 0 ? premiumPrice
        : price;

    public string FormattedPrice =>
        currencyType switch
        {
            CurrencyType.Hard => $"{EffectivePrice:N0}",
            CurrencyType.Chips => Loc.GetOr("price_chips_fmt", "{0} фишек", $"{price:N0}"),
            CurrencyType.Real => ResolveRealPrice(),
            _ => Dollars.Of(price),
        };

    /// <summary>For panels. A colour is drawn when it is first asked for.</summary>
    public Sprite? PictureIn(int paintIndex)
    {
        if (icon is not null)
            return icon;
        if (!_pictures.TryGetValue(paintIndex, out var picture))
            _pictures[paintIndex] = picture = drawPicture?.Invoke(paintIndex);
        return picture;
    }

    public string ResolveRealPrice()
    {
        if (
            IAPManager.Instance is { IsInitialized: true } store
            && store.GetLocalizedPriceByProductId(iapProductId) is { Length: > 0 } local
        )
            return local;
        return fallbackPriceString.Length > 0 ? fallbackPriceString : "—";
    }
}
