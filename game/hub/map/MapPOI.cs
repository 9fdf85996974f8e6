namespace Quarnby;

/// <summary>A place that the map shows.</summary>
[Pending]
public sealed class MapPOI : Component
{
    public Vector3 WorldPosition => Node.Position;
}
