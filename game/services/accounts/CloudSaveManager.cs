using Quarnby.Wire;

namespace Quarnby;

/// <summary>
/// The slots' copies on the server, as plain JSON. No copy is replaced before it has been compared with the local save. Every call
/// returns at once.
/// </summary>
public sealed partial class CloudSaveManager : Manager<CloudSaveManager>, ISparedByHardReset
{
    public float uploadIntervalSeconds = 30;
    public float downloadTimeoutSeconds = 15;

    private readonly Dictionary<string, CloudSlot> _slots = [];
    private (string User, bool IsLockedOut) _owner;

    /// <summary>Waits for the player's choice.</summary>
    public SaveConflict? Conflict => Slot(SaveManager.MainSlotId).Conflict;

    public CloudState State =>
        Conflict is not null ? CloudState.Conflict
        : !CanUpload ? CloudState.Offline
        : Slot(SaveManager.MainSlotId) is { IsCompared: true, Queued: null, Sending: null } ? CloudState.Saved
        : CloudState.Waiting;

    /// <summary>The server may have another game, with which the player would rather go on.</summary>
    public bool IsUndecided => Conflict is not null || (CanUpload && !Slot(SaveManager.MainSlotId).IsCompared);

    private static bool CanUseCloud => CloudAuthManager.Instance is { AllowCloudSaves: true };
    private static bool TakesUploads => CanUseCloud && !AccountSessionGuard.BlocksSaves && !GuestAccountLinker.IsResolvePending;
    private static bool CanUpload => Account.IsOnline && AccountSessionGuard.HoldsLock && TakesUploads;

    protected override void Frame()
    {
        if (Slot(SaveManager.MainSlotId) is var slot && Time.RealNow >= slot.NextUploadAt)
            Advance(slot);
    }

    /// <summary>The text takes the place of one that still waits.</summary>
    public void UploadSlot(string slotId, string json)
    {
        if (TakesUploads)
            Slot(slotId).Queued = json;
    }

    /// <summary>Sends what waits only for its turn.</summary>
    public void FlushPendingUploads() => Advance(Slot(SaveManager.MainSlotId));

    /// <param name="deleted">What this computer had in the slot.</param>
    public void DeleteSlot(string slotId, SaveCopy? deleted = null)
    {
        DeviceBackup.Instance?.Clear(deleted);
        // Until the player has chosen, the server's copy is of another game than the one that is deleted here.
        if (TakesUploads && Slot(slotId) is { Conflict: null } slot)
        {
            if (slot.IsCompared)
                Delete(slot);
            // No more is deleted than an upload could have replaced.
            else
                Database.Read(slot.Path).Then(read => DeleteUnlessOther(slot, deleted, SaveCopy.Parse(read.Value as string)), Warn);
        }
        _slots.Remove(slotId);
    }

    private static void DeleteUnlessOther(CloudSlot slot, SaveCopy? deleted, SaveCopy? cloud)
    {
        if (SaveCopy.Compare(deleted, cloud) is SaveVerdict.Same or SaveVerdict.Local)
            Delete(slot);
    }

    private static void Delete(CloudSlot slot) => Database.Delete(slot.Path).IfRefused(Warn);

    private static void Warn(Refusal refusal) => Log.Warning($"[CloudSave] Not deleted: {refusal.Reason}");

    private void Advance(CloudSlot slot)
    {
        if (slot is not { Conflict: null, IsComparing: false } || !CanUpload)
            return;
        if (slot is { IsCompared: true, Queued: { } json })
            Send(slot, json);
        // In the world at once: if the first save is the one at quitting, there is no time to compare.
        else if (!slot.IsCompared && (slot.Queued is not null || SaveManager.Instance is { CanSaveNow: true }))
            CompareBeforeUpload(slot);
    }

    private void Send(CloudSlot slot, string json)
    {
        (slot.Queued, slot.Sending, slot.NextUploadAt) = (null, json, Time.RealNow + uploadIntervalSeconds);
        Database.Set(slot.Path, json).Then(() => End(failure: null), refusal => End(refusal.Reason));

        void End(string? failure)
        {
            if (!ReferenceEquals(slot.Sending, json))
                return;
            slot.Sending = null;
            if (failure is null)
                return;
            slot.Queued ??= json;
            Log.Warning($"[CloudSave] The upload of '{slot.Id}' failed: {failure}");
        }
    }

    private CloudSlot Slot(string slotId)
    {
        ForgetWhatIsStale();
        return _slots.TryGetValue(slotId, out var slot) ? slot : _slots[slotId] = new(slotId, $"saves/{_owner.User}/{slotId}");
    }

    /// <summary>False once the slot was deleted, or is another user's or another computer's: a late answer about it means nothing.</summary>
    private bool IsCurrent(CloudSlot slot) => Slot(slot.Id) == slot;

    private void ForgetWhatIsStale()
    {
        if (_owner == (Account.UserId, AccountSessionGuard.BlocksSaves))
            return;
        _owner = (Account.UserId, AccountSessionGuard.BlocksSaves);
        _slots.Clear();
    }

    /// <summary>What is known of one user's copy of one slot, during one turn with the play lock.</summary>
    private sealed class CloudSlot(string id, string path)
    {
        public string Id => id;
        public string Path => path;
        public bool IsComparing { get; set; }

        /// <summary>The copy may be replaced.</summary>
        public bool IsCompared { get; set; }
        public SaveConflict? Conflict { get; set; }
        public string? Queued { get; set; }
        public string? Sending { get; set; }
        public double NextUploadAt { get; set; }
    }
}
