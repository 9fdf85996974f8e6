using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Quarnby.Wire;

/// <summary>Where a server is, as people pass it on: <c>host</c>, <c>host:port</c> or <c>host:port#fingerprint</c>.</summary>
/// <param name="Fingerprint">The SHA-256 of the only certificate to accept. Without one, the system must trust the certificate.</param>
public sealed record ServerAddress(string Host, int Port = ServerAddress.DefaultPort, string? Fingerprint = null)
{
    public const int DefaultPort = 7480;
    public const string Path = "/link";

    /// <summary>Begins the line with which a started server prints its address.</summary>
    public const string Announcement = "Games connect to ";

    internal bool IsLoopback => Host == "localhost" || (IPAddress.TryParse(Host, out var address) && IPAddress.IsLoopback(address));

    /// <summary>Nothing leaves this computer unencrypted.</summary>
    internal bool UsesTls => !IsLoopback || Fingerprint is not null;

    public Uri Uri => new($"{(UsesTls ? "wss" : "ws")}://{Host}:{Port}{Path}");

    public static string FingerprintOf(X509Certificate certificate) =>
        Convert.ToHexStringLower(certificate.GetCertHash(HashAlgorithmName.SHA256));

    /// <param name="text">Also the whole line that the server printed.</param>
    public static bool TryParse(string? text, [NotNullWhen(true)] out ServerAddress? address)
    {
        address = null;
        text = text?.Trim() ?? "";
        if (text.StartsWith(Announcement, StringComparison.OrdinalIgnoreCase))
            text = text[Announcement.Length..].TrimStart();
        if (!Uri.TryCreate($"quarnby://{text}", UriKind.Absolute, out var uri))
            return false;
        if (uri is not { Host.Length: > 0, PathAndQuery: "/", UserInfo: "", Port: not 0 })
            return false;
        // Our own scheme also takes hosts such as "10.0..1", of which no web address can be made.
        if (uri.HostNameType is not (UriHostNameType.Dns or UriHostNameType.IPv4 or UriHostNameType.IPv6))
            return false;
        var fingerprint = uri.Fragment.Length > 0 ? uri.Fragment[1..].ToLowerInvariant() : null;
        if (fingerprint is not null && (fingerprint.Length != 2 * SHA256.HashSizeInBytes || !fingerprint.All(char.IsAsciiHexDigit)))
            return false;
        address = new(uri.Host.ToLowerInvariant(), uri.Port < 0 ? DefaultPort : uri.Port, fingerprint);
        return true;
    }

    public override string ToString() => Fingerprint is null ? $"{Host}:{Port}" : $"{Host}:{Port}#{Fingerprint}";
}
