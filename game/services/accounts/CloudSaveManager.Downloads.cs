namespace Quarnby;

// Reading the server's copy, and settling which of the two counts.
public sealed partial class CloudSaveManager
{
    /// <summary>The menu's download. Reports how many local slots were replaced.</summary>
    public void SyncAllSlotsFromCloud(Action<int> onComplete)
    {
        if (CanUseCloud)
            Run(SyncSteps(onComplete));
        else
            onComplete(0);
    }

    /// <summary>Gives the copy in the cloud when it is newer than the local one, else null.</summary>
    public void ResolveSlot(string slotId, long localTimestamp, Action<string?> callback) =>
        Download(slotId, cloud => callback(cloud?.Data.timestamp > localTimestamp ? cloud.Json : null), () => callback(null));

    /// <param name="found">With null when there is no copy that could be played.</param>
    /// <param name="failed">Also when the answer is late, or no longer about the same slot.</param>
    internal void Download(string slotId, Action<SaveCopy?> found, Action failed)
    {
        if (CanUseCloud)
            Run(DownloadSteps(Slot(slotId), found, failed));
        else
            failed();
    }

    /// <summary>Lets the player choose.</summary>
    internal void Ask(string slotId, SaveCopy cloud, Action<bool> chosen)
    {
        var slot = Slot(slotId);
        slot.Conflict = new(
            slotId,
            cloud,
            keepsLocal =>
            {
                slot.Conflict = null;
                // The choice takes a moment, in which nothing may be uploaded, or compared and asked again.
                slot.IsComparing = true;
                chosen(keepsLocal);
            }
        );
    }

    /// <summary>Carries out a choice; the loser is kept as a file. False, with nothing changed, when the disk refuses.</summary>
    internal bool Keep(string slotId, SaveCopy? cloud, bool keepsLocal)
    {
        var (slot, local) = (Slot(slotId), SaveCopy.OnDisk(slotId));
        slot.IsComparing = false;
        if (keepsLocal || cloud is null)
        {
            if (cloud?.KeepAside(slotId, "cloud") == false)
                return false;
            Agree(slot, upload: local);
            return true;
        }
        if (local?.KeepAside(slotId, "local") == false || SaveManager.Instance?.RestoreFromCloudJson(slotId, cloud.Json) != true)
            return false;
        Agree(slot, upload: null);
        AccountSessionGuard.LeaveForMenu();
        return true;
    }

    private IEnumerator<Wait> SyncSteps(Action<int> onComplete)
    {
        var (user, written) = (Account.UserId, 0);
        foreach (var slotId in SaveManager.AllSlotIds.TakeWhile(_ => user == Account.UserId))
        {
            var slot = Slot(slotId);
            if (slot.Conflict is null)
                yield return Wait.For(DownloadSteps(slot, cloud => written += Sync(slot, cloud) ? 1 : 0, failed: null));
        }
        onComplete(written);
    }

    /// <summary>True when the cloud's copy has replaced the local one.</summary>
    private bool Sync(CloudSlot slot, SaveCopy? cloud)
    {
        var local = SaveCopy.OnDisk(slot.Id);
        if (local is null && cloud is null)
            DeviceBackup.Instance?.LookForOffer();
        // Under a world that has it loaded, a save is replaced only if the player says so.
        var isInMenu = SaveManager.Instance is { IsGameplaySceneActive: false } && !SceneTransition.IsPending;
        if (!isInMenu || SaveCopy.Compare(local, cloud) != SaveVerdict.Cloud)
        {
            KeepLocalOrAsk(slot, local, cloud);
            return false;
        }
        if (!SaveManager.Instance!.WriteCloudSlotLocally(slot.Id, cloud!.Json))
            return false;
        Agree(slot, upload: null);
        return true;
    }

    private void CompareBeforeUpload(CloudSlot slot)
    {
        slot.IsComparing = true;
        Run(
            DownloadSteps(
                slot,
                cloud =>
                {
                    slot.IsComparing = false;
                    KeepLocalOrAsk(slot, SaveCopy.OnDisk(slot.Id), cloud);
                },
                () => (slot.IsComparing, slot.NextUploadAt) = (false, Time.RealNow + uploadIntervalSeconds)
            )
        );
    }

    private void KeepLocalOrAsk(CloudSlot slot, SaveCopy? local, SaveCopy? cloud)
    {
        switch (SaveCopy.Compare(local, cloud))
        {
            case SaveVerdict.Same:
                Agree(slot, upload: null);
                break;
            case SaveVerdict.Local:
                Agree(slot, upload: local);
                break;
            default:
                AskAndKeep(slot.Id, cloud!);
                break;
        }
    }

    private void AskAndKeep(string slotId, SaveCopy cloud) =>
        Ask(
            slotId,
            cloud,
            keepsLocal =>
            {
                if (!Keep(slotId, cloud, keepsLocal))
                    AskAndKeep(slotId, cloud);
            }
        );

    // Without the play lock, another computer may still change what was just read.
    private static void Agree(CloudSlot slot, SaveCopy? upload) =>
        (slot.IsCompared, slot.Queued) = (AccountSessionGuard.HoldsLock, upload?.Json);

    private IEnumerator<Wait> DownloadSteps(CloudSlot slot, Action<SaveCopy?> found, Action? failed)
    {
        var (read, deadline) = (Database.Read(slot.Path), Time.RealNow + downloadTimeoutSeconds);
        yield return Wait.Until(() => read.IsCompleted || Time.RealNow >= deadline);
        // On the way to the menu there is no save manager, and so no telling what this computer has.
        if (read.IsCompletedSuccessfully && IsCurrent(slot) && SaveManager.Instance is not null)
            found.Raise(Playable(slot, SaveCopy.Parse(read.Result.Value as string)));
        else
            failed.Raise();
    }

    private static SaveCopy? Playable(CloudSlot slot, SaveCopy? copy)
    {
        if (copy is null || !SaveManager.IsWipedGeneration(copy.Data))
            return copy;
        Database.Delete(slot.Path);
        return null;
    }
}
