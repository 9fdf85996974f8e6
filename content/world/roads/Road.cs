namespace Quarnby.Content;

/// <summary>A road of the plan: its middle line from end to end, and the junctions it runs through.</summary>
public sealed record Road(
    string Id,
    string Name,
    RoadKind Kind,
    float Width,
    float Speed,
    bool HasTraffic,
    string[] Junctions,
    Vector3[] Line
);
