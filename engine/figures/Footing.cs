namespace Quarnby.Engine;

/// <summary>The ground below one foot, seen from the figure: its height over the root, and where its surface faces.</summary>
public readonly record struct Footing(float Height, Vector3 Normal)
{
    public static readonly Footing Level = new(0, Vector3.UnitY);
}
