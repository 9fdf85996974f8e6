using System.Text.Json.Serialization;

namespace Quarnby;

/// <summary>A line of a container's table.</summary>
public sealed class LootItemDef
{
    /// <summary>A save key; the same prize has the same id in every container.</summary>
    public string itemId = "";

    [JsonConverter(typeof(JsonStringEnumConverter))]
    public LootRarity rarity;

    [JsonConverter(typeof(JsonStringEnumConverter))]
    public LootItemKind kind;

    /// <summary>The id of the pet, emote, skin or vehicle model.</summary>
    public string refId = "";
    public int amount;
    public string nameLocKey = "";
    public string fallbackName = "";

    /// <summary>Its chance among the items of its rarity.</summary>
    public float weight = 1;

    /// <summary>For a duplicate; below 1 the container's value for the rarity holds.</summary>
    public int scrapValue;

    [JsonIgnore]
    public Func<Sprite?>? drawIcon;

    /// <summary>None: the picture of the thing that it grants.</summary>
    public Sprite? icon => drawIcon?.Invoke();

    /// <summary>An amount. All other kinds are collectibles, which the player owns only once.</summary>
    public bool IsStackable => kind is LootItemKind.Gems or LootItemKind.Money;
}
