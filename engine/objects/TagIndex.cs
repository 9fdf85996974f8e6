namespace Quarnby.Engine;

/// <summary>The few nodes in scenes that have a tag, so that finding the player doesn't walk the world.</summary>
internal static class TagIndex
{
    private static readonly HashSet<Node> Tagged = [];

    /// <summary>After a node has got another tag, or has entered or left the scenes.</summary>
    public static void Update(Node node)
    {
        if (node.Tag.Length > 0 && node.Scene is not null && !node.IsDestroyed)
            Tagged.Add(node);
        else
            Tagged.Remove(node);
    }

    /// <summary>How many active nodes have the tag, and one of them.</summary>
    public static int Count(string tag, out Node? one)
    {
        var count = 0;
        one = null;
        foreach (var node in Tagged)
        {
            if (node.Tag != tag || !node.IsActiveInTree || node.IsDestroyed)
                continue;
            one = node;
            count++;
        }
        return count;
    }

    [AtStart(StartStage.Clean)]
    private static void Reset() => Tagged.Clear();
}
