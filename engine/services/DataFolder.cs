using System.Diagnostics;
using System.Text;

namespace Quarnby.Engine;

/// <summary>The one folder that the game writes to, and the safe ways to write there.</summary>
public static class DataFolder
{
    private const int RetryMilliseconds = 20;
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(1);
    private static readonly UTF8Encoding Utf8 = new(encoderShouldEmitUTF8Identifier: false);

    public static string Path { get; private set; } = DefaultPath;

    /// <summary>For tests: called whenever a new file is in its place.</summary>
    public static Action? Placed { get; set; }

    public static string DefaultPath =>
        System.IO.Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
            "Quarnby"
        );

    public static void Use(string path)
    {
        Directory.CreateDirectory(path);
        Path = path;
    }

    /// <summary>Makes sure that the folder is there. Without one the game plays on, and each thing that can't be kept says so.</summary>
    internal static void Prepare()
    {
        try
        {
            Directory.CreateDirectory(Path);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error($"[DataFolder] Nothing can be kept in {Path}: {failure.Message}");
        }
    }

    public static string PathOf(string name) => System.IO.Path.Combine(Path, name);

    /// <summary>Writes the text and waits until the disk holds it.</summary>
    public static void WriteToDisk(string path, string text)
    {
        using var file = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.None);
        file.Write(Utf8.GetBytes(text));
        file.Flush(flushToDisk: true);
    }

    /// <summary>Puts the new text in the place of the old in one step: a reader finds the one or the other, whole.</summary>
    public static void Replace(string path, string text)
    {
        var fresh = path + ".new";
        WriteToDisk(fresh, text);
        Move(fresh, path);
    }

    /// <summary>Puts one file in the place of another.</summary>
    public static void Move(string from, string to)
    {
        Insist(from, () => File.Move(from, to, overwrite: true));
        Placed?.Invoke();
    }

    public static string Read(string path)
    {
        var text = "";
        Insist(path, () => text = File.ReadAllText(path, Utf8));
        return text;
    }

    /// <summary>Tries again for a moment: a virus scanner or a backup may hold the file.</summary>
    private static void Insist(string file, Action step)
    {
        for (var began = Stopwatch.GetTimestamp(); ; Thread.Sleep(RetryMilliseconds))
            try
            {
                step();
                return;
            }
            catch (Exception failure)
                when (failure is IOException or UnauthorizedAccessException
                    && File.Exists(file)
                    && Stopwatch.GetElapsedTime(began) < Patience
                ) { }
    }
}
