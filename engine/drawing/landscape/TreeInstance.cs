namespace Quarnby.Engine;

/// <param name="Position">0 to 1 along each side of the landscape.</param>
/// <param name="Rotation">About the vertical axis, in radians.</param>
public readonly record struct TreeInstance(
    Vector3 Position,
    int Prototype,
    float Rotation = 0,
    float WidthScale = 1,
    float HeightScale = 1
);
