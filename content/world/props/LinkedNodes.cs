namespace Quarnby.Content;

/// <summary>For nodes that stand in numbers and come and go with the game, as the trees that are felled: the instanced renderer draws them.</summary>
internal static class LinkedNodes
{
    /// <summary>While the scene is built. The node's renderer must never get paint, glow, values or another model.</summary>
    public static Node Linked(this Node node)
    {
        if (GraphicsSettings.CanDraw)
            node.Add<KelvaneGameObjectLink>();
        return node;
    }

    public static void DrawAllBelow(Node places)
    {
        if (GraphicsSettings.CanDraw)
            GameObjectGroupBaker.Convert(
                places,
                places.GetAllInChildren<KelvaneGameObjectLink>(evenInactive: true).Select(static link => link.Node)
            );
    }
}
