namespace Marchwyn.Server.Backend.Data;

using Microsoft.EntityFrameworkCore;

internal sealed class SqliteContext(DbContextOptions<SqliteContext> options) : BackendContext(options)
{
    private static readonly CompiledQueries ModelQueries = new();

    public override CompiledQueries Queries => ModelQueries;
}
