/*
 * Holds the purchased slots and the assignments, which may be null.
 */
namespace Quarnby;

public sealed class OfficeSaveData
{
    public int purchasedSlots;
    public List<WorkplaceAssignmentData>? assignments;
}
