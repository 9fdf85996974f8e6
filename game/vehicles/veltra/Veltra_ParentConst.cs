namespace Quarnby;

/// <summary>A holder that lets its children follow something else for a while.</summary>
[Unplaced("A tool for whoever builds a place; none needs it.")]
public sealed class Veltra_ParentConst : Veltra_GenericComponent
{
    public ParentConstraint? parentConstraint;

    public ParentConstraint ParentConstraint => parentConstraint.Live ?? (parentConstraint = Node.GetOrAdd<ParentConstraint>());

    /// <summary>Hands the children back to its own parent where they are, and goes.</summary>
    public void Restore()
    {
        while (Node.ChildCount > 0)
            Node.Child(0).SetParent(Node.Parent);
        Node.Destroy();
    }
}
