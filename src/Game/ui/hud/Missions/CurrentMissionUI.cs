namespace Marchwyn.UI;

/// <summary>Shows the task and the progress of the current tutorial mission.</summary>
public sealed class CurrentMissionUI : Component
{
    private const float FillSeconds = 1.5f;

    private Tween? fill;

    public Text MissionText { get; set; }
    public Text ProgressText { get; set; }
    public Image ProgressImage { get; set; }
    public Image MissionIcon { get; set; }

    protected override void Enabled()
    {
        MissionController.OnMissionCreated += Show;
        MissionController.OnMissionUpdate += Show;
        Show(MissionController.Instance.GetCurrentMission());
    }

    protected override void Disabled()
    {
        MissionController.OnMissionCreated -= Show;
        MissionController.OnMissionUpdate -= Show;
    }

    private void Show(Mission? mission)
    {
        fill?.Stop();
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
