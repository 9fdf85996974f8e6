namespace Quarnby;

/// <summary>Knows the places that the map shows.</summary>
[Pending]
public sealed class MapManager : Manager<MapManager>
{
    public Vector3 PlayerWorldPosition => default;

    /// <summary>The nearest visible place, of one kind if wanted.</summary>
    public MapPOI? GetNearestPOI(Vector3 position, MapPOIType? type = null) => null;
}
