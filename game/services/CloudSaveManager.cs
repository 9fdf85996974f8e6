namespace Quarnby;

/// <summary>The copy of the slots in the cloud: plain JSON. Every call returns at once.</summary>
[Pending]
public sealed class CloudSaveManager : Manager<CloudSaveManager>, ISparedByHardReset
{
    public void UploadSlot(string slotId, string json) { }
    public void FlushPendingUploads() { }
    public void DeleteSlot(string slotId) { }
    public void SyncAllSlotsFromCloud(Action<int> onComplete) => onComplete(0);
}
