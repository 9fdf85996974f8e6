namespace Quarnby;

// From the file to the managers. The menu reads the document, the world applies it.
public sealed partial class SaveManager
{
    /// <summary>Makes the slot the active one and reads its document, which waits for the world. False when there is none to go on with.</summary>
    public bool LoadSlot(string slotId)
    {
        _activeSlotId = slotId;
        ForgetDocument();
        try
        {
            _slotDataLoaded = TryLoadSlot(slotId);
        }
        catch (Exception failure)
        {
            _slotIsUnreadable = true;
            Log.Error($"[SaveManager] LoadSlot failed: {failure.Message}\n{failure.StackTrace}");
        }
        if (!_slotDataLoaded)
            _currentData = new SaveData();
        return _slotDataLoaded;
    }

    private bool TryLoadSlot(string slotId)
    {
        var file = FileOf(slotId);
        _slotIsUnreadable = false;
        if (!file.Exists)
            return false;
        var data = file.Read(out var recovered);
        if (data is null)
        {
            _slotIsUnreadable = true;
            Log.Error($"[SaveManager] Слот '{slotId}' не читается ни из основного файла, ни из бэкапов");
            return false;
        }
        if (IsWipedGeneration(data))
        {
            WipeStaleGenerationSlot(slotId);
            return false;
        }
        // A damaged file that could not be replaced must not replace a sound backup.
        if (!recovered || TryRewrite(file, data))
            file.RotateBackups();
        MigrateSaveData(data);
        _currentData = data;
        ApplyPendingIapVehicles(writeFile: true);
        return true;
    }

    private static bool TryRewrite(SlotFile file, SaveData data)
    {
        try
        {
            file.Write(SaveEnvelope.Wrap(RecordJson.Write(data)));
            return true;
        }
        catch (Exception failure)
        {
            Log.Warning($"[SaveManager] Rewrite recovered slot failed: {failure.Message}");
            return false;
        }
    }

    /// <summary>A slot's document without making it the active one; null when there is none.</summary>
    public SaveData? PeekSlotData(string slotId)
    {
        try
        {
            if (FileOf(slotId).Read(out _) is not { } data)
                return null;
            if (IsWipedGeneration(data))
            {
                WipeStaleGenerationSlot(slotId);
                return null;
            }
            MigrateSaveData(data);
            return data;
        }
        catch (Exception failure)
        {
            Log.Warning($"[SaveManager] PeekSlotData failed: {failure.Message}");
            return null;
        }
    }

    /// <summary>Hands the live document to the managers of the world. Saving is possible from then on.</summary>
    public void ApplyLoadedData()
    {
        if (_currentData is not { } data)
            return;
        _loadHadErrors = false;
        _appliedWorld = null;
        OwesTimeAway = false;
        SecondsAway = data.worldLeftUnix > 0 ? Math.Max(0, GameClock.UtcNowUnix - data.worldLeftUnix) : -1;
        ApplySaveData(data);
        InvokeAfterLoadSafely(data);
        _appliedWorld = GameBootstrap.Instance;
        if (_loadHadErrors)
            Log.Error("[SaveManager] Загрузка прошла с ошибками в отдельных секциях — часть данных могла не примениться (см. логи выше).");
    }

    private void InvokeAfterLoadSafely(SaveData data)
    {
        foreach (var subscriber in OnAfterLoad)
        {
            try
            {
                subscriber(data);
            }
            catch (Exception failure)
            {
                _loadHadErrors = true;
                Log.Error(
                    $"[SaveManager] OnAfterLoad: подписчик '{subscriber.Method.DeclaringType?.Name}.{subscriber.Method.Name}' упал: {failure.Message}\n{failure.StackTrace}"
                );
            }
        }
    }

    /// <summary>Loads and applies the file of the time before there were slots, for a world that was started without the menu.</summary>
    public bool Load()
    {
        ForgetDocument();
        _currentData = new SaveData();
        try
        {
            var file = FileAt(SaveFilePath);
            if (file.Exists)
            {
                if (file.Read(out _) is not { } data)
                {
                    Log.Error("[SaveManager] Failed to parse save file (и бэкапы недоступны)");
                    return false;
                }
                if (IsWipedGeneration(data))
                    WipeStaleGenerationSlot(_activeSlotId ?? MainSlotId);
                else
                {
                    MigrateSaveData(data);
                    _currentData = data;
                    _slotDataLoaded = true;
                    ApplyLoadedData();
                }
            }
            _appliedWorld = GameBootstrap.Instance;
            return _slotDataLoaded;
        }
        catch (Exception failure)
        {
            Log.Error($"[SaveManager] Load failed: {failure.Message}\n{failure.StackTrace}");
            (_currentData, _slotDataLoaded) = (new SaveData(), false);
            return false;
        }
    }
}
