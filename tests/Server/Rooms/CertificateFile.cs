/*
 * Makes a short-lived self-signed certificate and writes it with its private key to a temporary
 * PEM file. Options tells a server where that file is, while Certificate gives a test the same
 * identity for a TLS client of its own.
 */
namespace Marchwyn.Tests.Server;

using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

/// <summary>A certificate with which servers trust each other.</summary>
internal sealed class CertificateFile : IDisposable
{
    private readonly string path = Path.GetTempFileName();

    public CertificateFile()
    {
        using var key = ECDsa.Create();
        var request = new CertificateRequest("CN=server", key, HashAlgorithmName.SHA256);
        Certificate = request.CreateSelfSigned(DateTimeOffset.Now.AddDays(-1), DateTimeOffset.Now.AddDays(1));
        File.WriteAllLines(path, [key.ExportPkcs8PrivateKeyPem(), Certificate.ExportCertificatePem()]);
    }

    public X509Certificate2 Certificate { get; }

    public string[] Options => [$"--clusterCertificate={path}", "--clusterAddress=127.0.0.1"];

    public void Dispose()
    {
        Certificate.Dispose();
        File.Delete(path);
    }
}
