namespace Marchwyn.Network;

/// <summary>
/// Answers each player's requests at most once per interval, so that nobody can make this client exceed the server's
/// message limit. Requests that come sooner are not lost: they get one answer together when the interval is over.
/// A player who keeps asking is soon answered only every fifth interval.
/// </summary>
/// <param name="owner">Runs the waiting routines, which end with it.</param>
/// <param name="answer">Takes the asking player's actor number.</param>
internal sealed class RequestThrottle(Component owner, float intervalSeconds, Action<int> answer)
{
    private const int LongestPause = 5;
    private const int QuickAnswers = 2;

    // for each player who was answered within the interval: whether he has asked again since
    private readonly Dictionary<int, bool> hasAskedAgain = [];

    // for each player: when his answers so far would have come with the longest pauses
    private readonly Dictionary<int, double> dueTimes = [];

    public void Request(int actor)
    {
        if (hasAskedAgain.ContainsKey(actor))
            hasAskedAgain[actor] = true;
        else
            owner.StartRoutine(Answer(actor));
    }

    private IEnumerator<Wait> Answer(int actor)
    {
        try
        {
            do
            {
                hasAskedAgain[actor] = false;
                answer(actor);
                yield return Wait.Seconds(NextPause(actor));
            } while (hasAskedAgain[actor]);
        }
        finally
        {
            hasAskedAgain.Remove(actor);
        }
    }

    private float NextPause(int actor)
    {
        float longest = LongestPause * intervalSeconds;
        double debt = Math.Max(0, dueTimes.GetValueOrDefault(actor) - Time.ExactNow) + longest;
        dueTimes[actor] = Time.ExactNow + debt;
        return Math.Clamp((float)debt - (QuickAnswers * longest), intervalSeconds, longest);
    }
}
