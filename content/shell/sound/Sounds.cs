namespace Quarnby.Content;

/// <summary>The recipes in the "sounds.json" of all folders, as one library.</summary>
public static class Sounds
{
    private static SoundLibrary? s_library;

    [AtStart(StartStage.BeforeFirstScene)]
    private static void Prepare()
    {
        if (SoundOutput.IsOpen)
            Resources.Load<SoundLibrary>("Sounds")?.Prepare();
    }

    /// <summary>Made once a process, for its samples outlive a run of the game.</summary>
    [Resource("Sounds")]
    private static SoundLibrary Library() => s_library ??= new SoundLibrary(Resources.ContentNamed("sounds.json"));
}
