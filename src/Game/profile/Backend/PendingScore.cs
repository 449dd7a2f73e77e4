namespace Marchwyn.Profile;

/// <summary>
/// The league points on their way to the backend. They are saved for each server and sent again until it has booked
/// them. All others wait in <see cref="GameController.UnbookedLeaguePoints"/>, because the backend remembers only a
/// player's last booking.
/// </summary>
/// <param name="Booking">Names the booking. It is repeated with it, so that it counts once.</param>
/// <param name="Score">0 if there is none under way.</param>
internal readonly record struct PendingScore(string Booking, int Score)
{
    private const int MaxScore = 100_000;

    public static string Key => BackendAddress.GetKey("PendingLeagueScore");

    public static PendingScore Current => new(Record.GetText("booking"), Record.GetInt("score"));

    private static JSONObject Record => JSONObject.Parse(Preferences.GetText(Key)) ?? new JSONObject();

    /// <summary>Starts a booking with these points, or lets them wait for the one under way.</summary>
    public static void Add(int points) =>
        SaveController.Commit(() =>
        {
            var game = GameController.Instance;
            game.AddUnbookedPoints(points);
            if (Current.Score > 0)
                return;
            int score = (int)Math.Min(game.UnbookedLeaguePoints, MaxScore);
            game.AddUnbookedPoints(-score);
            var record = new JSONObject { ["booking"] = Guid.NewGuid().ToString("N"), ["score"] = score };
            Preferences.SetRecord(Key, record);
        });

    /// <summary>Strikes off the booking under way, and books what waited for it.</summary>
    public static void Confirm() =>
        SaveController.Commit(static () =>
        {
            // earlier versions kept the waiting points here
            GameController.Instance.AddUnbookedPoints(Record.GetLong("queued"));
            Preferences.Delete(Key);
            GameController.Instance.BookPendingPoints();
        });
}
