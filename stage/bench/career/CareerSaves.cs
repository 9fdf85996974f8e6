using System.Text.Json.Nodes;
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>What the last career had after some hours, for whoever wants to begin there.</summary>
internal static class CareerSaves
{
    private static readonly int[] Hours = [1, 3, 8, 20, 36];
    private static readonly string Folder = Path.Combine(Path.GetTempPath(), "quarnby-career");

    public static IReadOnlyList<string> Names =>
        Directory.Exists(Folder) ? [.. Directory.GetDirectories(Folder).Select(static path => Path.GetFileName(path)).Order()] : [];

    public static void KeepAt(int hour, Stage stage)
    {
        if (!Hours.Contains(hour))
            return;
        SaveManager.Instance!.QuickSave();
        Copy(stage.Folder, Directory.CreateDirectory(Path.Combine(Folder, $"hour{hour:00}")).FullName);
    }

    /// <param name="save">One of the names, or any folder with a game's data.</param>
    public static Stage Continue(string save, int seed)
    {
        var stage = Stage.AtIntro(seed);
        Continue(save, stage);
        return stage;
    }

    /// <summary>Ten minutes later, by the career's clock.</summary>
    public static void Continue(string save, Stage stage)
    {
        Copy(Path.Combine(Folder, save), stage.Folder);
        var slots = JsonNode.Parse(File.ReadAllText(Path.Combine(stage.Folder, "slots_meta.json")))!["slots"]!;
        var lastPlayed = DateTimeOffset.FromUnixTimeSeconds(slots[0]!["lastPlayed"]!.GetValue<long>());
        stage.Kill(lastPlayed.UtcDateTime.AddMinutes(10) - stage.Now);
    }

    private static void Copy(string from, string to)
    {
        foreach (var file in Directory.GetFiles(from))
            File.Copy(file, Path.Combine(to, Path.GetFileName(file)), overwrite: true);
    }
}
