namespace Marchwyn.Server.Cluster;

using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Orleans.Configuration;
using Orleans.Connections.Security;

/// <summary>
/// Encrypts the connections between servers, and lets in only those whose certificate is trusted. One PEM file holds
/// the server's key, its certificate, and after that the certificates that it trusts.
/// </summary>
internal static class ClusterCertificate
{
    public static void Use(ISiloBuilder silo, string file)
    {
        var own = Load(file);
        silo.Services.AddOptions<SiloConnectionOptions>()
            .Configure<ThrottledLog>(
                (connections, log) =>
                {
                    var tls = new TlsOptions
                    {
                        LocalCertificate = own,
                        RemoteCertificateMode = RemoteCertificateMode.RequireCertificate,
                        ClientCertificateMode = RemoteCertificateMode.RequireCertificate,
                        RemoteCertificateValidation = (certificate, _, _) => IsTrusted(certificate, file, log),
                    };
                    connections.ConfigureSiloInboundConnection(connection => connection.UseServerTls(tls));
                    connections.ConfigureSiloOutboundConnection(connection => connection.UseClientTls(tls));
                }
            );
    }

    private static X509Certificate2 Load(string file)
    {
        try
        {
            using var certificate = X509Certificate2.CreateFromPemFile(file);
            // Windows can't use a key that has never been stored
            return X509CertificateLoader.LoadPkcs12(certificate.Export(X509ContentType.Pkcs12), null);
        }
        catch (Exception exception)
            when (exception is CryptographicException or IOException or UnauthorizedAccessException)
        {
            throw new ServerStartupException($"{file}: expected a key and a certificate: {exception.Message}");
        }
    }

    /// <summary>
    /// Reads the file each time, so that a server can be added or removed while the others run. Addresses are not
    /// compared: whoever has the key is a server.
    /// </summary>
    private static bool IsTrusted(X509Certificate2 certificate, string file, ThrottledLog log)
    {
        using var chain = new X509Chain();
        chain.ChainPolicy.TrustMode = X509ChainTrustMode.CustomRootTrust;
        chain.ChainPolicy.CustomTrustStore.ImportFromPemFile(file);
        chain.ChainPolicy.RevocationMode = X509RevocationMode.NoCheck;
        chain.ChainPolicy.DisableCertificateDownloads = true;
        bool isTrusted = chain.Build(certificate);
        if (!isTrusted)
        {
            var reasons = chain.ChainStatus.Select(status => status.Status);
            log.Write($"refused a server with the certificate {certificate.Thumbprint}: {string.Join(", ", reasons)}");
        }
        return isTrusted;
    }
}
