namespace Quarnby.Engine;

/// <summary>How a thing is shown by <see cref="Pictures"/>: on a clear ground, as large as fits into so many pixels.</summary>
public sealed record Photo(int Width, int Height)
{
    /// <summary>Head and shoulders, nearly from the front.</summary>
    public static readonly Photo Portrait = new(256, 256)
    {
        Framing = Framing.Head,
        Turn = 18,
        Above = 2,
        Icon = "person",
    };

    /// <summary>Degrees: it is seen from the front, turned to the right and from above.</summary>
    public float Turn { get; init; } = 35;
    public float Above { get; init; } = 18;

    /// <summary>Colour of the parts that take paint; none leaves their own.</summary>
    public Color? Paint { get; init; }

    public Framing Framing { get; init; }

    /// <summary>The movement that a figure is caught in, and the seconds into it. Without one it stands at rest.</summary>
    public string? Clip { get; init; }
    public float ClipTime { get; init; }

    /// <summary>The icon that stands in where nothing can be drawn.</summary>
    public string Icon { get; init; } = "cube";
}
