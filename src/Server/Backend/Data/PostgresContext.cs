namespace Marchwyn.Server.Backend.Data;

using Microsoft.EntityFrameworkCore;

internal sealed class PostgresContext(DbContextOptions<PostgresContext> options) : BackendContext(options)
{
    private static readonly CompiledQueries ModelQueries = new();

    public override CompiledQueries Queries => ModelQueries;

    protected override void OnModelCreating(ModelBuilder model)
    {
        base.OnModelCreating(model);
        model.Entity<Account>().Property(player => player.Id).HasIdentityOptions(startValue: Account.FirstId);
    }
}
