namespace Marchwyn.Profile;

/// <summary>League points that the backend has not confirmed yet. They are saved for each server.</summary>
/// <param name="Booking">Names the booking under way. It is repeated with it, so that it counts once.</param>
/// <param name="Score">The points of that booking; 0 if there is none.</param>
/// <param name="Queued">Points that wait for it: the backend remembers only a player's last booking.</param>
internal readonly record struct PendingScore(string Booking, int Score, long Queued)
{
    private const int MaxScore = 100_000;

    public static string Key => BackendAddress.GetKey("PendingLeagueScore");

    public static PendingScore Current
    {
        get
        {
            var record = JSONObject.Parse(Preferences.GetText(Key)) ?? new JSONObject();
            return new(record.GetText("booking"), record.GetInt("score"), record.GetLong("queued"));
        }
    }

    public static void Add(int points) => Save(Current with { Queued = Current.Queued + points });

    /// <summary>Strikes off the booking under way.</summary>
    public static void Confirm() => Save(new("", 0, Current.Queued));

    private static void Save(PendingScore pending)
    {
        if (pending is { Score: <= 0, Queued: > 0 })
        {
            int score = (int)Math.Min(pending.Queued, MaxScore);
            pending = new(Guid.NewGuid().ToString("N"), score, pending.Queued - score);
        }
        var record = new JSONObject
        {
            ["booking"] = pending.Booking,
            ["score"] = pending.Score,
            ["queued"] = pending.Queued,
        };
        SaveController.Commit(() => Preferences.Set(Key, record.ToText()));
    }
}
