namespace Quarnby;

/// <summary>A kind of thing for the bag. Two slots hold the same item when they hold the same object; the id is for saves.</summary>
public sealed class ItemData
{
    private const string UsualUseLabel = "Использовать";

    public string itemId = "";
    public ItemCategory category = ItemCategory.Misc;
    public string nameLocKey = "";
    public string fallbackName = "Item";
    public string descriptionLocKey = "";
    public string fallbackDescription = "";

    /// <summary>The picture is taken from the model when it is first shown.</summary>
    public Func<Sprite?>? drawIcon;
    public Color uiColor = Color.White;
    public int maxStack = 10;
    public float weightKg = 0.5f;

    public bool canUse;
    public string useLocKey = "";
    public string useFallbackLabel = UsualUseLabel;
    public bool consumeOnUse = true;

    /// <summary>Without one, a use always succeeds.</summary>
    public ItemUseEffect? useEffect;

    /// <summary>The name of the sound.</summary>
    public string useSound = "";
    public ItemUseAnimation useAnimation;

    /// <summary>0 leaves it to the clips.</summary>
    public float useAnimDuration;
    public Node? handPropPrefab;
    public Vector3 handPropPositionOffset,
        handPropEulerOffset;
    public float handPropScale = 1;

    public bool canHold;
    public bool holdOneHanded = true;
    public Vector3 holdPositionOffset,
        holdEulerOffset;

    public bool canDrop = true;
    public ItemPickup? worldPrefab;

    public Sprite? icon => drawIcon?.Invoke();
    public string DisplayName => Words(nameLocKey, fallbackName.Length > 0 ? fallbackName : itemId);
    public string Description => Words(descriptionLocKey, fallbackDescription);
    public string UseLabel => Words(useLocKey, useFallbackLabel.Length > 0 ? useFallbackLabel : UsualUseLabel);
    public string CategoryLabel => GetCategoryLabel(category);
    public int SafeMaxStack => Math.Max(1, maxStack);
    public float SafeWeightKg => MathF.Max(0, weightKg);

    /// <summary>What its buff changes, and for how long; empty without one.</summary>
    public string EffectLine => (useEffect as ItemUseEffect_TimedBuff)?.GetSummaryWithDuration() ?? "";

    public static string GetCategoryLabel(ItemCategory category) =>
        category switch
        {
            ItemCategory.Tool => Loc.GetOr("item_cat_tool", "Инструмент"),
            ItemCategory.Consumable => Loc.GetOr("item_cat_consumable", "Расходный материал"),
            ItemCategory.Material => Loc.GetOr("item_cat_material", "Материал"),
            ItemCategory.Quest => Loc.GetOr("item_cat_quest", "Квестовый предмет"),
            _ => Loc.GetOr("item_cat_misc", "Разное"),
        };

    /// <summary>Its picture in its tint; the image is off when it has none.</summary>
    public void ShowOn(Image image)
    {
        image.ShowOrHide(icon);
        image.Color = uiColor;
    }

    internal static string Words(string key, string fallback) => key.Length == 0 ? fallback : Loc.GetOr(key, fallback);
}
