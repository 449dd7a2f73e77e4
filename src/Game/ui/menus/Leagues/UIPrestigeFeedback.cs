namespace Marchwyn.UI;

/// <summary>Raises the prestige level, shows the new frame and closes itself.</summary>
public sealed class UIPrestigeFeedback : UIFeedbackPanelBase
{
    public SceneObject TransformPlayerAvatar { get; set; }
    public SceneObject GoPlayerAvatarFx { get; set; }
    public UIPrestigeLevel UiPrestigeLevel { get; set; }

    public IEnumerator<Wait> StartPrestigeUp()
    {
        LeagueDataController.TakePrestige();
        UiPrestigeLevel.SetPrestigeLevel(Level.PrestigeLevel, Level.PlayerLevel, false);
        TransformPlayerAvatar.LocalScale = Vector3.Zero;
        TransformPlayerAvatar.ScaleTo(1, 0.5f).Ease(Ease.OutBack);
        yield return Wait.Seconds(0.5f);
        UiPrestigeLevel.StartLevelUp(Level.PrestigeLevel, Level.PlayerLevel);
        GoPlayerAvatarFx.SetActive(true);
        yield return Wait.Seconds(3);
        ServerCommunicationController.Instance.UpdateUser("");
        ActionClose();
        LeagueDataController.Instance.RefreshLeagueData(true);
    }

    // the backend is told at the end, so the popup can't be left early
    public override void GoBack() { }

    protected override void Enabled() => StartRoutine(StartPrestigeUp());
}
