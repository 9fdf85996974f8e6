namespace Quarnby;

// The walk through the sections, to the managers and back.
public sealed partial class SaveManager
{
    // What could not be applied is not collected either: its manager holds defaults, the document the player's progress.
    private readonly HashSet<string> _unappliedSections = [];
    private readonly HashSet<string> _ownerlessSections = [];
    private List<Action>? _waitingForSections;

    /// <summary>For what a section hands to another manager, whose own section may still come and overwrite it. At once outside a load.</summary>
    public static void AfterSections(Action step)
    {
        if (Instance?._waitingForSections is { } waiting)
            waiting.Add(step);
        else
            step();
    }

    private void ApplySaveData(SaveData data)
    {
        _unappliedSections.Clear();
        _ownerlessSections.Clear();
        _waitingForSections = [];
        foreach (var section in Sections)
        {
            try
            {
                if (section.HasOwner())
                    section.Apply(data);
                else
                    _ownerlessSections.Add(section.Name);
            }
            catch (Exception failure)
            {
                _loadHadErrors = true;
                _unappliedSections.Add(section.Name);
                Log.Error($"[SaveManager] ApplySaveData: секция '{section.Name}' упала: {failure.Message}\n{failure.StackTrace}");
            }
        }
        var waiting = _waitingForSections;
        _waitingForSections = null;
        foreach (var step in waiting)
            step.Raise();
    }

    /// <summary>One failing manager costs its own news, not those of all others: its section stays as it was.</summary>
    private void CollectSaveData(SaveData data)
    {
        foreach (var section in Sections)
        {
            if (_unappliedSections.Contains(section.Name))
                continue;
            if (_ownerlessSections.Contains(section.Name))
            {
                if (section.HasOwner())
                    Log.Warning($"[SaveManager] '{section.Name}' is not saved: its owner came after the load.");
                continue;
            }
            try
            {
                section.Collect(data);
                PassClock.Lap(section.Name);
            }
            catch (Exception failure)
            {
                Log.Error($"[SaveManager] CollectSaveData: секция '{section.Name}' упала: {failure.Message}\n{failure.StackTrace}");
            }
        }
        (data.market, data.skillTree) = (new(), new());
    }
}
