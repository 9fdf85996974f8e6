namespace Quarnby;

/// <summary>The inside of the office. The first so many of its desks are the office's seats.</summary>
public sealed class OfficeInterior : Component
{
    /// <summary>Left empty, it is filled with all desks below.</summary>
    public List<OfficeWorkplace> workplaces = [];

    public IReadOnlyList<OfficeWorkplace> Workplaces => workplaces;
    public int TotalWorkplaces => workplaces.Count;

    protected override void Created() => Initialize();

    protected override void Started() => OfficeManager.Instance?.RegisterOfficeInterior(this);

    protected override void Destroyed() => OfficeManager.Instance?.UnregisterOfficeInterior(this);

    public void Initialize()
    {
        if (workplaces.Count == 0)
            Node.GetInChildren(workplaces, evenInactive: true);
        for (var i = 0; i < workplaces.Count; i++)
            workplaces[i].SetIndex(i);
    }

    public void RefreshWorkplacesVisibility(int totalActiveSlots)
    {
        for (var i = 0; i < workplaces.Count; i++)
            workplaces[i].SetActive(i < totalActiveSlots);
    }

    /// <summary>In the zone if it has one, else anywhere, else −1.</summary>
    public int FindFreeWorkplaceIndex(WorkplaceZoneType zone, IReadOnlyCollection<int> occupiedIndices)
    {
        var free = workplaces.FindAll(desk => desk.IsActive && !desk.IsOccupied && !occupiedIndices.Contains(desk.WorkplaceIndex));
        return (free.Find(desk => desk.ZoneType == zone) ?? free.FirstOrDefault())?.WorkplaceIndex ?? -1;
    }

    public void AssignWorkerToWorkplace(int workplaceIndex, StaffData staff) => GetWorkplaceByIndex(workplaceIndex)?.AssignWorker(staff);

    public void ClearWorkplace(int workplaceIndex) => GetWorkplaceByIndex(workplaceIndex)?.ClearWorker();

    public OfficeWorkplace? GetWorkplaceByIndex(int index) => workplaces.ElementAtOrDefault(index);
}
