namespace Marchwyn.UI;

/// <summary>Shows who defeated the player's army, and enables the respawn button after a countdown.</summary>
public sealed class UIKilledBy : Component
{
    private const float MoveInDuration = 0.5f;
    private const float StartPositionOffset = 300;
    private const int CountFrom = 3;

    private static readonly Color ActiveButtonTextColor = Color.White;
    private static readonly Color InactiveButtonTextColor = new(0.8f, 0.8f, 0.8f);

    private Tween? buttonTextTweener;

    /// <summary>Slides in from below.</summary>
    public Rect LowerRectTransform { get; set; }
    public Text EnemyNameText { get; set; }
    public Button RespawnButton { get; set; }
    public Text RespawnButtonText { get; set; }

    public void Init(PlayerData? killer, SwarmGroupController? killerArmy)
    {
        EnemyNameText.Value = Helpers.GetPlayerNameWithoutId(killerArmy?.GetPlayerName()) ?? "";
        ReInit();
    }

    /// <summary>Restarts the countdown and keeps the killer's name.</summary>
    public void ReInit()
    {
        StopRoutines();
        buttonTextTweener?.Stop();
        LowerRectTransform.At = LowerRectTransform.At with { Y = -StartPositionOffset };
        RespawnButton.IsInteractable = false;
        RespawnButtonText.Color = InactiveButtonTextColor;
        RespawnButtonText.Object.LocalScale = Vector3.One;
        StartRoutine(PlayAnimationSequence());
    }

    public void ActionOnRespawnClicked() => GUIController.Instance.StartRespawn();

    private IEnumerator<Wait> PlayAnimationSequence()
    {
        LowerRectTransform.MoveAxisTo(1, 0, MoveInDuration).Ease(Ease.OutSine);
        RespawnButtonText.Value = $"{CountFrom}";
        yield return Wait.Seconds(1);
        for (int secondsLeft = CountFrom; secondsLeft > 0; secondsLeft--)
        {
            RespawnButtonText.Value = $"{secondsLeft}";
            yield return Wait.Seconds(1);
        }
        RespawnButtonText.Value = Helpers.GetLocalizedString("Button.Respawn");
        RespawnButtonText.Color = ActiveButtonTextColor;
        RespawnButton.IsInteractable = true;
        buttonTextTweener = RespawnButtonText.Object.ScaleTo(1.2f, 1).Ease(Ease.InOutSine).Loop(pingPong: true);
    }
}
