namespace Quarnby.Engine;

/// <summary>Signals that were joined together and are left together.</summary>
public sealed class Subscriptions
{
    private readonly List<(ISignal Signal, Delegate Listener)> _joined = [];
    private readonly List<Subscriptions> _groups = [];

    private Signal Ends { get; } = new();

    /// <summary>Joins the signal of one who may be absent.</summary>
    public void Listen<TListener>(SignalFor<TListener>? signal, TListener listener)
        where TListener : Delegate
    {
        if (signal is null)
            return;
        signal.Join(listener);
        _joined.Add((signal, listener));
    }

    /// <summary>For what was changed meanwhile: takes it back when all is left.</summary>
    public void UntilLeft(Action end) => Ends.Join(end);

    /// <summary>A group that is left with this one, or earlier by itself.</summary>
    internal Subscriptions NewGroup()
    {
        var group = new Subscriptions();
        _groups.Add(group);
        return group;
    }

    public void LeaveAll()
    {
        foreach (var (signal, listener) in _joined)
            signal.Leave(listener);
        _joined.Clear();
        foreach (var group in _groups)
            group.LeaveAll();
        Ends.RaiseOnce();
    }
}
