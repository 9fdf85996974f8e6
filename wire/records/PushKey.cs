namespace Quarnby.Wire;

/// <summary>The key of a new child: eight digits of time and twelve of chance, so that keys sort by age as plain texts.</summary>
public static class PushKey
{
    public const string Digits = "-0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ_abcdefghijklmnopqrstuvwxyz";
    public const int Length = 20;
    public const int ChanceDigits = Length - TimeDigits;

    private const int TimeDigits = 8;
    private const int BitsPerDigit = 6;

    /// <param name="chance"><see cref="ChanceDigits"/> random bytes.</param>
    public static string Make(long unixMilliseconds, ReadOnlySpan<byte> chance)
    {
        Span<char> key = stackalloc char[Length];
        for (var i = 0; i < TimeDigits; i++)
            key[TimeDigits - 1 - i] = Digits[(int)((unixMilliseconds >> (BitsPerDigit * i)) % Digits.Length)];
        for (var i = 0; i < ChanceDigits; i++)
            key[TimeDigits + i] = Digits[chance[i] % Digits.Length];
        return new(key);
    }

    /// <summary>The smallest key that sorts after this one.</summary>
    public static string After(string key)
    {
        var head = key.TrimEnd(Digits[^1]);
        var raised = Digits[Digits.IndexOf(head[^1]) + 1];
        return (head[..^1] + raised).PadRight(Length, Digits[0]);
    }

    /// <summary>When the key was made, in unix milliseconds; null for a text that is no such key.</summary>
    public static long? TimeOf(string key) =>
        key.Length == Length && key.All(Digits.Contains)
            ? key.Take(TimeDigits).Aggregate(0L, static (time, digit) => (time << BitsPerDigit) + Digits.IndexOf(digit))
            : null;
}
