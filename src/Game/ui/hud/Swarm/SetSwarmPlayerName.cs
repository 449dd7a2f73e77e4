namespace Marchwyn.UI;

/// <summary>The name above a swarm.</summary>
public sealed class SetSwarmPlayerName : Component
{
    public void SetPlayerName(string playername)
    {
        if (Get<Text>() is { } label)
            label.Value = Helpers.GetPlayerNameWithoutId(playername) ?? "";
    }
}
