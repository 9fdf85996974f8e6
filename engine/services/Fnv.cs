namespace Quarnby.Engine;

/// <summary>A hash that is the same on every machine and at every start, which <see cref="string.GetHashCode()"/> is not.</summary>
public static class Fnv
{
    private const uint Basis = 2166136261,
        Prime = 16777619;

    /// <summary>FNV-1a with 32 bits, over the text's UTF-16 units.</summary>
    public static uint Hash(ReadOnlySpan<char> text)
    {
        var hash = Basis;
        foreach (var unit in text)
            hash = unchecked((hash ^ unit) * Prime);
        return hash;
    }
}
