/*
 * Links a staff member's id to a workplace index.
 */
namespace Quarnby;

public sealed class WorkplaceAssignmentData
{
    public string staffId = "";
    public int workplaceIndex;
}
