namespace Quarnby.Engine;

internal static class Setter
{
    /// <summary>Does what follows only on a change: <c>set => this.Set(ref field, value)?.Redraw();</c></summary>
    public static TOwner? Set<TOwner, TValue>(this TOwner owner, ref TValue field, TValue value)
        where TOwner : class
    {
        if (EqualityComparer<TValue>.Default.Equals(field, value))
            return null;
        field = value;
        return owner;
    }
}
