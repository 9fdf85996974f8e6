namespace Quarnby.Engine;

/// <summary>
/// What has happened, for whoever wants to know: <c>public Signal&lt;int&gt; OnMoneyChanged { get; } = new();</c>. Only its owner raises
/// it. Components join with <c>Listen(PlayerWallet.Instance?.OnMoneyChanged, Show)</c>, which leaves it again.
/// </summary>
public sealed class Signal : SignalFor<Action>
{
    public void Raise() => Listeners.Raise();

    /// <summary>For what is heard but once: everybody has left before the first is called.</summary>
    public void RaiseOnce()
    {
        var listeners = Listeners;
        Forget();
        listeners.Raise();
    }
}

public sealed class Signal<T> : SignalFor<Action<T>>
{
    public void Raise(T a) => Listeners.Raise(a);
}

public sealed class Signal<T1, T2> : SignalFor<Action<T1, T2>>
{
    public void Raise(T1 a, T2 b) => Listeners.Raise(a, b);
}

public sealed class Signal<T1, T2, T3> : SignalFor<Action<T1, T2, T3>>
{
    public void Raise(T1 a, T2 b, T3 c) => Listeners.Raise(a, b, c);
}

public sealed class Signal<T1, T2, T3, T4> : SignalFor<Action<T1, T2, T3, T4>>
{
    public void Raise(T1 a, T2 b, T3 c, T4 d) => Listeners.Raise(a, b, c, d);
}

public sealed class Signal<T1, T2, T3, T4, T5> : SignalFor<Action<T1, T2, T3, T4, T5>>
{
    public void Raise(T1 a, T2 b, T3 c, T4 d, T5 e) => Listeners.Raise(a, b, c, d, e);
}
