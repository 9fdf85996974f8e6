namespace Quarnby.Engine;

/// <summary>
/// A component of which there is one: <c>PlayerWallet.Instance?.AddMoney(5)</c>. A second one destroys its own node
/// before it was created; <see cref="Instance"/> is null again as soon as the one is gone.
/// </summary>
public abstract class Manager<T> : Component
    where T : Manager<T>
{
    public static T? Instance => Sole<T>.Instance;

    protected internal sealed override bool Admit() => Sole<T>.Admit((T)this);

    protected internal sealed override void Dismiss() => Sole<T>.Dismiss((T)this);
}
