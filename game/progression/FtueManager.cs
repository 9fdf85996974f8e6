namespace Quarnby;

[Pending]
public sealed class FtueManager : Manager<FtueManager>
{
    /// <summary>The guide is done with its core steps.</summary>
    public static event Action? OnCoreCompleted { add { } remove { } }
}
