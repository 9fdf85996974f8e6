namespace Quarnby.Engine;

/// <summary>How much of the machine's memory the game takes.</summary>
public enum MemoryUsage
{
    Unknown,
    Low,
    Medium,
    High,
    Critical,
}
