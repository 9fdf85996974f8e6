using System.Security.Cryptography;
using System.Text;
using static Quarnby.SaveEnvelope;

namespace Quarnby;

// Which of the files is believed. A wrong signature refuses no document, but neither may it cost a sound one.
internal sealed partial class SlotFile
{
    private const string SignedEnding = ".signed-";
    private const int MarkLength = 8;

    private sealed record Found(string File, string Text, Verdict Verdict, SaveData Data)
    {
        public bool IsSigned => Verdict == Verdict.Valid;

        /// <summary>One flipped bit is enough to make a document look wiped or old.</summary>
        public bool IsDoubtful => !IsSigned && (SaveManager.IsWipedGeneration(Data) || Data.version < SaveData.CurrentVersion);
    }

    /// <summary>The document of the file itself, else the newest of the others that can be believed; null when none can.</summary>
    public SaveData? Read(out bool recovered)
    {
        recovered = false;
        if (Choose() is not { } found)
            return null;
        if (!found.IsSigned)
            KeepLastSigned();
        recovered = found.File != path;
        if (recovered)
            Log.Warning($"[SaveManager] Основной сейв битый — восстановлен из {Path.GetFileName(found.File)}");
        return found.Data;
    }

    /// <summary>The document as it stands in the file itself, sound or not; null when there is no such file.</summary>
    public string? ReadJson()
    {
        if (!File.Exists(path))
            return null;
        TryUnwrap(DataFolder.Read(path), out var json);
        return json;
    }

    private Found? Choose()
    {
        var doubtful = new List<Found>();
        foreach (var found in All.Select(TryRead).OfType<Found>())
        {
            if (!found.IsDoubtful)
            {
                doubtful.ForEach(SetDamagedAside);
                return found;
            }
            doubtful.Add(found);
        }
        // With nothing better at hand: old builds wrote no signature, and an old save from another machine has a foreign one.
        // But nothing is wiped on the word of a wrong signature.
        return doubtful.Find(static d => d.Verdict == Verdict.NoEnvelope || !SaveManager.IsWipedGeneration(d.Data));
    }

    private static void SetDamagedAside(Found damaged)
    {
        var name = Path.GetFileName(damaged.File);
        try
        {
            SetAside(damaged.File);
            Log.Warning($"[SaveManager] {name} is damaged and was set aside.");
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[SaveManager] {name} is damaged and can't be set aside: {failure.Message}");
        }
    }

    /// <summary>
    /// The next save signs whatever the damage has made of the document, and two starts later that has replaced both backups.
    /// So the last signed file gets a name of its own, which no rotation and no later damage takes from it.
    /// </summary>
    private void KeepLastSigned()
    {
        if (All.Select(TryRead).FirstOrDefault(static f => f is { IsSigned: true }) is not { } signed)
            return;
        var copy = path + SignedEnding + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(signed.Text)))[..MarkLength];
        if (File.Exists(copy))
            return;
        try
        {
            DataFolder.Replace(copy, signed.Text);
            Log.Warning($"[SaveManager] The save's signature is wrong; the last sound one is kept as {Path.GetFileName(copy)}.");
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[SaveManager] The last sound save can't be kept: {failure.Message}");
        }
    }

    /// <summary>The newest first.</summary>
    private IEnumerable<string> SignedCopies()
    {
        var folder = Path.GetDirectoryName(path);
        if (!Directory.Exists(folder))
            return [];
        return Directory
            .GetFiles(folder, Path.GetFileName(path) + SignedEnding + new string('?', MarkLength))
            .OrderByDescending(File.GetLastWriteTimeUtc);
    }

    private static Found? TryRead(string file)
    {
        if (!File.Exists(file))
            return null;
        try
        {
            var text = DataFolder.Read(file);
            var verdict = TryUnwrap(text, out var json);
            return Parse(json) is { } data ? new(file, text, verdict, data) : null;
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
