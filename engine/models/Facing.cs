namespace Quarnby.Engine;

/// <summary>Where the outline of a <see cref="ModelKit.Plate"/> lies.</summary>
public enum Facing
{
    /// <summary>(x, y), thick along z: a gable, a sign.</summary>
    Front,

    /// <summary>(z, y), thick along x: the side of a vehicle.</summary>
    Side,

    /// <summary>(x, z), thick upward: a floor plan.</summary>
    Up,
}
