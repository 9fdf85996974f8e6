/*
 * Builds an inactive node for each networked player and destroys it on request, refusing any
 * prefab id but its own with a logged error and null.
 */
namespace Quarnby;

/// <summary>Makes the one kind of networked object that the game has.</summary>
public sealed class NetPlayerProxyPool(Scene scene) : IProxyPool
{
    public const string ProxyPrefabId = "QuarnbyNetPlayerProxy";

    public Node? Instantiate(string templateId, Vector3 position, Quaternion rotation)
    {
        if (templateId != ProxyPrefabId)
        {
            Log.Error(
                $"[NetPlayerProxyPool] Refused '{MultiplayerConnector.SanitizeText(templateId)}': the game has only the player proxy."
            );
            return null;
        }
        var node = new Node(ProxyPrefabId, scene) { IsActive = false };
        // A NaN, or a coordinate beyond 100,000 either way, fails this test, and the node keeps
        // its default place.
        if (StateSample.IsSane(position))
            node.SetPlace(position, rotation);
        node.Add<NetworkObject>().Observed = node.Add<PlayerNetProxy>();
        return node;
    }

    public void Destroy(Node node) => node.Live?.Destroy();
}
