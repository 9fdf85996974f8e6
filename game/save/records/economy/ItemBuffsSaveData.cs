/*
 * Wraps the list of timed buffs, which starts empty and not null.
 */
namespace Quarnby;

public sealed class ItemBuffsSaveData
{
    public List<ItemBuffSaveEntry> active = [];
}
