namespace Marchwyn.Network;

/// <summary>
/// Answers each player's requests at most once a second, so that nobody can make this client exceed the server's message
/// limit. Requests that come sooner are not lost: they get one answer together when the second is over.
/// </summary>
/// <param name="owner">Runs the waiting routines, which end with it.</param>
/// <param name="answer">Takes the asking player's actor number.</param>
internal sealed class RequestThrottle(Component owner, Action<int> answer)
{
    private const float IntervalSeconds = 1;

    // for each player who was answered within the interval: whether he has asked again since
    private readonly Dictionary<int, bool> hasAskedAgain = [];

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
                yield return Wait.Seconds(IntervalSeconds);
            } while (hasAskedAgain[actor]);
        }
        finally
        {
            hasAskedAgain.Remove(actor);
        }
    }
}
