namespace Quarnby;

// Which jobs have a row.
public sealed partial class ConstructionHudWidget
{
    private const int FramesToLayOut = 3;

    public ConstructionHudEntry entryPrefab = null!;
    public DrillingSiteHudEntry drillingSiteEntryPrefab = null!;
    public OilProductionHudEntry oilProductionEntryPrefab = null!;
    public RefineryCraftHudEntry refineryCraftEntryPrefab = null!;
    public FactoryHudEntry factoryEntryPrefab = null!;

    private readonly List<JobEntry> _entries = [];
    private readonly HashSet<RefineryController> _refinerySubs = [];

    public IReadOnlyList<JobEntry> Entries => _entries;

    public ConstructionHudEntry? FirstConstruction => (ConstructionHudEntry?)_entries.Find(static e => e is ConstructionHudEntry);

    private void ListenToJobs()
    {
        Listen(ConstructionManager.Instance?.OnConstructionStarted, AddConstruction);
        Listen(ConstructionManager.Instance?.OnConstructionCompleted, Built);
        Listen(DrillingSiteController.OnProcessingStarted, AddSite);
        Listen(DrillingSiteController.OnProcessingCompleted, RemoveSite);
        Listen(OilRigController.OnProductionStarted, AddRig);
        // It stands still until somebody starts it, which is to be seen.
        Listen(DrillingSiteController.OnRigBuilt, (_, rig) => AddRig(rig));
        Listen(Scenes.Find<OilRigPanelUI>(evenInactive: true)?.OnOpened, AddRig);
        Listen(SaveManager.Instance?.OnAfterLoad, Reload);
    }

    /// <summary>What runs already is no news, so the badge keeps still.</summary>
    private void Reload(SaveData? data)
    {
        foreach (var slot in ConstructionManager.Instance?.RegisteredSlots ?? [])
            if (slot.Live is { IsBuilding: true })
                AddConstruction(slot, default);
        foreach (var site in DrillingSiteController.All.Where(static site => site.IsProcessing))
            AddSite(site);
        foreach (var rig in OilRigController.All.Where(static rig => rig.IsRunning || rig.BarrelsAround > 0))
            AddRig(rig);
        foreach (var site in DrillingSiteController.All)
            if (site.SpawnedRig.Live is { } built)
                AddRig(built);
        RescanRefineries();
        SyncFactory();
        _badgePulseT = 0;
    }

    private void AddConstruction(BuildingSlot slot, BuildingType type) => AddUnless(entryPrefab, e => e.Slot == slot)?.Setup(slot);

    private void Built(BuildingSlot slot, BuildingType type) => RescanRefineries();

    private void AddSite(DrillingSiteController site) => AddUnless(drillingSiteEntryPrefab, e => e.Site == site)?.Setup(site);

    private void RemoveSite(DrillingSiteController site)
    {
        if (_entries.FindLastIndex(e => e is DrillingSiteHudEntry entry && entry.Site == site) is >= 0 and var index)
            RemoveAt(index);
    }

    private void AddRig(OilRigController rig) => AddUnless(oilProductionEntryPrefab, e => e.TrackedRig == rig)?.SetTrackedRig(rig);

    private void RescanRefineries()
    {
        foreach (var refinery in RefineryController.All)
        {
            void Sync() => SyncRefineryEntries(refinery);
            if (_refinerySubs.Add(refinery))
                Listen(refinery.OnStateChanged, Sync);
            Sync();
        }
    }

    private void SyncRefineryEntries(RefineryController refinery)
    {
        foreach (var line in refinery.Lines.Where(refinery.IsLineRunning))
            AddUnless(refineryCraftEntryPrefab, e => e.Line == line)?.Setup(refinery, line);
    }

    /// <summary>Asked each frame, for the factory doesn't announce a cycle that it begins while catching up.</summary>
    private void SyncFactory()
    {
        if (MiniFactoryController.Instance is { IsRunning: true } factory && !_entries.Exists(static e => e is FactoryHudEntry))
            AddUnless(factoryEntryPrefab, static _ => true)?.Setup(factory);
    }

    /// <returns>A new last row; none when the job has one already.</returns>
    private T? AddUnless<T>(T template, Func<T, bool> showsIt)
        where T : JobEntry
    {
        if (_entries.OfType<T>().Any(showsIt))
            return null;
        var entry = template.Node.Copy(entriesContainer.Node).Get<T>()!;
        entry.Node.IsActive = true;
        _entries.Add(entry);
        if (entry is ConstructionHudEntry or DrillingSiteHudEntry)
            Run(BringIntoView(entry));
        if (IsHidden)
            _badgePulseT = BadgePulseDuration;
        return entry;
    }

    /// <summary>The rigs' rows stay for good, and would hide what the player has just ordered.</summary>
    private IEnumerator<Wait> BringIntoView(JobEntry entry)
    {
        yield return Wait.Frames(FramesToLayOut);
        if (IsListShown && entry.Live is not null)
            scrollView.Show(entry.Node.Rect);
    }

    private void RefreshEntries()
    {
        for (var i = _entries.Count - 1; i >= 0; i--)
        {
            if (!_entries[i].IsActive)
                RemoveAt(i);
            else if (IsListShown)
                _entries[i].Refresh();
        }
    }

    private void RemoveAt(int index)
    {
        _entries[index].Node.Destroy();
        _entries.RemoveAt(index);
    }
}
