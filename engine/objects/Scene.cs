namespace Quarnby.Engine;

/// <summary>A tree of nodes that comes and goes as one.</summary>
public sealed class Scene(string name)
{
    private static int s_handles;

    internal readonly List<Node> RootList = [];

    public string Name { get; } = name;

    /// <summary>Another number for each load, also of the same scene.</summary>
    public int Handle { get; } = Interlocked.Increment(ref s_handles);

    public NodeList Roots => new(RootList);

    /// <summary>False while the scene is being built: nothing in it wakes before all of it is there.</summary>
    internal bool IsRunning { get; private set; }

    /// <summary>False from the moment when it begins to be torn down.</summary>
    public bool IsLoaded { get; private set; } = true;

    public Node Add(string name) => new(name, this);

    internal void BeginRunning()
    {
        IsRunning = true;
        var waking = new List<Component>();
        foreach (var root in Roots)
            root.BeginRunning();
        foreach (var root in Roots)
            Lifecycle.CollectActive(root, waking);
        Lifecycle.WakeAll(waking);
    }

    internal void DestroyAll()
    {
        IsLoaded = false;
        // What outlives its parent becomes a root on the way.
        for (var i = 0; i < RootList.Count; i++)
            RootList[i].Destroy();
        Lifecycle.FlushDestroyed();
    }

    public override string ToString() => Name;
}
