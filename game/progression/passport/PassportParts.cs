namespace Quarnby;

/// <summary>Finds the rows, sections or cards that a layout has placed, and copies the template for those it hasn't.</summary>
internal static class PassportParts
{
    /// <summary>
    /// One part for each id, in their order. The template counts as the first unless it says otherwise; what is placed twice,
    /// or for no id, is switched off. Copies are made only where a layout arranges them.
    /// </summary>
    public static List<(T Part, int Index, bool IsCopy)> Place<T>(
        Node within,
        T template,
        string prefix,
        string[] ids,
        Func<T, int> indexOf
    )
        where T : Component
    {
        var placed = new T?[ids.Length];
        foreach (var part in within.GetAllInChildren<T>(evenInactive: true))
        {
            var index = indexOf(part) is var own && own < 0 && part == template ? 0 : own;
            if ((uint)index < ids.Length && placed[index] is null)
                placed[index] = part;
            else
                part.Node.IsActive = false;
        }

        var parts = new List<(T, int, bool)>(ids.Length);
        for (var i = 0; i < ids.Length; i++)
        {
            if (placed[i] is { } part)
                parts.Add((part, i, false));
            else if (template.Node.Parent?.Get<Layout>() is not null)
                parts.Add((CopyOf(template, prefix + ids[i]), i, true));
            else
                Log.Warning($"[Passport] В макете нет {prefix}{ids[i]}.", template);
        }
        return parts;
    }

    private static T CopyOf<T>(T template, string name)
        where T : Component
    {
        var copy = template.Node.Copy(template.Node.Parent);
        (copy.Name, copy.IsActive) = (name, true);
        return copy.Get<T>()!;
    }
}
