namespace Quarnby;

/// <summary>
/// Owns the save document, from the menu to the end of the run. The menu loads or makes it; the world applies it to its
/// managers; only then may it be saved, and only as long as that world lives.
/// </summary>
public sealed partial class SaveManager : Manager<SaveManager>
{
    public const string MainSlotId = "main";

    /// <summary>Documents of an earlier generation are deleted when they are read.</summary>
    public const int CurrentWipeGeneration = 2;

    public static IReadOnlyList<string> AllSlotIds { get; } = [MainSlotId];

    private static readonly string[] LegacyCharacterSlotIds = ["engineer", "worker", "businessman", "sheikh"];

    // With the server where it was done: another one's copy is another game. Outlives the manager, which goes whenever the menu is reached
    // by a hard reset.
    private static readonly Dictionary<string, string> WipedSlotsThisSession = [];

    /// <summary>The file of the time before there were slots.</summary>
    public string saveFileName = "save.json";
    public bool autoSaveOnPause = true;
    public bool autoSaveOnQuit = true;

    /// <summary>The last moment to finish what must not be left open by quitting, or by going to the menu.</summary>
    public Signal OnBeforeQuit { get; } = new();
    public Signal OnBeforeSave { get; } = new();
    public Signal OnAfterSave { get; } = new();

    /// <summary>The disk doesn't have it. It is tried again soon.</summary>
    public Signal OnSaveFailed { get; } = new();

    /// <summary>The document was applied to the managers.</summary>
    public Signal<SaveData> OnAfterLoad { get; } = new();

    private readonly BackgroundWriter _writer = new();
    private SaveData? _currentData;
    private string? _activeSlotId;
    private bool _slotDataLoaded;
    private bool _slotIsUnreadable;
    private GameBootstrap? _appliedWorld;
    private bool _loadHadErrors;

    /// <summary>The live document. Managers that keep their record in it change it in place.</summary>
    public SaveData? CurrentData => _currentData;
    public string? ActiveSlotId => _activeSlotId;
    public bool IsSlotActive => !string.IsNullOrEmpty(_activeSlotId);
    public bool HasLoadedSlotData => _currentData is not null && IsSlotActive && _slotDataLoaded;

    /// <summary>How long the player was away from the world when it was last loaded; −1 when that isn't known.</summary>
    public long SecondsAway { get; private set; } = -1;

    /// <summary>The absence isn't settled yet: saves keep its beginning, for a game that is killed before to settle it again.</summary>
    public bool OwesTimeAway { get; set; }

    /// <summary>Something of the last load could not be applied.</summary>
    public bool LoadHadErrors => _loadHadErrors;

    public string SaveFilePath => IsSlotActive ? GetSlotPath(_activeSlotId!) : LegacyPath;
    public bool HasSaveFile => File.Exists(SaveFilePath);
    public bool HasLegacySave => File.Exists(LegacyPath);

    private string LegacyPath => DataFolder.PathOf(saveFileName);
    private static string SlotsMetaPath => DataFolder.PathOf("slots_meta.json");

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => WipedSlotsThisSession.Clear();

    protected override void Created()
    {
        Node.KeepAcrossScenes();
        WipeLegacyCharacterSlots();
        // The serializer's first use takes long; it must not be the player's first sale.
        if (!GameLoop.IsSteppedByHand)
            Task.Run(static () => RecordJson.Write(new SaveData()));
    }

    protected override void Frame() => SaveWhenDue();

    protected override void AppPaused(bool paused)
    {
        if (paused)
            SaveOnPause();
        else
            UpdateDirtyMeta();
    }

    protected override void AppQuitting()
    {
        OnBeforeQuit.Raise();
        if (!autoSaveOnQuit || !IsSlotActive)
            return;
        Save();
        CloudSaveManager.Instance?.FlushPendingUploads();
    }

    protected override void Destroyed() => _writer.Wait();

    /// <summary>The last save of a world that is left for another scene.</summary>
    public void SaveOnLeaving()
    {
        if (CanSaveNow)
            OnBeforeQuit.Raise();
        Save();
    }

    /// <summary>True for a document of an earlier generation, and for none.</summary>
    public static bool IsWipedGeneration(SaveData? data) => data is null || data.wipeGeneration < CurrentWipeGeneration;

    private static string GetSlotPath(string slotId) => DataFolder.PathOf($"slot_{slotId}.json");

    /// <summary>Whatever reads or writes a file goes through here, so that it never meets a write under way, nor half a one.</summary>
    private SlotFile FileAt(string path)
    {
        _writer.Wait();
        var file = new SlotFile(path);
        file.FinishWrite();
        return file;
    }

    private SlotFile FileOf(string slotId) => FileAt(GetSlotPath(slotId));

    private static long DeviceUnix => (long)(Time.UtcNow - DateTime.UnixEpoch).TotalSeconds;
}
