using Marchwyn.Tests.Server.Backend;
using Xunit;

[assembly: AssemblyFixture(typeof(PostgresFixture))]

namespace Marchwyn.Tests.Server.Backend;

/// <summary>
/// Stops PostgreSQL after the last test. Left to the end of the process, the deletion of its many files would look like a
/// thread that hangs, and the test runner fails those.
/// </summary>
public sealed class PostgresFixture : IDisposable
{
    public void Dispose() => PostgresServer.Stop();
}
