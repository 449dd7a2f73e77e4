namespace Marchwyn.UI;

/// <summary>Shows the task and the progress of the current tutorial mission.</summary>
public sealed class CurrentMissionUI : Component
{
    private const float FillSeconds = 1.5f;
    private const float FadeSeconds = 0.3f;

    private Tween? fill;
    private Tween? fade;

    /// <summary>Invisible between two missions.</summary>
    public CanvasGroup Panel { get; set; }
    public Text MissionText { get; set; }
    public Text ProgressText { get; set; }
    public Image ProgressImage { get; set; }
    public Image MissionIcon { get; set; }

    protected override void Enabled()
    {
        MissionController.OnMissionCreated += Show;
        MissionController.OnMissionUpdate += Show;
        MissionController.OnMissionComplete += HandleOnMissionComplete;
        Show(MissionController.Instance.GetCurrentMission());
    }

    protected override void Disabled()
    {
        MissionController.OnMissionCreated -= Show;
        MissionController.OnMissionUpdate -= Show;
        MissionController.OnMissionComplete -= HandleOnMissionComplete;
    }

    private void HandleOnMissionComplete(Mission mission)
    {
        fade?.Stop();
        fade = Panel.FadeTo(0, FadeSeconds).OnEnd(() => Show(null));
    }

    private void Show(Mission? mission)
    {
        fill?.Stop();
        fade?.Stop();
        Panel.Alpha = mission is null ? 0 : 1;
        MissionIcon.IsEnabled = mission is { TargetValue: > 0 };
        if (mission is not { TargetValue: > 0 })
        {
            MissionText.Value = ProgressText.Value = "";
            ProgressImage.Fill = 0;
            return;
        }
        ProgressText.Value = $"{mission.CurrentValue} / {mission.TargetValue}";
        MissionText.Value = Helpers.GetLocalizedString(mission.DescriptionKey);
        fill = ProgressImage.FillTo((float)mission.CurrentValue / mission.TargetValue, FillSeconds);
        MissionIcon.Sprite = World.Current.Sprites.FindOptional(
            $"MissionIcons/Mission_{mission.MissionID.ToUpperInvariant()}"
        );
        MissionIcon.IsEnabled = MissionIcon.Sprite is not null;
    }
}
