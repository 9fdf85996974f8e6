namespace Quarnby;

/// <summary>The containers of one kind.</summary>
public sealed class LootContainerState
{
    public string? containerId;
    public int count;
    public int openedSinceLegendary;
    public int totalOpened;
}
