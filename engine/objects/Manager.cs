namespace Quarnby.Engine;

/// <summary>
/// A component of which there is one: <c>PlayerWallet.Instance?.AddMoney(5)</c>. A second one destroys its own node
/// before it was created; <see cref="Instance"/> is null again as soon as the one is gone.
/// </summary>
public abstract class Manager<T> : Component
    where T : Manager<T>
{
    private static T? s_instance;

    public static T? Instance => s_instance.Live;

    internal override bool Admit()
    {
        if (s_instance.Live is { } first && first != this)
        {
            Log.Warning($"[{typeof(T).Name}] There is one already, on \"{first.Node.Name}\"; the one on \"{Node.Name}\" goes.", this);
            Node.Destroy();
            return false;
        }
        s_instance = (T)this;
        return true;
    }

    internal override void Dismiss()
    {
        if (s_instance == this)
            s_instance = null;
    }
}
