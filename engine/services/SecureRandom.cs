using System.Security.Cryptography;

namespace Quarnby.Engine;

/// <summary>Chance that nobody can foresee, for keys, ids and games played for money. <see cref="Chance"/> won't do for those.</summary>
public static class SecureRandom
{
    private static Action<Span<byte>> s_source = RandomNumberGenerator.Fill;

    public static void Fill(Span<byte> bytes) => s_source(bytes);

    public static byte[] Bytes(int count)
    {
        var bytes = new byte[count];
        Fill(bytes);
        return bytes;
    }

    /// <summary>For a test that wants to know what comes, until it disposes of the answer.</summary>
    public static IDisposable Replace(Action<Span<byte>> source)
    {
        var replaced = new Replaced(s_source);
        s_source = source;
        return replaced;
    }

    private sealed class Replaced(Action<Span<byte>> source) : IDisposable
    {
        public void Dispose() => s_source = source;
    }
}
