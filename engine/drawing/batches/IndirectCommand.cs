namespace Quarnby.Engine;

/// <summary>A draw whose number of copies only the graphics device knows. Batch, material and mesh are a <see cref="BatchGroup"/>'s.</summary>
public record struct IndirectCommand
{
    public DrawFlags Flags { get; set; }
    public int Batch { get; set; }
    public int Material { get; set; }
    public int Mesh { get; set; }

    /// <summary>About how far away its copies are. Nearer commands are drawn first.</summary>
    public float SortingDistance { get; set; }

    /// <summary>Bits of the view's splits that it is drawn in; a camera has one.</summary>
    public int Splits { get; set; }

    /// <summary>
    /// A word for each copy: its slot in the lower 24 bits, and above them a signed fade. Up to 127 that is the share of the pixels
    /// that are drawn; down to −127 it leaves out just those.
    /// </summary>
    public GraphicsBuffer? Visibility { get; set; }

    /// <summary>Where its words begin. The draw itself goes by the first instance of its arguments.</summary>
    public int VisibleOffset { get; set; }

    /// <summary>Five words: index count, instance count, first index, base vertex, first instance.</summary>
    public GraphicsBuffer? Arguments { get; set; }
    public int ArgumentsByteOffset { get; set; }
}
