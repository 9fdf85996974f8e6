namespace Quarnby.Engine;

public enum ImageFill : byte
{
    Whole,

    /// <summary>From the left.</summary>
    Bar,

    /// <summary>A sector of the picture from the top, with the clock.</summary>
    Sector,

    /// <summary>A line around the inner edge from the top, with the clock, as wide as <see cref="Image.BorderWidth"/>.</summary>
    Ring,
}
