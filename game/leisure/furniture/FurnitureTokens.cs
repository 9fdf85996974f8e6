using System.Globalization;

namespace Quarnby;

/// <summary>What the layout and the storage string share: tokens of plain numbers with ":" between them.</summary>
internal static class FurnitureTokens
{
    /// <summary>False unless the token is exactly that many runs of digits, none above the largest.</summary>
    public static bool TryRead(ReadOnlySpan<char> token, Span<int> fields, int largest)
    {
        // The number parser would let a trailing NUL pass.
        if (token.Contains('\0') || token.Count(':') != fields.Length - 1)
            return false;
        var at = 0;
        foreach (var field in token.Split(':'))
        {
            if (!int.TryParse(token[field], NumberStyles.None, CultureInfo.InvariantCulture, out var value) || value > largest)
                return false;
            fields[at++] = value;
        }
        return true;
    }
}
