namespace Quarnby.Content;

/// <summary>One side of a line along the road. Without a colour it takes that of the ground beside it.</summary>
internal readonly record struct RoadLine(RoadAnchor Anchor, float Offset, Color? Color, float Sunk = 0);
