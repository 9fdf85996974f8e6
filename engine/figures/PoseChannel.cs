namespace Quarnby.Engine;

/// <summary>A few numbers of a pose that belong together, such as one foot. A turn is a quaternion and mixes as one.</summary>
internal readonly record struct PoseChannel(int Number, int Start, int Size, bool IsTurn);
