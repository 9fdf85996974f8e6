using System.Globalization;

namespace Quarnby;

/// <summary>
/// A save file with its temporary copy and its two backups. At every moment of a write one of them is whole, and reading
/// takes the newest that is. Beside them may lie signed copies, kept when a file with a wrong signature was believed.
/// </summary>
internal sealed partial class SlotFile(string path)
{
    private readonly string _temporary = path + ".tmp",
        _backup = path + ".backup",
        _backup2 = path + ".backup2";

    private string[] All => [path, _temporary, _backup, _backup2, .. SignedCopies()];

    public bool Exists => All.Any(File.Exists);

    /// <summary>Puts the new document in the place of the old. When that fails, the old one is still there.</summary>
    public void Write(string enveloped)
    {
        FinishWrite();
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
            DataFolder.Move(_temporary, path);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[SaveManager] Atomic write fallback ({Path.GetFileName(path)}): {failure.Message}");
            File.Copy(_temporary, path, overwrite: true);
            TryDelete(_temporary);
        }
    }

    /// <summary>
    /// A whole temporary copy is a save that was cut off at its last step, or to which another program refused the file: the newest there is.
    /// </summary>
    public void FinishWrite()
    {
        if (
            !File.Exists(_temporary)
            || File.GetLastWriteTimeUtc(_temporary) < File.GetLastWriteTimeUtc(path)
            || TryRead(_temporary) is not { IsSigned: true }
        )
            return;
        try
        {
            DataFolder.Move(_temporary, path);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[SaveManager] The newest save still waits in {Path.GetFileName(_temporary)}: {failure.Message}");
        }
    }

    /// <summary>Keeps the file as it is now, and the one kept before. Only for a file that was just read.</summary>
    public void RotateBackups()
    {
        // A file with a wrong signature is no backup, if there is a better one.
        if (TryRead(path) is not { IsSigned: true } && All.Any(static file => TryRead(file) is { IsSigned: true }))
            return;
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
        foreach (var file in All)
            if (File.Exists(file))
                SetAside(file);
    }

    private static void SetAside(string file) =>
        File.Move(file, $"{file}.unreadable-{Time.UtcNow.ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture)}", overwrite: true);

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
}
