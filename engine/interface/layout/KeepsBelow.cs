namespace Quarnby.Engine;

/// <summary>Moves an element down while another one is shown in its place. Both hang from the same upper edge.</summary>
public sealed class KeepsBelow : Component
{
    /// <summary>Asked whenever this element appears.</summary>
    public Func<Node?>? FindOther;
    public float Gap = 12;

    private Node? _other;
    private float _ownY;

    protected internal override void Created() => _ownY = Node.Rect.Position.Y;

    protected internal override void Activated() => _other = FindOther?.Invoke();

    protected internal override void LateFrame()
    {
        var y = _other.Live is { IsActiveInTree: true, Rect: var other } ? other.Position.Y - other.Height - Gap : _ownY;
        Node.Rect.Position = Node.Rect.Position with { Y = y };
    }
}
