namespace Quarnby.Content;

/// <summary>A strip along one half of a road, mirrored on the other half.</summary>
internal readonly record struct RoadStrip(RoadLine Inner, RoadLine Outer);
