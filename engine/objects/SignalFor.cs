namespace Quarnby.Engine;

/// <summary>What all signals have in common; see <see cref="Signal"/>.</summary>
[Authored]
public abstract class SignalFor<TListener> : ISignal
    where TListener : Delegate
{
    private TListener? _listeners;
    private int _start;

    public bool IsHeard => Listeners is not null;

    /// <summary>A static signal outlives the game, but its listeners don't: after a fresh start it has none.</summary>
    private protected TListener? Listeners => _start == GameLoop.Starts ? _listeners : null;

    IEnumerable<Delegate> ISignal.Heard => Listeners?.GetInvocationList() ?? [];

    public void Join(TListener listener)
    {
        _listeners = (TListener)Delegate.Combine(Listeners, listener);
        _start = GameLoop.Starts;
    }

    public void Leave(TListener listener) => _listeners = (TListener?)Delegate.Remove(Listeners, listener);

    public void Forget() => _listeners = null;

    void ISignal.Leave(Delegate listener) => Leave((TListener)listener);

    /// <summary>For an owner who has to call each by himself.</summary>
    public Delegate.InvocationListEnumerator<TListener> GetEnumerator() => Delegate.EnumerateInvocationList(Listeners);
}
