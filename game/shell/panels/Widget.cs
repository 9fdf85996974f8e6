namespace Quarnby;

/// <summary>
/// A panel, or a row or card of one, whose layout fills its public fields. Those that are not nullable are checked when it
/// is created, so its code needs no <c>?.</c> for its own children.
/// </summary>
public abstract class Widget : Component
{
    protected sealed override void Created()
    {
        Wiring.Check(this);
        Begin();
    }

    /// <summary>Once, with all wires in place: the moment to join its own buttons.</summary>
    protected virtual void Prepare() { }

    private protected virtual void Begin() => Prepare();
}
