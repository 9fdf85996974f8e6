namespace Quarnby.Engine;

/// <summary>A light of the night: a pool on the ground, and a halo around the lamp itself.</summary>
public record struct LampLight
{
    /// <summary>The lamp's head; the pool lies below it.</summary>
    public Vector3 Position { get; set; }

    /// <summary>How high the head is above the ground that it lights.</summary>
    public float Height { get; set; }

    /// <summary>Linear light at the centre of the pool.</summary>
    public Vector3 Light { get; set; }

    /// <summary>Of the pool, or the length of a beam.</summary>
    public float Radius { get; set; }

    /// <summary>A beam goes along this level direction; zero lights all around.</summary>
    internal Vector2 Beam { get; set; }

    /// <summary>Radius of the halo; 0 = none.</summary>
    public float Halo { get; set; }

    /// <summary>As the lamp itself looks, at its brightest.</summary>
    public readonly Color Color
    {
        get
        {
            var shown = Vector3.SquareRoot(Light / Math.Max(0.01f, Math.Max(Light.X, Math.Max(Light.Y, Light.Z))));
            return new(shown.X, shown.Y, shown.Z);
        }
    }

    public static readonly LampLight Street = new()
    {
        Light = new(2, 1.3f, 0.6f),
        Radius = 15,
        Height = 7,
        Halo = 0.9f,
    };
    public static readonly LampLight Window = new()
    {
        Light = new(1, 0.6f, 0.3f),
        Radius = 11,
        Height = 1.5f,
    };

    /// <summary>One of a pair.</summary>
    public static readonly LampLight Headlight = new()
    {
        Light = new(1.5f, 1.25f, 0.8f),
        Radius = 23,
        Height = 0.9f,
        Halo = 0.6f,
    };
}
