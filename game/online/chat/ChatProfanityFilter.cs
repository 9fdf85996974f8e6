namespace Quarnby;

/// <summary>Masks obscene Russian and English stems in what players write, also inside words.</summary>
public static class ChatProfanityFilter
{
    private const char Mask = '*';

    /// <summary>Ordinary words hold these too ("страхуй", "колебание", "saltwater"), so they count only where a word begins.</summary>
    private static readonly string[] AtWordStart = "хуй ебал ебан ебат блять пидар сука twat".Split(' ');

    private static readonly string[] Roots =
    [
        .. AtWordStart,
        .. "нахуй хуев хуёв хуес хуил хуит хуяр хуяч охуе охуи нихуя дохуя нахуя пизд пизж ебуч еблан заеб заёб наеб".Split(' '),
        .. "уеб выеб поеб доеб проеб съеб отъеб долбоеб бляд мудак мудил мудоз пидор гандон залуп шлюх дроч говн сучар".Split(' '),
        .. "fuck shit bitch cunt asshole bastard whore slut wanker nigger nigga faggot pussy".Split(' '),
    ];

    /// <summary>The text itself when there is nothing to mask; never of another length.</summary>
    public static string Censor(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return "";
        var lower = text.ToLowerInvariant();
        char[]? masked = null;
        foreach (var root in Roots)
        {
            for (var at = Find(lower, root, 0); at >= 0; at = Find(lower, root, at + root.Length))
                (masked ??= text.ToCharArray()).AsSpan(at, root.Length).Fill(Mask);
        }
        return masked is null ? text : new(masked);
    }

    public static bool ContainsProfanity(string? text) =>
        text?.ToLowerInvariant() is { } lower && Array.Exists(Roots, root => Find(lower, root, 0) >= 0);

    private static int Find(string lower, string root, int from)
    {
        var at = lower.IndexOf(root, from, StringComparison.Ordinal);
        while (at > 0 && char.IsLetter(lower[at - 1]) && AtWordStart.Contains(root))
            at = lower.IndexOf(root, at + 1, StringComparison.Ordinal);
        return at;
    }
}
