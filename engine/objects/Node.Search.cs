namespace Quarnby.Engine;

// Look-ups. They take a class or an interface, skip what is destroyed, and make no garbage.
public sealed partial class Node
{
    public T? Get<T>()
        where T : class
    {
        foreach (var component in Components)
            if (component is T found && !component.IsDestroyed)
                return found;
        return null;
    }

    public T GetOrAdd<T>()
        where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The nearest one upward, this node included.</summary>
    public T? GetInParents<T>(bool evenInactive = true)
        where T : class
    {
        for (var node = this; node is not null; node = node.Parent)
            if ((evenInactive || node.IsActiveInTree) && node.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>The first one downward in tree order, this node included.</summary>
    public T? GetInChildren<T>(bool evenInactive = false)
        where T : class
    {
        if (IsDestroyed || (!evenInactive && !IsTemplate && !IsActiveInTree))
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in Children)
            if (child.GetInChildren<T>(evenInactive) is { } found)
                return found;
        return null;
    }

    /// <summary>Adds all of them downward to the caller's list, this node's included.</summary>
    public void GetInChildren<T>(List<T> into, bool evenInactive = false)
        where T : class
    {
        if (IsDestroyed || (!evenInactive && !IsTemplate && !IsActiveInTree))
            return;
        foreach (var component in Components)
            if (component is T found && !component.IsDestroyed)
                into.Add(found);
        foreach (var child in Children)
            child.GetInChildren(into, evenInactive);
    }

    public List<T> GetAllInChildren<T>(bool evenInactive = false)
        where T : class
    {
        var found = new List<T>();
        GetInChildren(found, evenInactive);
        return found;
    }

    /// <summary>A direct child by name, or one further down by a path: "Body/Door".</summary>
    public Node? Find(string path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path.AsSpan() : path.AsSpan(0, slash);
        foreach (var child in Children)
            if (!child.IsDestroyed && name.SequenceEqual(child.Name))
                return slash < 0 ? child : child.Find(path[(slash + 1)..]);
        return null;
    }

    /// <summary>Any descendant by name, depth first, inactive ones included.</summary>
    public Node? FindDeep(string name)
    {
        foreach (var child in Children)
        {
            if (child.IsDestroyed)
                continue;
            if (child.Name == name)
                return child;
            if (child.FindDeep(name) is { } found)
                return found;
        }
        return null;
    }

    public bool IsBelow(Node ancestor)
    {
        for (var node = this; node is not null; node = node.Parent)
            if (node == ancestor)
                return true;
        return false;
    }
}
