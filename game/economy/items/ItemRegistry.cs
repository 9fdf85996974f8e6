/*
 * Holds the item list, loaded from Resources and shared through Instance, and finds items in it by
 * id, index or network code. PlayerInventory registers these items when it is created.
 * ResetStatics forgets the cached list and the warning flag at start-up.
 */
namespace Quarnby;

/// <summary>All items of the game. Other players are told an item's place in the list, so both need the same order.</summary>
public sealed class ItemRegistry
{
    public const string ResourcesName = "ItemRegistry";

    public ItemData[] items = [];

    private static ItemRegistry? s_instance;
    private static bool s_warned;

    public static ItemRegistry? Instance
    {
        get
        {
            // A failed load leaves the field null, so the next call tries again; the warning alone
            // is held to one.
            s_instance ??= Resources.Load<ItemRegistry>(ResourcesName);
            if (s_instance is null && !s_warned)
            {
                s_warned = true;
                Log.Warning("[ItemRegistry] The registry is missing: only the items of the inventory's own list come back from a save");
            }
            return s_instance;
        }
    }

    public int Count => items.Length;

    [AtStart(StartStage.Earliest)]
    public static void ResetStatics() => (s_instance, s_warned) = (null, false);

    public ItemData? Get(int index) => index >= 0 && index < items.Length ? items[index] : null;

    public ItemData? Find(string itemId) => Array.Find(items, item => item.itemId == itemId);

    public int IndexOf(ItemData? item) => item is null ? -1 : Array.IndexOf(items, item);

    /// <summary>0 means no item.</summary>
    public byte NetCodeOf(ItemData? item) => IndexOf(item) is >= 0 and < byte.MaxValue and var index ? (byte)(index + 1) : (byte)0;

    /// <summary>
    /// Codes are the index plus one, so 1 is index 0, and 0 becomes -1, for which Get answers null.
    /// A byte leaves room for indices 0 to 254.
    /// </summary>
    public ItemData? FromNetCode(byte code) => Get(code - 1);
}
