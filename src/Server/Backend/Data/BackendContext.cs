namespace Marchwyn.Server.Backend.Data;

using Microsoft.EntityFrameworkCore;

/// <summary>The backend's tables. Each kind of database has a subclass, because each has its own migrations.</summary>
internal abstract class BackendContext(DbContextOptions options) : DbContext(options)
{
    public abstract CompiledQueries Queries { get; }

    public DbSet<Account> Players => Set<Account>();
    public DbSet<LeagueGroup> Groups => Set<LeagueGroup>();
    public DbSet<Seat> Seats => Set<Seat>();
    public DbSet<Friendship> Friendships => Set<Friendship>();
    public DbSet<Gift> Gifts => Set<Gift>();
    public DbSet<CompetitionEntry> Entries => Set<CompetitionEntry>();
    public DbSet<SavedClock> Clocks => Set<SavedClock>();

    protected override void OnModelCreating(ModelBuilder model)
    {
        var players = model.Entity<Account>().ToTable("players");
        players.HasIndex(player => player.PasswordDigest).IsUnique();
        players.HasIndex(player => player.RoomsId);
        players.HasIndex(player => player.Name);

        model
            .Entity<LeagueGroup>()
            .ToTable("groups")
            .HasIndex(group => new { group.Stage, group.Start })
            .HasFilter("\"Bots\" > 0");

        var seats = model.Entity<Seat>().ToTable("seats");
        seats.HasKey(seat => new { seat.GroupId, seat.PlayerId });
        seats.HasIndex(seat => new { seat.PlayerId, seat.IsResultSaved });
        // older servers on the same database know the two columns by these names
        seats.Property(seat => seat.IsResultSaved).HasColumnName("IsResultSent");
        seats.HasIndex(seat => seat.PlayerId).IsUnique().HasFilter("\"Outcome\" = 0");

        model
            .Entity<Friendship>()
            .ToTable("friendships")
            .HasIndex(pair => new { pair.FirstId, pair.SecondId })
            .IsUnique();
        var gifts = model.Entity<Gift>().ToTable("gifts");
        gifts.HasIndex(gift => gift.PlayerId);
        gifts.Property(gift => gift.IsSaved).HasColumnName("IsSent");
        model
            .Entity<CompetitionEntry>()
            .ToTable("entries")
            .HasKey(entry => new { entry.PlayerId, entry.CompetitionStart });
        model.Entity<SavedClock>().ToTable("clock").Property(clock => clock.Id).ValueGeneratedNever();
    }
}
