namespace Quarnby;

/// <summary>The copy of the slots in the cloud: plain JSON. Every call returns at once.</summary>
[Pending]
public sealed class CloudSaveManager : Manager<CloudSaveManager>, ISparedByHardReset
{
    public void UploadSlot(string slotId, string json) { }

    public void FlushPendingUploads() { }

    public void DeleteSlot(string slotId) { }

    /// <summary>Gives the copy in the cloud when it is newer than the local one, else null.</summary>
    public void ResolveSlot(string slotId, long localTimestamp, Action<string?> callback) => callback(null);

    public void SyncAllSlotsFromCloud(Action<int> onComplete) => onComplete(0);
}
