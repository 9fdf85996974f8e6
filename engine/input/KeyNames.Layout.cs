namespace Quarnby.Engine;

// Keys are taken by their place, so what is printed there depends on the keyboard. Nothing tells that but the layout that the player types with.
public static partial class KeyNames
{
    private const string American = "`-=qwertyuiop[]\\asdfghjkl;'zxcvbnm,./",
        AmericanWithShift = "~_+QWERTYUIOP{}|ASDFGHJKL:\"ZXCVBNM<>?";

    private static readonly Dictionary<Key, string> Printed = [];

    /// <summary>
    /// The keys whose print differs between keyboards, row by row. Digits stand on all, even where they need Shift.
    /// </summary>
    internal static IReadOnlyList<Key> Varying { get; } =
    [
        Key.Backquote,
        Key.Minus,
        Key.Equal,
        .. LettersOf("QWERTYUIOP"),
        Key.LeftBracket,
        Key.RightBracket,
        Key.Backslash,
        .. LettersOf("ASDFGHJKL"),
        Key.Semicolon,
        Key.Quote,
        .. LettersOf("ZXCVBNM"),
        Key.Comma,
        Key.Period,
        Key.Slash,
    ];

    /// <summary>
    /// What <see cref="Varying"/> keys write, alone and with Shift; a blank where the system doesn't tell, as X and Wayland don't for an
    /// accent that waits for its letter.
    /// </summary>
    internal static void Follow(string plain, string withShift)
    {
        // A keyboard for Cyrillic, Greek or Arabic has Latin letters too, and they are what a player looks for: he switches between the
        // scripts, his caps don't. So they stay as the last Latin layout had them, at first the American one.
        if (!plain.Any(char.IsAsciiLetterLower))
            return;
        Printed.Clear();
        for (var i = 0; i < Varying.Count; i++)
            Printed[Varying[i]] = PrintOf(plain[i], withShift[i]);
        foreach (var key in Varying)
            if (Printed[key] == "")
                Printed[key] = AccentOn(key);
        if (Printed[Key.Minus] == "ß")
            FollowGerman();
    }

    internal static void TellChanged() => Changed.Raise();

    /// <summary>Letters are printed large, signs as they are written without Shift.</summary>
    private static string PrintOf(char plain, char withShift) =>
        (plain, withShift) switch
        {
            (' ', _) => "",
            ('-', _) => "−",
            ('=', '+') => "+",
            // Too small to be seen alone.
            (',' or '.', _) => $"{plain}{withShift}",
            _ => (char.IsUpper(withShift) ? withShift : plain).ToString(),
        };

    /// <summary>The accents that aren't told, as the keyboards of Europe and America have them. Their other keys tell which one it is.</summary>
    private static string AccentOn(Key key) =>
        key switch
        {
            Key.Backquote => "^",
            Key.Equal => Printed[Key.Minus] == "'" ? "^" : "´",
            Key.LeftBracket when Printed[Key.Q] == "A" => "^",
            Key.LeftBracket => Printed[Key.Backslash] == "Ç" ? "`" : "´",
            Key.RightBracket => Printed[Key.LeftBracket] == "+" ? "´" : "¨",
            Key.Backslash => Printed[Key.LeftBracket] == "+" ? "~" : "¨",
            _ => "",
        };

    /// <summary>German keyboards have words of their own on other keys.</summary>
    private static void FollowGerman()
    {
        Printed[Key.LeftControl] = Printed[Key.RightControl] = "Strg";
        Printed[Key.Delete] = "Entf";
        Printed[Key.PageUp] = "Bild ↑";
        Printed[Key.PageDown] = "Bild ↓";
    }

    private static IEnumerable<Key> LettersOf(string row) => row.Select(static letter => Key.A + (letter - 'A'));

    [AtStart(StartStage.Clean)]
    private static void Reset() => Follow(American, AmericanWithShift);
}
