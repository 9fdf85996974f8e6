using System.Security.Cryptography;
using System.Text;

namespace Quarnby;

/// <summary>
/// The signature around a slot's JSON: "QBS1|", the Base64 of an HMAC-SHA256, "|", the JSON. A text whose signature is wrong
/// or missing is read all the same; the verdict only tells.
/// </summary>
public static class SaveEnvelope
{
    public const string Prefix = "QBS1|";

    private const string KeySetting = "save.signingKey";
    private static byte[]? s_key;

    public enum Verdict
    {
        Valid,
        NoEnvelope,
        Tampered,
    }

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => s_key = null;

    public static string Wrap(string json)
    {
        if (string.IsNullOrEmpty(json))
            return json;
        if (HasEnvelope(json))
            TryUnwrap(json, out json);
        return $"{Prefix}{ComputeSignature(json)}|{json}";
    }

    public static Verdict TryUnwrap(string raw, out string json)
    {
        json = raw;
        if (!HasEnvelope(raw))
            return Verdict.NoEnvelope;
        var bar = raw.IndexOf('|', Prefix.Length);
        json = raw[(bar < 0 ? Prefix.Length : bar + 1)..];
        if (bar < 0)
            return Verdict.Tampered;
        var signature = Encoding.UTF8.GetBytes(raw[Prefix.Length..bar]);
        return CryptographicOperations.FixedTimeEquals(signature, Encoding.UTF8.GetBytes(ComputeSignature(json)))
            ? Verdict.Valid
            : Verdict.Tampered;
    }

    public static bool HasEnvelope(string? raw) => raw is not null && raw.StartsWith(Prefix, StringComparison.Ordinal);

    private static string ComputeSignature(string json) => Convert.ToBase64String(HMACSHA256.HashData(Key, Encoding.UTF8.GetBytes(json)));

    /// <summary>Made once for each installation and kept among its settings, so that no copy of the program tells it.</summary>
    private static byte[] Key
    {
        get
        {
            if (s_key is not null)
                return s_key;
            s_key = new byte[32];
            if (Convert.TryFromBase64String(Prefs.GetText(KeySetting), s_key, out var length) && length == s_key.Length)
                return s_key;
            SecureRandom.Fill(s_key);
            Prefs.Keep(KeySetting, Convert.ToBase64String(s_key));
            return s_key;
        }
    }
}
