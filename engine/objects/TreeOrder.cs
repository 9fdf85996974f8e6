namespace Quarnby.Engine;

/// <summary>Compares components by their place in the scenes, top to bottom.</summary>
internal static class TreeOrder
{
    public static int Compare(Component a, Component b)
    {
        if (a == b) return 0;
        if (a.Node != b.Node) return Compare(a.Node, b.Node);
        foreach (var component in a.Node.Components)
        {
            if (component == a) return -1;
            if (component == b) return 1;
        }
        return 0;
    }

    private static int Compare(Node a, Node b)
    {
        if (a.Scene != b.Scene) return (a.Scene?.Handle ?? 0).CompareTo(b.Scene?.Handle ?? 0);
        int depthA = Depth(a), depthB = Depth(b);
        Node upA = a, upB = b;
        for (var d = depthA; d > depthB; d--) upA = upA.Parent!;
        for (var d = depthB; d > depthA; d--) upB = upB.Parent!;
        if (upA == upB) return depthA.CompareTo(depthB);
        while (upA.Parent != upB.Parent) (upA, upB) = (upA.Parent!, upB.Parent!);
        return upA.SiblingIndex.CompareTo(upB.SiblingIndex);
    }

    private static int Depth(Node node)
    {
        var depth = 0;
        for (var up = node.Parent; up is not null; up = up.Parent) depth++;
        return depth;
    }
}
