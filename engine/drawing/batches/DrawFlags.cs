namespace Quarnby.Engine;

[Flags]
public enum DrawFlags
{
    None = 0,

    /// <summary>The copies are mirrored, so their front faces run the other way round.</summary>
    FlipWinding = 1,
    HasMotion = 2,

    /// <summary>The copies are dithered by their fade.</summary>
    Fades = 16,

    /// <summary>The upper byte of a visibility word is a fade.</summary>
    PackedFade = 32,
}
