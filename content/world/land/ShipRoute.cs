namespace Quarnby.Content;

/// <param name="SeaPath">Outbound; its last point lies behind the islet, where the ship can vanish unseen.</param>
public sealed record ShipRoute(string Id, Spot Berth, Vector3[] SeaPath, float SailSeconds);
