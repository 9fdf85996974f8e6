namespace Quarnby;

public static class Veltra_TryGetComponentInChildren
{
    /// <summary>The first one on the direct children, in their order, even when they are switched off.</summary>
    public static T? Get<T>(Node node)
        where T : Component
    {
        foreach (var child in node.Children)
            if (child.Get<T>() is { } found)
                return found;
        return null;
    }
}
