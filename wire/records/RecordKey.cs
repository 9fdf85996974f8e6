using System.Buffers;

namespace Quarnby.Wire;

/// <summary>One step of a path in the database.</summary>
public static class RecordKey
{
    public const int MaxLength = 64;

    private static readonly SearchValues<char> Forbidden = SearchValues.Create("/.#$[]");

    public static bool IsValid(string? key) =>
        key is { Length: > 0 and <= MaxLength } && !key.ContainsAny(Forbidden) && !key.Any(char.IsControl);
}
