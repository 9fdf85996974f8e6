namespace Quarnby.Engine;

/// <summary>Makes and ends the objects that stand for players, the own and the others'.</summary>
public interface IProxyPool
{
    /// <summary>An inactive object with a <see cref="NetworkObject"/>; null for an id that the game doesn't have.</summary>
    Node? Instantiate(string templateId, Vector3 position, Quaternion rotation);

    void Destroy(Node node);
}
