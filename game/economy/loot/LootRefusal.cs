namespace Quarnby;

/// <summary>Why the loot manager won't open or craft.</summary>
public static class LootRefusal
{
    public const string NoContainer = "no_container";
    public const string BadCount = "bad_count";
    public const string EmptyTable = "empty_table";
    public const string NotEnoughContainers = "not_enough_containers";
    public const string NotEnoughKeys = "not_enough_keys";
    public const string NotEnoughGems = "not_enough_gems";

    public const string NoItem = "no_item";
    public const string Stackable = "stackable";
    public const string Owned = "owned";
    public const string NotCraftable = "not_craftable";
    public const string NotEnoughScrap = "not_enough_scrap";
}
