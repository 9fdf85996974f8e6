namespace Quarnby;

// When the document is written, and when it must not be.
public sealed partial class SaveManager
{
    private const float PauseSaveFreshSeconds = 2;
    private const int PauseBudgetMs = 200;
    private const float ShortestDelay = 0.5f;

    private static readonly string[] NonGameplayScenes = ["Menu"];

    private double _lastSaveRealtime = -999;
    private double _deferredSaveAt;
    private bool _metaDirty;

    /// <summary>Purchases and grants change the managers here, and the slot's document elsewhere.</summary>
    public bool IsGameplaySceneActive => !NonGameplayScenes.Contains(Scenes.Active.Name);

    /// <summary>The document was applied, its world still lives, and no other device has taken over.</summary>
    public bool CanSaveNow => _appliedWorld.Live is not null && !AccountSessionGuard.BlocksSaves;

    /// <summary>Writes everything and returns when the disk has it: for what was paid for, and before the game is left.</summary>
    public bool Save(bool updateMeta = true) => Save(updateMeta, waits: true);

    /// <summary>Saves after a change that must not be lost. The disk does its part beside the game.</summary>
    public bool QuickSave() => Save(updateMeta: true, waits: false);

    /// <summary>Asks for a save soon. Several requests make one, at the earliest of their times.</summary>
    public void RequestDeferredSave(float delaySeconds)
    {
        if (!IsSlotActive)
            return;
        var deadline = Time.RealNow + Math.Max(delaySeconds, ShortestDelay);
        if (_deferredSaveAt <= 0 || deadline < _deferredSaveAt)
            _deferredSaveAt = deadline;
    }

    private bool Save(bool updateMeta, bool waits)
    {
        // A refused save leaves a pending one pending, so that it is made up for as soon as saving is possible.
        if (!CanSaveNow || (IsSlotActive && !IsGameplaySceneActive))
            return false;
        _deferredSaveAt = 0;
        try
        {
            var json = CollectDocument();
            var write = new PendingWrite(
                SaveFilePath,
                SaveEnvelope.Wrap(json),
                IsSlotActive && updateMeta ? RecordJson.Write(BuildSlotsMeta(), pretty: true) : null
            );
            KeepUnreadableSlot();
            _lastSaveRealtime = Time.SinceStart;
            _metaDirty |= IsSlotActive && !updateMeta;
            if (waits)
            {
                _writer.Wait();
                Write(write);
                Written(json);
            }
            else
                _writer.Start(() => WriteBeside(write, json));
            return true;
        }
        catch (Exception failure)
        {
            ReportFailedSave(failure);
            return false;
        }
    }

    private string CollectDocument()
    {
        var data = _currentData ??= new SaveData();
        data.timestamp = DeviceUnix;
        data.wipeGeneration = CurrentWipeGeneration;
        OnBeforeSave.Raise();
        CollectSaveData(data);
        return RecordJson.Write(data);
    }

    private sealed record PendingWrite(string Path, string Text, string? Meta);

    private void WriteBeside(PendingWrite write, string json)
    {
        try
        {
            Write(write);
            if (MainThread.IsCurrent)
                Written(json);
            else
                MainThread.Post(() => Written(json));
        }
        catch (Exception failure)
        {
            ReportFailedSave(failure);
        }
    }

    private static void Write(PendingWrite write)
    {
        new SlotFile(write.Path).Write(write.Text);
        if (write.Meta is not null)
            DataFolder.Replace(SlotsMetaPath, write.Meta);
    }

    private void Written(string json)
    {
        OnAfterSave.Raise();
        if (IsSlotActive)
            CloudSaveManager.Instance?.UploadSlot(_activeSlotId!, json);
    }

    /// <summary>Before a file that could not be read is replaced.</summary>
    private void KeepUnreadableSlot()
    {
        if (_slotIsUnreadable)
            FileAt(SaveFilePath).SetAside();
        _slotIsUnreadable = false;
    }

    private static void ReportFailedSave(Exception failure) =>
        Log.Error($"[SaveManager] Save failed: {failure.Message}\n{failure.StackTrace}");

    private void SaveOnPause()
    {
        if (!autoSaveOnPause || !IsSlotActive)
            return;
        var started = Time.SinceStart;
        if (_deferredSaveAt > 0 || Time.SinceStart - _lastSaveRealtime >= PauseSaveFreshSeconds)
            Save(updateMeta: false);
        CloudSaveManager.Instance?.FlushPendingUploads();
        var took = (int)((Time.SinceStart - started) * 1000);
        if (took > PauseBudgetMs)
            Log.Warning($"[SaveManager] Кадр паузы занял {took} мс (бюджет {PauseBudgetMs}) — риск ANR на уничтожении surface");
    }

    private void UpdateDirtyMeta()
    {
        if (!_metaDirty || !IsSlotActive)
            return;
        _metaDirty = false;
        UpdateSlotsMeta(fullRebuild: false);
    }
}
