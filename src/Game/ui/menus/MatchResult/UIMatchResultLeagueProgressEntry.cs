namespace Marchwyn.UI;

/// <summary>A row of the result screen's league table. The match's points fly into the player's own.</summary>
public sealed class UIMatchResultLeagueProgressEntry : Component
{
    private const float FlightSeconds = 1;
    private const float LandedAfterSeconds = 1.7f;
    private const float PunchSeconds = 0.4f;

    private static readonly Vector3 PointsPunch = new(0.1f);

    public static event Action? OnGameToLeaguePointsAnimationFinished;

    private string leaguePointsString = "0";
    private Tween? scaleTweener;
    private bool isOwnPlayer;
    private UIRewardAnimation? flight;

    // the background of even rows, of odd rows, and of the player's
    public Color Index1Color { get; set; }
    public Color Index2Color { get; set; }
    public Color IndexOwnPlayerColor { get; set; }

    public Image Background { get; set; }
    public Text LeagueRangText { get; set; }
    public Text LeaguePlayerNameText { get; set; }
    public Text LeaguePointsText { get; set; }

    /// <summary>A template with a <see cref="UIRewardAnimation"/>.</summary>
    public Template FlyingPoints { get; set; }

    /// <summary>The frame of the player's own row.</summary>
    public SceneObject OwnMark { get; set; }

    /// <param name="rang">The position in the table, from 0.</param>
    public void Init(LeaguePlayer? leaguePlayer, bool ownPlayer, int rang)
    {
        isOwnPlayer = ownPlayer;
        Background.Color =
            ownPlayer ? IndexOwnPlayerColor
            : rang % 2 == 0 ? Index1Color
            : Index2Color;
        OwnMark.SetActive(ownPlayer);
        LeagueRangText.Value = $"{rang + 1}.";
        LeaguePlayerNameText.Value = leaguePlayer?.PlayerName ?? "-";
        LeaguePointsText.Value = leaguePointsString = $"{leaguePlayer?.Score ?? 0}";
    }

    public void TriggerPointAnimation() => StartRoutine(AddPoints());

    protected override void Enabled() =>
        UIMatchResultLiveMission.OnInitMatchResultLeagueFinished += HandleOnInitMatchResultLeagueFinished;

    protected override void Disabled()
    {
        UIMatchResultLiveMission.OnInitMatchResultLeagueFinished -= HandleOnInitMatchResultLeagueFinished;
        // the flight is not part of the result's scene, and would go on over the next screen
        if (flight.Exists())
            flight.DestroyFx();
    }

    private void HandleOnInitMatchResultLeagueFinished()
    {
        if (isOwnPlayer)
            TriggerPointAnimation();
    }

    private IEnumerator<Wait> AddPoints()
    {
        uint gamePoints = GameController.Instance.LeaguePointsToAddToUser;
        if (gamePoints > 0)
        {
            flight = FlyingPoints.Create<UIRewardAnimation>(parent: MainUIController.Instance.Object);
            flight.Object.Position = UiTweenTargetController.GetTweenTargetPosition(
                UiTweenTarget.TweenTargetType.GamePoints
            );
            flight.InitAnimation(LeaguePointsText.Object.Position, FlightSeconds, true, 1, false);
            yield return Wait.Seconds(LandedAfterSeconds);
            LeaguePointsText.Value = leaguePointsString += $"<color=#89D76B> +{gamePoints}</color>";
            scaleTweener?.Complete();
            scaleTweener = LeaguePointsText.Object.PunchScale(PointsPunch, PunchSeconds);
        }
        OnGameToLeaguePointsAnimationFinished?.Invoke();
    }
}
