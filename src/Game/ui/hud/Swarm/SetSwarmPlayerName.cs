namespace Marchwyn.UI;

/// <summary>The name above a swarm.</summary>
public sealed class SetSwarmPlayerName : Component
{
    public void SetPlayerName(string playername) =>
        Get<Text>()?.Value = Helpers.GetPlayerNameWithoutId(playername) ?? "";

    protected override void Enabled() => Player.OnPlayerNameChanged += HandleOnPlayerNameChanged;

    protected override void Disabled() => Player.OnPlayerNameChanged -= HandleOnPlayerNameChanged;

    // the player chooses a name during a tutorial match
    private void HandleOnPlayerNameChanged(string playerName)
    {
        if (TutorialController.Instance.IsInTutorial)
            Get<Text>()?.Value = playerName;
    }
}
