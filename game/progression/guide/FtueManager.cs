namespace Quarnby;

[Pending]
public sealed class FtueManager : Manager<FtueManager>
{
    public static event Action? OnStepChanged
    {
        add { }
        remove { }
    }

    /// <summary>The guide is done with its core steps.</summary>
    public static event Action? OnCoreCompleted
    {
        add { }
        remove { }
    }

    public bool IsFtueCompleted() => true;
}
