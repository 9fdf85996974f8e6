namespace Quarnby.Engine;

/// <summary>What the byte of a detail cell says.</summary>
public enum DetailScatterMode
{
    /// <summary>How much of the cell is covered, 0 to 255.</summary>
    Coverage,

    /// <summary>How many stand in it.</summary>
    InstanceCount,
}
