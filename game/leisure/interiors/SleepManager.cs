namespace Quarnby;

[Pending]
public sealed class SleepManager : Manager<SleepManager>
{
    /// <summary>A <see cref="RestedSource"/>, set before <see cref="OnSlept"/> is raised.</summary>
    public int LastSleepSource { get; set; }

    /// <summary>Hours slept and the hour of waking.</summary>
    public event Action<int, int>? OnSlept
    {
        add { }
        remove { }
    }
}
