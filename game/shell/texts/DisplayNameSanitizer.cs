using System.Globalization;
using System.Text;

namespace Quarnby;

/// <summary>Tidies the names that players type.</summary>
public static class DisplayNameSanitizer
{
    /// <summary>Drops invisible characters and makes every gap one space. A length of 0 is no limit.</summary>
    public static string Clean(string? raw, int maxLength)
    {
        var name = new StringBuilder();
        foreach (var c in raw ?? "")
        {
            if (char.IsControl(c) || char.GetUnicodeCategory(c) == UnicodeCategory.Format)
                continue;
            if (!char.IsWhiteSpace(c))
                name.Append(c);
            else if (name.Length > 0 && name[^1] != ' ')
                name.Append(' ');
        }
        var clean = name.ToString().TrimEnd(' ');
        return maxLength > 0 ? clean.Cut(maxLength) : clean;
    }
}
