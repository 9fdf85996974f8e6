namespace Quarnby;

/// <summary>A window that others reach by its <see cref="Instance"/>, as they reach a <see cref="Manager{T}"/>.</summary>
public abstract class WindowPanel<T> : WindowPanel
    where T : WindowPanel<T>
{
    public static T? Instance => Sole<T>.Instance;

    protected sealed override bool Admit() => Sole<T>.Admit((T)this);

    protected sealed override void Dismiss() => Sole<T>.Dismiss((T)this);
}
