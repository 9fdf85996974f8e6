namespace Quarnby.Engine;

/// <summary>
/// An object of a scene: a name, a place, children and components. A node outside any scene is a template: nothing on it
/// ever runs, and <see cref="Copy"/> makes living nodes of it.
/// </summary>
public sealed partial class Node : IAlive
{
    private readonly List<Component> _components = [];
    private readonly List<Node> _children = [];
    private bool _isActive = true;

    public string Name { get; set; }
    public string Tag
    {
        get;
        set
        {
            field = value;
            if (Scene is not null)
                TagIndex.Update(this);
        }
    } = "";
    public int Layer { get; set; }
    public Scene? Scene { get; private set; }
    public Node? Parent { get; private set; }
    public bool IsDestroyed { get; internal set; }

    /// <summary>Unique in this run, never used again.</summary>
    public int Id { get; } = (int)Lifecycle.NextSequence();

    /// <summary>Only rides along with its parent, as a driver does: when that is destroyed, it stays behind in the scene.</summary>
    public bool OutlivesParent { get; set; }

    public bool IsTemplate => Scene is null;
    public bool IsActiveInTree { get; private set; }

    /// <summary>The node's own switch; it is active when all its ancestors are too.</summary>
    public bool IsActive
    {
        get => _isActive;
        set => this.Set(ref _isActive, value)?.RefreshActivity();
    }

    /// <summary>A template, or the start of one.</summary>
    public Node(string name) => Name = name;

    /// <summary>A new node in the scene, or below a parent.</summary>
    public Node(string name, Scene scene)
        : this(name) => MoveTo(scene, null, -1);

    public Node(string name, Node parent)
        : this(name) => SetParent(parent, keepPlace: false);

    public Node Root
    {
        get
        {
            var node = this;
            while (node.Parent is { } parent)
                node = parent;
            return node;
        }
    }

    public int ChildCount => _children.Count;
    public NodeList Children => new(_children);
    public ComponentList Components => new(_components);

    public Node Child(int index) => _children[index];

    /// <summary>Of this node and all below it.</summary>
    public void SetLayerOfAll(int layer)
    {
        Layer = layer;
        foreach (var child in Children)
            child.SetLayerOfAll(layer);
    }

    /// <summary>Place among the siblings; the last one is drawn on top in the interface.</summary>
    public int SiblingIndex
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (Siblings is not { } siblings)
                return;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Parent?.ChildrenChanged();
        }
    }

    public void SetParent(Node? parent, bool keepPlace = true)
    {
        if (parent == Parent && (parent is not null || Scene is not null))
            return;
        for (var n = parent; n is not null; n = n.Parent)
            if (n == this)
                throw new InvalidOperationException($"\"{Name}\" can't sit below itself.");
        var (position, rotation) = (Position, Rotation);
        MoveTo(parent?.Scene ?? (parent is null ? Scene : null), parent, -1);
        if (keepPlace)
            SetPlace(position, rotation);
    }

    /// <summary>Lets the node live on when its scene goes.</summary>
    public void KeepAcrossScenes() => MoveTo(Scenes.Kept, null, -1);

    public void MoveToScene(Scene scene) => MoveTo(scene, null, -1);

    public T Add<T>(Action<T>? configure = null)
        where T : Component, new()
    {
        var component = new T();
        configure?.Invoke(component);
        Attach(component);
        Lifecycle.Wake(component);
        return component;
    }

    internal void Attach(Component component)
    {
        component.Node = this;
        _components.Add(component);
        if (Scene is not null)
            ComponentIndex.Add(component);
    }

    internal void Detach(Component component)
    {
        _components.Remove(component);
        if (Scene is not null)
            ComponentIndex.Remove(component);
    }

    /// <summary>Gone for everyone at once; the last calls of its components come at the end of the frame.</summary>
    public void Destroy() => Lifecycle.Destroy(this);

    /// <summary>Destroys with all last calls before it returns.</summary>
    public void DestroyNow() => Lifecycle.DestroyNow(this);

    public void Destroy(float after) => Lifecycle.DestroyLater(this, after);

    private List<Node>? Siblings => Parent?._children ?? Scene?.RootList;

    private void MoveTo(Scene? scene, Node? parent, int index)
    {
        Siblings?.Remove(this);
        var oldParent = Parent;
        Parent = parent;
        if (scene != Scene)
            ChangeScene(scene);
        var siblings = Siblings;
        siblings?.Insert(index < 0 ? siblings.Count : index, this);
        PlaceChanged();
        oldParent?.ChildrenChanged();
        parent?.ChildrenChanged();
        RefreshActivity();
        foreach (var component in Components)
            (component as IHearsParent)?.ParentChanged();
    }

    private void ChangeScene(Scene? scene)
    {
        var wasOutside = Scene is null;
        Scene = scene;
        if (wasOutside != scene is null)
        {
            if (Tag.Length > 0)
                TagIndex.Update(this);
            foreach (var component in _components)
                if (wasOutside)
                    ComponentIndex.Add(component);
                else
                    ComponentIndex.Remove(component);
        }
        foreach (var child in _children)
            child.ChangeScene(scene);
    }

    internal void RemoveFromTree()
    {
        Siblings?.Remove(this);
        Parent?.ChildrenChanged();
        if (Scene is not null)
            LeaveIndexes();
        IsActiveInTree = false;
    }

    private void LeaveIndexes()
    {
        if (Tag.Length > 0)
            TagIndex.Update(this);
        foreach (var component in _components)
            ComponentIndex.Remove(component);
        foreach (var child in _children)
            child.LeaveIndexes();
    }

    private void RefreshActivity()
    {
        var active = _isActive && Scene is { IsRunning: true } && !IsDestroyed && (Parent?.IsActiveInTree ?? true);
        if (active == IsActiveInTree)
            return;
        SetActiveInTree(active);
        if (active)
            Lifecycle.WakeTree(this);
        else
            Lifecycle.RestTree(this);
    }

    private void SetActiveInTree(bool active)
    {
        IsActiveInTree = active;
        foreach (var child in _children)
            if (child._isActive && child.IsActiveInTree != active)
                child.SetActiveInTree(active);
    }

    /// <summary>Brings a scene to life that was built at rest.</summary>
    internal void BeginRunning()
    {
        if (_isActive && !IsDestroyed && !IsActiveInTree)
            SetActiveInTree(true);
    }

    private void ChildrenChanged()
    {
        foreach (var component in Components)
            (component as IHearsChildren)?.ChildrenChanged();
    }

    public override string ToString() => Name;
}
