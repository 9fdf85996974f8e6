/*
 * Answers the calls, the event and the save record of these hints without effect: subscribers are
 * not kept, and saving gives a new, empty-handed record.
 */
namespace Quarnby;

[Pending]
public sealed class FtueNeedHints : Manager<FtueNeedHints>, ISaved<FtueHintsSaveData>
{
    public static event Action? OnActiveHintChanged
    {
        add { }
        remove { }
    }

    public void Trigger(string id) { }

    public void MarkShown(string id) { }

    public bool WantsRigRepairPulse(OilRigController rig) => false;

    public void LoadFromSave(FtueHintsSaveData? record) { }

    public FtueHintsSaveData GetSaveData() => new();
}
