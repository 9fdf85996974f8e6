using System.Text.Json.Serialization;

namespace Quarnby;

/// <summary>A look of the player's character. It belongs to one class and gives no bonus of its own.</summary>
public sealed class SkinData
{
    /// <summary>The first skin of a class has the id of the class.</summary>
    public string skinId = "";
    public string classId = "";
    public string displayName = "";
    public string localizationKey = "";
    public string description = "";

    [JsonConverter(typeof(JsonStringEnumConverter))]
    public LootRarity rarity;

    /// <summary>The name of its model's template. A skin without one is listed nowhere.</summary>
    public string prefabResourcePath = "";

    /// <summary>Degrees that it is turned on the menu's podium.</summary>
    public float podiumYawOffset;

    [JsonConverter(typeof(JsonStringEnumConverter))]
    public SkinPriceType priceType;
    public int moneyPrice;
    public int gemPrice;
    public string iapProductId = "";
    public string iapFallbackPriceString = "$4.99";

    /// <summary>Listed only once it is owned.</summary>
    public bool hidden;
    public int sortOrder;

    /// <summary>Takes a picture of the figure, or gives the one taken before.</summary>
    [JsonIgnore]
    public Func<Photo, Sprite>? drawPicture;

    /// <summary>The upper half of the figure, for cards.</summary>
    public Sprite? icon =>
        drawPicture?.Invoke(
            new(288, 360)
            {
                Framing = Framing.Half,
                Turn = 20,
                Above = 3,
                Icon = "person",
            }
        );

    [JsonIgnore]
    public Sprite? Face => drawPicture?.Invoke(Photo.Portrait);

    public bool IsDefaultForClass => skinId.Length > 0 && skinId == classId;
    public bool IsFree => priceType == SkinPriceType.Free;
    public bool IsIap => priceType == SkinPriceType.Iap && iapProductId.Length > 0;
    public bool HasPrefab => prefabResourcePath.Length > 0;
    public string NameKey => localizationKey.Length > 0 ? localizationKey : "skin_" + skinId;
    public string LocalizedName => Loc.GetOr(NameKey, displayName.Length > 0 ? displayName : skinId);

    /// <summary>Where skins of several classes are named: the wardrobe has only those of the player's own.</summary>
    public string NameWithClass
    {
        get
        {
            var (name, wearer) = (LocalizedName, SkinStripUI.NameOfClass(classId));
            return name.Contains(wearer, StringComparison.CurrentCultureIgnoreCase) ? name : Loc.Get("skin_of_class", name, wearer);
        }
    }

    public string LocalizedDescription => Loc.GetOr(NameKey + "_desc", description);
}
