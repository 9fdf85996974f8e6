namespace Quarnby.Engine;

/// <summary>Small settings and flags of this device, kept by exact key. Progress belongs into the save instead.</summary>
public static class Prefs
{
    private const string FileName = "prefs.json";

    private static Stored s_stored = new();
    private static bool s_isChanged;

    public static bool Has(string key) =>
        s_stored.ints.ContainsKey(key) || s_stored.floats.ContainsKey(key) || s_stored.texts.ContainsKey(key);

    public static int GetInt(string key, int fallback = 0) => s_stored.ints.GetValueOrDefault(key, fallback);

    public static float GetFloat(string key, float fallback = 0) => s_stored.floats.GetValueOrDefault(key, fallback);

    public static string GetText(string key, string fallback = "") => s_stored.texts.GetValueOrDefault(key, fallback);

    public static void SetInt(string key, int value)
    {
        Delete(key);
        s_stored.ints[key] = value;
    }

    public static void SetFloat(string key, float value)
    {
        Delete(key);
        s_stored.floats[key] = value;
    }

    public static void SetText(string key, string value)
    {
        if (s_stored.texts.GetValueOrDefault(key) == value)
            return;
        Delete(key);
        s_stored.texts[key] = value;
    }

    /// <summary>Sets it and has it on disk, for what a kill must not undo.</summary>
    public static void Keep(string key, int value)
    {
        SetInt(key, value);
        Flush();
    }

    /// <inheritdoc cref="Keep(string, int)"/>
    public static void Keep(string key, string value)
    {
        SetText(key, value);
        Flush();
    }

    public static void Delete(string key)
    {
        s_stored.ints.Remove(key);
        s_stored.floats.Remove(key);
        s_stored.texts.Remove(key);
        s_isChanged = true;
    }

    public static void DeleteAll() => (s_stored, s_isChanged) = (new(), true);

    /// <summary>Writes to disk now; a normal quit does it too. False when the disk doesn't have them.</summary>
    public static bool Flush()
    {
        if (!s_isChanged)
            return true;
        try
        {
            DataFolder.Replace(DataFolder.PathOf(FileName), RecordJson.Write(s_stored, pretty: true));
            s_isChanged = false;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error($"[Prefs] The settings could not be written: {failure.Message}");
        }
        return !s_isChanged;
    }

    internal static void Load()
    {
        s_stored = new();
        s_isChanged = false;
        var path = DataFolder.PathOf(FileName);
        if (!File.Exists(path))
            return;
        try
        {
            s_stored = RecordJson.Read<Stored>(DataFolder.Read(path)) ?? new();
        }
        catch (Exception failure)
        {
            Log.Warning($"[Prefs] The settings can't be read and start anew; a copy goes to {FileName}.broken. {failure.Message}");
            KeepBroken(path);
        }
    }

    private static void KeepBroken(string path)
    {
        try
        {
            File.Copy(path, path + ".broken", overwrite: true);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[Prefs] The old settings could not be kept: {failure.Message}");
        }
    }

    private sealed class Stored
    {
        public Dictionary<string, int> ints = new(StringComparer.Ordinal);
        public Dictionary<string, float> floats = new(StringComparer.Ordinal);
        public Dictionary<string, string> texts = new(StringComparer.Ordinal);
    }
}
