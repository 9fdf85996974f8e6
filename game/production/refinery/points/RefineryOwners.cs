namespace Quarnby;

internal static class RefineryOwners
{
    /// <summary>The refinery or hub above a part of the plant. Without one, a warning says what won't work.</summary>
    public static T? FindOwner<T>(this Component part, string consequence)
        where T : Component
    {
        var owner = part.Node.GetInParents<T>();
        if (owner is null)
            Log.Warning($"[{part.GetType().Name}] Не найден {typeof(T).Name} — {consequence}.", part);
        return owner;
    }
}
