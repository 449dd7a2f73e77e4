/*
 * Keeps a world marker in step with the live mission. Enabling subscribes to the mission events
 * and then replays the current mission's data once, so a marker enabled in mid-mission catches up.
 * The start and goat events and SetVisible lead to Refresh, which weighs the remembered mission
 * type, the visibility flag, the player's level and the goat's identity.
 */
namespace Marchwyn.LiveMission;

/// <summary>Shows a new player an object that matters in the current live mission.</summary>
public sealed class LiveMissionHelper : WorldMarker
{
    /// <summary>Players above this level need no markers.</summary>
    public const int MaxPlayerLevel = 3;

    private LiveMissionType currentliveMissionType;

    /// <summary>The missions during which the marker shows.</summary>
    public List<LiveMissionType> LiveMissionType { get; set; } = [];

    public bool CanShowHelperObject() => Level.PlayerLevel <= MaxPlayerLevel;

    public bool IsLiveMissionActive() => LiveMissionType.Contains(currentliveMissionType);

    /// <summary>Sets whether the target object is visible.</summary>
    public void SetVisible(bool visible)
    {
        ObjectIsVisible = visible;
        // a pooled object may report before its marker is created
        if (Object.IsActive)
            Refresh();
    }

    protected override void Enabled()
    {
        // Above the level nothing is subscribed; a player who rises past it later is stopped by
        // the same check in Refresh.
        if (!CanShowHelperObject())
            return;
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        LiveMissionGoldenGoat.OnPlayerBecomeGoldenGoat += HandleOnPlayerBecomeGoldenGoat;
        HandleOnLiveMissionStarted(LiveMissionController.Instance.GetCurrentLiveMissionData());
    }

    protected override void Disabled()
    {
        Hide();
        // Removing a handler that was never added does nothing, so this also suits a player whom
        // Enabled turned away.
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        LiveMissionGoldenGoat.OnPlayerBecomeGoldenGoat -= HandleOnPlayerBecomeGoldenGoat;
    }

    private void Refresh()
    {
        // The goat's own player gets no marker; the goat event calls Refresh because this answer
        // changes when the role passes on.
        bool isOwnGoat =
            LiveMissionController.Instance.CurrentLiveMission is LiveMissionGoldenGoat goat
            && goat.CurrentGoldGoatPlayerId == Multiplayer.Client.LocalPlayer.Actor;
        if (ObjectIsVisible && CanShowHelperObject() && IsLiveMissionActive() && !isOwnGoat)
            Show($"LiveMissionHelper.{currentliveMissionType}");
        else
            Hide();
    }

    private void HandleOnLiveMissionStarted(LiveMissionData mission)
    {
        currentliveMissionType = mission.LiveMissionType;
        Refresh();
    }

    private void HandleOnLiveMissionFinished(string winnerName, int winnerID)
    {
        // Without this reset, a later SetVisible would show the marker of the finished mission
        // again.
        currentliveMissionType = default;
        Hide();
    }

    private void HandleOnPlayerBecomeGoldenGoat(int newGoldenGoatId, int oldGoldenGoatId) => Refresh();
}
