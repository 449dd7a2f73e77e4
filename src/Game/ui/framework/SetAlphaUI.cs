namespace Marchwyn.UI;

/// <summary>Fades a swarm's labels in.</summary>
public sealed partial class SetAlphaUI : Component
{
    public void FadeInUI()
    {
    }
}
