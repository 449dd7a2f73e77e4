namespace Marchwyn.Battlefield;

internal static class ParticleWatch
{
    private const float CheckSeconds = 0.5f;

    /// <summary>A routine that runs the action once the system and its children have no particles left.</summary>
    public static IEnumerator<Wait> UntilOver(ParticleSystem particles, Action action)
    {
        do yield return Wait.Seconds(CheckSeconds);
        while (particles.IsAlive);
        action();
    }
}
