/*
 * Fills one cell of a ranking with a player, or with a waiting text when the place is free.
 * InitAll pairs the cells with the rows of a league by index, derives a state for each and passes
 * both to Init, which resets what an earlier celebration changed. Highlight is a separate step for
 * a cell that is already filled: it pulses the cell and then runs ShowReward, timed so that the
 * two follow each other. Several texts and the figure are optional, so layouts without them can
 * share this code.
 */
namespace Marchwyn.UI;

using LeaguePlayerState = LeagueDataController.LeaguePlayerState;

/// <summary>One place of a ranking: its player, his progress and the reward.</summary>
public sealed class UILeagueGridEntry : Component
{
    internal const int AdvancingPlaces = 3;
    private const float PulseSeconds = 0.5f;
    private const float FlightSeconds = 1.7f;

    // in world units
    private static readonly Vector3 FlightStartOffset = new(0, 6, 0);
    private static readonly Vector3 FlightEnd = new(60, 30, 0);

    public Image StateImage { get; set; }
    public Image FillBarImage { get; set; }
    public Image RankImage { get; set; }
    public Image OwnPlayerImage { get; set; }
    public Text RankText { get; set; }
    public Text? PlayerNameText { get; set; }
    public Text PlayerScoreText { get; set; }
    public SceneObject AvatarPlaceHolderObject { get; set; }
    public UIPrestigeLevel PlayerAvatarObject { get; set; }

    /// <summary>The player himself, in place of his avatar unless that shows his own picture.</summary>
    public IdleUnitAnimator? Figure { get; set; }
    public Sprite? OwnPlayerFillbarSprite { get; set; }

    /// <summary>A child of the reward's icon.</summary>
    public Text? RankRewardText { get; set; }
    public Template? RewardAnimationTemplate { get; set; }

    /// <summary>
    /// Set by Init, so a cell has to be filled before a caller can look for the player's own.
    /// </summary>
    public bool IsLocalPlayer { get; private set; }

    /// <summary>
    /// Found through the text's parent, so a layout without the text has no icon either.
    /// </summary>
    private Image? RewardIcon => RankRewardText?.Object.Parent?.GetRequired<Image>();

    /// <summary>Fills the cells with a league's first rows; those left over wait for a player.</summary>
    public static void InitAll(List<UILeagueGridEntry> cells, LeagueDataEntry league)
    {
        // The cells set the count: with 5 cells and 3 rows, the last two get no player, and rows
        // beyond the cells are not shown.
        for (int i = 0; i < cells.Count; i++)
        {
            var player = i < league.Scores.Count ? league.Scores[i].GetLeaguePlayer() : null;
            var state =
                player is null ? LeaguePlayerState.None
                : i < AdvancingPlaces && league.IsRunning ? LeaguePlayerState.LevelUp
                : LeaguePlayerState.Stay;
            cells[i].Init(player, i + 1, state, league.IsRunning);
        }
    }

    /// <summary>
    /// The rank counts from 1. A null player is a free place, which keeps its rank and reward but
    /// shows a placeholder for the avatar.
    /// </summary>
    public void Init(LeaguePlayer? leaguePlayer, int rank, LeaguePlayerState leaguePlayerState, bool isLeagueRunning)
    {
        IsLocalPlayer = leaguePlayer is not null && LeagueDisplay.IsLocalPlayer(leaguePlayer.UserId);
        StateImage.Sprite = AtlasManager.FindMenuSprite($"LeaguePlayerState_{leaguePlayerState}");
        // The player's own bar wins if the layout has one; otherwise the sprite follows the state.
        FillBarImage.Sprite =
            (IsLocalPlayer ? OwnPlayerFillbarSprite : null)
            ?? AtlasManager.FindMenuSprite($"LeagueFillBarPlayerState_{leaguePlayerState}");
        // Progress is measured in a running league. A free place or an ended league shows a full
        // bar.
        FillBarImage.Fill =
            leaguePlayer is not null && isLeagueRunning
                ? LeagueDataController.Instance.GetFillamountLeagueProgress(leaguePlayer)
                : 1;
        RankImage.Sprite = AtlasManager.FindMenuSprite("LeagueEntryRankFrame");
        RankText.Value = $"{rank}.";
        // the bot league pays no rank rewards
        RewardIcon?.Object.SetActive(!LeagueDataController.Instance.IsBotLeagueActive);
        // ShowReward fades the icon out and empties its text, so both are restored when the cell
        // is used again.
        RewardIcon?.Color = Color.White;
        RankRewardText?.Value = $"{Balancing.Instance.GetLeagueRankReward(rank)}";

        OwnPlayerImage.IsEnabled = IsLocalPlayer;
        PlayerNameText?.Value = leaguePlayer?.PlayerName ?? LeagueDisplay.WaitingText;
        PlayerScoreText.Value = $"{leaguePlayer?.Score}";
        AvatarPlaceHolderObject.SetActive(leaguePlayer is null);
        PlayerAvatarObject.Object.SetActive(leaguePlayer is not null);
        if (leaguePlayer is not null)
            PlayerAvatarObject.InitLeaguePlayer(leaguePlayer);
        // Comes after the avatar is filled, because ShowFigure asks whether that has a picture and
        // may hide it again.
        if (Figure is not null)
            ShowFigure(Figure, leaguePlayer);
    }

    public void Highlight()
    {
        // Starts from the normal size, in case an earlier pulse left the cell enlarged.
        Object.LocalScale = Vector3.One;
        // Waits 3 seconds, grows for 0.5, holds for 1 and shrinks for 0.5. It is over after 5
        // seconds, before the reward starts at 6.
        Pulse(Object, 1.1f, delaySeconds: 3, holdSeconds: 1);
        StartRoutine(ShowReward());
    }

    /// <summary>Lets the reward fly away. It only shows it: the league controller pays.</summary>
    public IEnumerator<Wait> ShowReward()
    {
        if (RankRewardText is null || RewardIcon is not { } icon)
            yield break;
        yield return Wait.Seconds(6);
        Pulse(icon.Object, 1.4f, delaySeconds: 0, holdSeconds: 0.5f);
        // As long as the icon's pulse: 0.5 seconds up, 0.5 held and 0.5 down.
        yield return Wait.Seconds(1.5f);
        RewardAnimationTemplate
            ?.Create<UISkillCardSlotRewardAnimation>(parent: icon.Object)
            .InitAnimation(
                RewardType.Rubies,
                icon.Object.Position + FlightStartOffset,
                FlightEnd,
                false,
                FlightSeconds
            );
        icon.FadeTo(0, 0.5f).Delay(0.5f);
        RankRewardText.Value = "";
    }

    private void ShowFigure(IdleUnitAnimator figure, LeaguePlayer? player)
    {
        // A free place has nobody to show, and a picture of the player's own takes precedence over
        // the figure.
        if (player is null || PlayerAvatarObject.HasPicture)
        {
            figure.Object.SetActive(false);
            return;
        }
        PlayerAvatarObject.Object.SetActive(false);
        figure.Object.SetActive(true);
        string unit = PlayerPortraits.GetUnit(PlayerPortraits.Choose(player));
        // A refresh fills the cell again, so a unit that is already shown is left alone.
        if (figure.Unit != unit)
            figure.ShowUnit(unit);
    }

    /// <summary>
    /// The way back is started when the first tween ends, so holdSeconds counts from the full size.
    /// </summary>
    private static void Pulse(SceneObject target, float scale, float delaySeconds, float holdSeconds) =>
        target
            .ScaleTo(scale, PulseSeconds)
            .Delay(delaySeconds)
            .Ease(Ease.InOutQuint)
            .OnEnd(() => target.ScaleTo(1, PulseSeconds).Delay(holdSeconds).Ease(Ease.InOutQuint));
}
