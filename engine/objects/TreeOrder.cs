namespace Quarnby.Engine;

/// <summary>Compares components by their place in the scenes, top to bottom.</summary>
internal static class TreeOrder
{
    /// <summary>Comparing looks through siblings, which is slow for many: those are met in one walk instead.</summary>
    private const int Many = 100;

    public static void Sort(List<Component> components)
    {
        if (components.Count < Many)
        {
            components.Sort(Compare);
            return;
        }
        var wanted = new HashSet<Component>(components);
        var scenes = components.Select(static c => c.Node.Scene).Distinct().OrderBy(static s => s?.Handle ?? 0).ToArray();
        components.Clear();
        foreach (var scene in scenes)
        foreach (var root in scene!.Roots)
            Collect(root, wanted, components);
    }

    private static void Collect(Node node, HashSet<Component> wanted, List<Component> into)
    {
        foreach (var component in node.Components)
            if (wanted.Contains(component))
                into.Add(component);
        foreach (var child in node.Children)
            Collect(child, wanted, into);
    }

    public static int Compare(Component a, Component b)
    {
        if (a == b)
            return 0;
        if (a.Node != b.Node)
            return Compare(a.Node, b.Node);
        foreach (var component in a.Node.Components)
        {
            if (component == a)
                return -1;
            if (component == b)
                return 1;
        }
        return 0;
    }

    private static int Compare(Node a, Node b)
    {
        if (a.Scene != b.Scene)
            return (a.Scene?.Handle ?? 0).CompareTo(b.Scene?.Handle ?? 0);
        int depthA = Depth(a),
            depthB = Depth(b);
        Node upA = a,
            upB = b;
        for (var d = depthA; d > depthB; d--)
            upA = upA.Parent!;
        for (var d = depthB; d > depthA; d--)
            upB = upB.Parent!;
        if (upA == upB)
            return depthA.CompareTo(depthB);
        while (upA.Parent != upB.Parent)
            (upA, upB) = (upA.Parent!, upB.Parent!);
        return upA.SiblingIndex.CompareTo(upB.SiblingIndex);
    }

    private static int Depth(Node node)
    {
        var depth = 0;
        for (var up = node.Parent; up is not null; up = up.Parent)
            depth++;
        return depth;
    }
}
