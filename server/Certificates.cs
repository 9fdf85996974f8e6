using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Quarnby.Server;

internal static class Certificates
{
    private const string FileName = "certificate.pfx";

    /// <summary>The operator's certificate, or the server's own, which is made once: its fingerprint is part of the address.</summary>
    public static X509Certificate2 Load(ServerOptions options)
    {
        var path = options.Certificate ?? Path.Combine(options.DataFolder, FileName);
        if (options.Certificate is null && !File.Exists(path))
            Make(path);
        return X509CertificateLoader.LoadPkcs12FromFile(path, password: null);
    }

    private static void Make(string path)
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var now = DateTimeOffset.UtcNow;
        var request = new CertificateRequest("CN=Quarnby server", key, HashAlgorithmName.SHA256);
        using var certificate = request.CreateSelfSigned(now.AddDays(-1), now.AddYears(50));

        using (var file = PrivateFile.Create(path + ".new"))
            file.Write(certificate.Export(X509ContentType.Pkcs12));
        File.Move(path + ".new", path);
    }
}
