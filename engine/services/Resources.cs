using System.Collections.Concurrent;
using System.Reflection;
using System.Text;

namespace Quarnby.Engine;

/// <summary>
/// Data, pictures, templates and texts by name, such as "UI/SleepPanel". They come from methods marked
/// <see cref="ResourceAttribute"/> and from the files inside the assemblies, whose names keep their ending ("oil/sites.json").
/// </summary>
public static class Resources
{
    private static readonly Dictionary<string, Func<object?>> Makers = new(StringComparer.Ordinal);

    // Scenes are prepared on another thread.
    private static readonly ConcurrentDictionary<string, object?> Made = new(StringComparer.Ordinal);

    // They never change, so the next game of the process needn't read them again.
    private static readonly ConcurrentDictionary<(Assembly, string), object> Files = new();

    /// <summary>The same object at every call; null when it is missing or of another type.</summary>
    public static T? Load<T>(string name)
        where T : class
    {
        if (!Made.TryGetValue(name, out var found))
        {
            if (!Makers.TryGetValue(name, out var make))
                Log.Warning($"[Resources] There is no \"{name}\".");
            try
            {
                found = make?.Invoke();
            }
            catch (Exception failure)
            {
                Log.Exception(failure, name);
            }
            found = Made.GetOrAdd(name, found);
        }
        return found as T;
    }

    public static bool Exists(string name) => Makers.ContainsKey(name);

    /// <summary>Names that begin with a folder, in alphabetical order.</summary>
    public static IEnumerable<string> NamesIn(string folder) =>
        Makers.Keys.Where(n => n.StartsWith(folder, StringComparison.Ordinal)).Order(StringComparer.Ordinal);

    /// <summary>All files of one name, such as "sounds.json", whatever their folder; in alphabetical order.</summary>
    public static string[] FilesNamed(string file)
    {
        var ending = "/" + file;
        return [.. Makers.Keys.Where(n => n.EndsWith(ending, StringComparison.Ordinal)).Order(StringComparer.Ordinal)];
    }

    public static ContentFile[] ContentNamed(string file) => [.. FilesNamed(file).Select(Content)];

    public static ContentFile Content(string file) => new(file, Load<string>(file) ?? throw new ContentException($"{file} doesn't exist."));

    public static void Add(string name, Func<object?> make)
    {
        Makers[name] = make;
        Made.TryRemove(name, out _);
    }

    internal static void AddFiles(Assembly assembly)
    {
        foreach (var file in assembly.GetManifestResourceNames())
            Makers.TryAdd(file, () => Files.GetOrAdd((assembly, file), ReadFile));
    }

    private static object ReadFile((Assembly Assembly, string Name) file)
    {
        using var stream = file.Assembly.GetManifestResourceStream(file.Name)!;
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        var isText = file.Name.EndsWith(".json", StringComparison.Ordinal) || file.Name.EndsWith(".txt", StringComparison.Ordinal);
        return isText ? Encoding.UTF8.GetString(bytes) : bytes;
    }

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        Makers.Clear();
        Made.Clear();
    }
}
