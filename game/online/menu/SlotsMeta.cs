/*
 * Holds the summaries of save slots in one list, empty at first.
 */
namespace Quarnby;

public sealed class SlotsMeta
{
    public List<SlotMetaEntry> slots = [];
}
