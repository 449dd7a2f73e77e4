namespace Marchwyn.Battlefield;

/// <summary>Destroys its object after a delay.</summary>
public sealed class DelayedDestroyGo : Component
{
    [PublicAPI]
    public void Init(float delay) => CallLater(nameof(DestroyGo), delay);

    public void DestroyGo() => Object.Destroy();
}
