namespace Quarnby.Tests;

/// <summary>A data folder of its own: what a test saves must neither stay for the next one nor change the player's settings.</summary>
public sealed class TestFolder : IDisposable
{
    private readonly string _earlier = DataFolder.Path;

    public string Path { get; } = Directory.CreateTempSubdirectory("quarnby-test-").FullName;

    public TestFolder() => DataFolder.Use(Path);

    public void Dispose()
    {
        DataFolder.Use(_earlier);
        Directory.Delete(Path, recursive: true);
    }
}
