namespace Quarnby.Content;

/// <summary>One side of a line along the road. Without paving it takes the colour of the ground beside it.</summary>
internal readonly record struct RoadLine(RoadAnchor Anchor, float Offset, Paving? Paving, float Sunk = 0);
