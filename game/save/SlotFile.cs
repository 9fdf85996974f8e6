using System.Globalization;

namespace Quarnby;

/// <summary>
/// A save file with its temporary copy and its two backups. At every moment of a write one of them is whole, and reading
/// takes the newest that is.
/// </summary>
internal sealed class SlotFile(string path)
{
    private readonly string _temporary = path + ".tmp",
        _backup = path + ".backup",
        _backup2 = path + ".backup2";

    private string[] All => [path, _temporary, _backup, _backup2];

    public bool Exists => All.Any(File.Exists);

    /// <summary>Puts the new document in the place of the old. When that fails, the old one is still there.</summary>
    public void Write(string enveloped)
    {
        try
        {
            DataFolder.WriteToDisk(_temporary, enveloped);
        }
        catch
        {
            // Half a copy is worth nothing, and on a full disk its room is.
            TryDelete(_temporary);
            throw;
        }
        try
        {
            File.Move(_temporary, path, overwrite: true);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[SaveManager] Atomic write fallback ({Path.GetFileName(path)}): {failure.Message}");
            File.Copy(_temporary, path, overwrite: true);
            TryDelete(_temporary);
        }
    }

    /// <summary>The document of the file itself, else the newest of the others that can be read; null when none can.</summary>
    public SaveData? Read(out bool recovered)
    {
        recovered = false;
        foreach (var file in All)
        {
            if (TryRead(file) is not { } data)
                continue;
            recovered = file != path;
            if (recovered)
                Log.Warning($"[SaveManager] Основной сейв битый — восстановлен из {Path.GetFileName(file)}");
            return data;
        }
        return null;
    }

    /// <summary>Keeps the file as it is now, and the one kept before. Only for a file that was just read.</summary>
    public void RotateBackups()
    {
        try
        {
            if (File.Exists(_backup))
                File.Move(_backup, _backup2, overwrite: true);
            File.Copy(path, _backup, overwrite: true);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[SaveManager] Session backup failed (не критично): {failure.Message}");
        }
    }

    /// <summary>Moves files that can't be read out of the way: another version, or somebody's help, may still save them.</summary>
    public void SetAside()
    {
        var mark = Time.UtcNow.ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture);
        foreach (var file in All)
            if (File.Exists(file))
                File.Move(file, $"{file}.unreadable-{mark}", overwrite: true);
    }

    public void Delete()
    {
        File.Delete(path);
        foreach (var file in All)
            TryDelete(file);
    }

    public static void TryDelete(string file)
    {
        try
        {
            File.Delete(file);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[SaveManager] Не удалось удалить '{Path.GetFileName(file)}': {failure.Message}");
        }
    }

    private static SaveData? TryRead(string file)
    {
        if (!File.Exists(file))
            return null;
        try
        {
            SaveEnvelope.TryUnwrap(DataFolder.Read(file), out var json);
            return Parse(json);
        }
        catch (Exception failure)
        {
            Log.Warning($"[SaveManager] Read failed ({Path.GetFileName(file)}): {failure.Message}");
            return null;
        }
    }

    /// <summary>Null for an empty text. What has no version is no save, even if it is JSON, such as an error's page.</summary>
    public static SaveData? Parse(string json)
    {
        if (RecordJson.Read<Stamp>(json) is not { } stamp)
            return null;
        return stamp.version >= 0 ? RecordJson.Read<SaveData>(json) : throw new InvalidDataException("This is no save document.");
    }

    private sealed class Stamp
    {
        public int version = -1;
    }
}
