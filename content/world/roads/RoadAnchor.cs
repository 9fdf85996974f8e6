namespace Quarnby.Content;

/// <summary>From where a strip of road is measured: the middle line, the edge of the lane, or the edge of the pavement with its lay-by.</summary>
internal enum RoadAnchor
{
    Middle,
    Lane,
    Edge,
}
