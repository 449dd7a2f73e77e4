namespace Marchwyn.Server.Backend;

using Marchwyn.Server.Backend.Api;
using Marchwyn.Server.Backend.Data;
using Microsoft.EntityFrameworkCore;

/// <summary>Takes entries for the competition that the tuning file announces.</summary>
internal sealed class Competitions(
    BackendDatabase database,
    TuningFile tuning,
    [FromKeyedServices(BackendSetup.Clock)] TimeProvider time
)
{
    public async Task EnterAsync(BackendContext db, Account player, RequestForm form)
    {
        long start = tuning.GetNumber("CompetitionStartUnixTimestamp", 0);
        long now = time.GetUtcNow().ToUnixTimeSeconds();
        if (
            !tuning.HasKind("CompetitionType")
            || now < start
            || now > tuning.GetNumber("CompetitionEndUnixTimestamp", 0)
        )
            throw new RefusalException("no competition is running");

        var entry = new CompetitionEntry
        {
            PlayerId = player.Id,
            CompetitionStart = start,
            Hashtag = form.GetText("type", 64),
            Value = form.GetNumber("value", tuning.GetNumber("CompetitionTarget", 1), uint.MaxValue),
            Minutes = (int)form.GetNumber("minutes", 0, int.MaxValue),
        };
        bool hasEntered = await db.Entries.AnyAsync(old => old.PlayerId == player.Id && old.CompetitionStart == start);
        db.Entry(entry).State = hasEntered ? EntityState.Modified : EntityState.Added;
        await database.WriteAsync(db, () => db.SaveChangesAsync());
    }
}
