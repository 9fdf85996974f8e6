/*
 * Keeps one desk's index, zone, worker and the figure standing for him. Who sits here is decided
 * elsewhere; the desk only shows it. SetActive(true) has to come before AssignWorker, which
 * ignores an inactive desk, and switching a desk off also clears it.
 */
namespace Quarnby;

/// <summary>A desk of the office, and whoever sits at it.</summary>
public sealed class OfficeWorkplace : Component
{
    public WorkplaceZoneType zoneType;

    /// <summary>The furniture, shown while the desk is one of the office's seats.</summary>
    public Node? deskRoot;
    public Node? seatPoint;

    public int WorkplaceIndex { get; private set; }
    public WorkplaceZoneType ZoneType => zoneType;
    public bool IsActive { get; private set; }
    public StaffData? AssignedStaff { get; private set; }
    public bool IsOccupied => AssignedStaff is not null;

    private Node? _workerVisual;

    public void SetIndex(int index) => WorkplaceIndex = index;

    public void SetActive(bool active)
    {
        IsActive = active;
        deskRoot.Live?.IsActive = active;
        if (!active)
            ClearWorker();
    }

    public void AssignWorker(StaffData? staff)
    {
        if (staff is null || !IsActive)
            return;
        // Removes the previous figure, which would otherwise stay beside the new one.
        ClearWorker();
        AssignedStaff = staff;
        var seat = seatPoint.Live ?? Node;
        // The figure stands at the seat point, or at the desk itself if there is none. Without a
        // template the desk is still occupied, only with nobody to be seen.
        _workerVisual = StaffManager.Instance?.GetStaffWorldPrefab(staff)?.Copy(seat, seat.Position, seat.Rotation);
        _workerVisual?.Name = $"Worker_{staff.staffName}";
    }

    public void ClearWorker()
    {
        _workerVisual.Live?.Destroy();
        (_workerVisual, AssignedStaff) = (null, null);
    }
}
