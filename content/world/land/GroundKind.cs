namespace Quarnby.Content;

/// <summary>What the ground is made of. The order is known to the vehicles, whose tyres grip differently on each.</summary>
public enum GroundKind : byte
{
    Steppe,
    Asphalt,
    Concrete,
    Gravel,
    Dirt,
    Sand,
    Grass,
    Field,
    Forest,
    Salt,
    Rock,
}
