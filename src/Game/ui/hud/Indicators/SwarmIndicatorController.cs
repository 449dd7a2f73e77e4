namespace Marchwyn.UI;

/// <summary>
/// Shows indicators at the screen's border for targets that are out of view. Its object covers the screen and has its
/// origin at the bottom left.
/// </summary>
public sealed partial class SwarmIndicatorController : Component
{
    private static int lastAssignedUniqueNonPlayerId = -1;

    private readonly Dictionary<int, SwarmIndicator> swarmIndicators = [];
    private CanvasGroup canvasGroup;
    private bool isShowLastManStandingIndicator;

    public static SwarmIndicatorController Instance { get; private set; }

    /// <summary>The minimum seconds between two reports of a target.</summary>
    public float UpdateInterval { get; set; } = 0.01f;

    /// <summary>Indicators glide to their position instead of jumping.</summary>
    public bool LerpIndicatorPosition { get; set; } = true;
    public float LerpSpeed { get; set; } = 10;

    public Template ArmyIndicator { get; set; }
    public Template CampIndicator { get; set; }
    public Template EmojiIndicator { get; set; }

    /// <summary>An id for a target that is no army: -2, -3 and so on, since -1 means "none".</summary>
    public static int GetUniqueNonPlayerIdForIndicator() => --lastAssignedUniqueNonPlayerId;

    /// <summary>Shows armies at any distance, of any level, and also while they hide in trees.</summary>
    public void ShowAllIndicators(bool showAllIndicators) => isShowLastManStandingIndicator = showAllIndicators;

    /// <summary>The target's indicator, created if needed; the tutorial gets no new ones.</summary>
    public SwarmIndicator? GetSwarmIndicator(int groupId, IndicatorType indicatorType) =>
        swarmIndicators.GetValueOrDefault(groupId)
        ?? (TutorialController.Instance.IsInTutorial ? null : CreateNewSwarmIndicator(groupId, indicatorType));

    /// <summary>Plays the indicator's hide animation.</summary>
    public void Hide(int swarmId, IndicatorType indiciatorType) => GetSwarmIndicator(swarmId, indiciatorType)?.Hide();

    public void DisableSwarmInidicator(int groupId) =>
        swarmIndicators.GetValueOrDefault(groupId)?.Object.SetActive(false);

    public void RemoveSwarmInidicator(int groupId)
    {
        if (swarmIndicators.Remove(groupId, out var indicator) && indicator.Exists())
            indicator.Object.Destroy();
        armyVisibilityStates.Remove(groupId);
    }

    [PublicAPI]
    public void DestroyNonPlayerIndicators()
    {
        foreach (int id in swarmIndicators.Keys.Where(static id => id < 0).ToArray())
            RemoveSwarmInidicator(id);
    }

    public void DestroyAllSwarmIndicators()
    {
        foreach (int id in swarmIndicators.Keys.ToArray())
            RemoveSwarmInidicator(id);
    }

    protected override void Created()
    {
        Instance = this;
        canvasGroup = Object.GetRequired<CanvasGroup>();
    }

    protected override void Enabled()
    {
        SwarmGroupController.OnFocusOnDeathPosition += HandleOnFocusOnDeathPosition;
        SwarmGroupController.OnPlayerSwarmGroupSizeChanged += OnPlayerSwarmGroupSizeChanged;
        GUIController.OnShowInGameUI += HandleOnShowInGameUI;
    }

    protected override void Disabled()
    {
        SwarmGroupController.OnFocusOnDeathPosition -= HandleOnFocusOnDeathPosition;
        SwarmGroupController.OnPlayerSwarmGroupSizeChanged -= OnPlayerSwarmGroupSizeChanged;
        GUIController.OnShowInGameUI -= HandleOnShowInGameUI;
        DestroyAllSwarmIndicators();
    }

    protected override void AppPaused(bool paused)
    {
        if (paused)
            DestroyAllSwarmIndicators();
    }

    /// <summary>A new indicator stays inactive until a report places it.</summary>
    private SwarmIndicator? CreateNewSwarmIndicator(int groupId, IndicatorType indicatorType)
    {
        var template = indicatorType switch
        {
            IndicatorType.Army => ArmyIndicator,
            IndicatorType.LiveMissionMercenaryCamp => CampIndicator,
            IndicatorType.EmojiReaction => EmojiIndicator,
            _ => null,
        };
        if (template is null)
        {
            Log.Warning($"there is no indicator template for the type {indicatorType}");
            return null;
        }
        var indicator = SwarmIndicator.Create<SwarmIndicator>(template, Object);
        indicator.Object.SetActive(false);
        return swarmIndicators[groupId] = indicator;
    }

    private void HandleOnFocusOnDeathPosition(bool focusOn) => canvasGroup.Alpha = 0;

    private void HandleOnShowInGameUI(bool afterRespawn) => canvasGroup.Alpha = 1;
}
